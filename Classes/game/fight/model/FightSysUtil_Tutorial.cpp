/*
 * Builds the tutorial's battle from two tables and the player's faction, as a report that can be
 * played back. The rows of the first table become the start and result slots, those of the second
 * the turns with their actions. The turns get no slots of their own, so PrepareFrames keeps the
 * states and ranges set here.
 */
#include "base/JsonView.h"
#include "game/data/TableReader.h"
#include "game/data/vocabulary.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/ReplayReport.h"

namespace {

constexpr int Distance = 2020, BattleType = 5;

// The table names the classes: the two sides of the war meet, and the enemy is wiped out.
void readArmies(int faction, ReplayReport& report) {
    const Json::Value table = readTable("table/TutorialFightReportArmies.bct");
    for (JsonView row : JsonView(table)) {
        // Each row adds one slot, empty or not, so the size so far is the row's slot number.
        const bool attacker = fight::attacks(int(report.startSlots.size()));
        ReportArmyInfo slot;
        if (const int armyClass = row["armyid"].integer()) {
            // With faction 1, class 301 becomes 30101 in slot 0 and 30102 in slot 15.
            const int army = armyClass * 100 + (attacker ? faction : 3 - faction);
            const GameArmy* record = tables().GetGameArmyByID(army);
            slot = {army, row["num"].integer(), attacker ? 0 : Distance, ReportArmyInfo::OnItsOwn,
                    record ? record->arange : 0};
        }
        report.startSlots.push_back(slot);
        if (!attacker) slot.count = 0;
        report.resultSlots.push_back(slot);
    }
}

void readTurns(ReplayReport& report) {
    const Json::Value table = readTable("table/TutorialFightActions.bct");
    for (JsonView row : JsonView(table)) {
        const int turn = row["turn"].integer();
        // Only neighbouring rows are grouped: turns 1, 1, 2 give two entries, but 1, 2, 1 give
        // three.
        if (report.turns.empty() || report.turns.back().turn != turn) report.turns.emplace_back().turn = turn;
        report.turns.back().actions.push_back({row["armyslot"].integer(), row["move"].integer(),
                                               row["targetslot"].integer(), row["givedamage"].integer()});
    }
}

} // namespace

std::shared_ptr<ReplayReport> FightSysUtil::getTutorialReport(int faction, int64_t officerId) {
    auto report = std::make_shared<ReplayReport>();
    report->distance = Distance;
    report->battleType = BattleType;
    readArmies(faction, *report);
    readTurns(*report);
    if (const ReportOfficerinfo officer = parseUserOfficerInfo(officerId); officer.lastName)
        report->officers.push_back(officer);
    return report;
}
