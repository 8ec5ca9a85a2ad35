/*
 * Shows what a practice brought: place, time, officer, earnings and items. showmenu fills in
 * whatever the entry and the report can supply, each without needing the other, while the earnings
 * need both. The rows are fitted and stacked at the end.
 */
#include "game/intel/reports/UI_PracticeReport.h"

#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/common.h"
#include "game/intel/reports/sheet.h"
#include "game/ui/figures/officer.h"

using namespace intel;

void UI_PracticeReport::initcontrols() {
    content = ui[5000];
    scroll = content[3005];
    header = scroll[100001];
    found = scroll[100003];
    items = Rows(found["#list"], scroll[30000], 0);
}

void UI_PracticeReport::showmenu(const ReplayReport* report, int64_t entryId) {
    if (!show()) return;
    // The screen is a single object that may be shown again, so the rows of the last report must
    // go.
    items.clear();
    if (const UserIntelligence* entry = store().GetIntelByID(entryId)) {
        content[3003].text(momentText(entry->time / 1000));
        showGround(*entry, report);
    }
    if (report) {
        // The report counts in seconds, TimeToString in milliseconds.
        header[2].text(CommmonOp::TimeToString(report->startTime * 1000, 1));
        header[3].text(CommmonOp::TimeToString(report->endTime * 1000, 1));
        showOfficerOf(*report);
        sheet::addItems(items, *report);
    }
    sheet::fitRows(found, items);
    sheet::stack(scroll, {header, found});
}

// Its level says what an hour earns; an hour begun counts.
void UI_PracticeReport::showGround(const UserIntelligence& entry, const ReplayReport* report) const {
    constexpr int64_t Hour = 3600;
    const UserGrid* grid = store().GetUserGridByID(entry.targetCell);
    if (!grid) return;
    const bool isHere = Util::IsOnThisMap(entry);
    header[1].text(tables().GetGameGridInfoByType(Util::TargetGround(entry))->grname +
                   (isHere ? "Lv." + std::to_string(grid->level) + " " : "") + cellText(entry.targetCell, 3));
    // Level and earnings are shown only for a place on this map.
    if (!isHere) return;
    const GamePractice* hourly = tables().GetGamePracticeByID(grid->level);
    if (!hourly || !report) return;
    // Rounds up: 3600 seconds make 1 hour, 3601 make 2. The clamp turns an end before the start
    // into 0.
    const int64_t hours =
        std::clamp<int64_t>((report->endTime - report->startTime + Hour - 1) / Hour, 0, INT32_MAX);
    header[4].text(hours * hourly->honor);
    header[5].text(hours * hourly->exp);
}

// He stands in the report as its defender.
void UI_PracticeReport::showOfficerOf(const ReplayReport& report) const {
    // For a practice, defenderId is looked up as an officer's id, not a player's.
    const UserOfficer* officer = store().GetUserOfficerByID(report.defenderId);
    if (!officer) return;
    const View head = header[11];
    showOfficer({.head = head, .ground = head[15], .frame = head[14], .name = head[12]},
                sheet::faceInReport(*officer));
    head[13].text(rankName(officer->level));
}
