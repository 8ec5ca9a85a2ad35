/*
 * Shows how a battle ended on two pages, one for gains and one for what each army did. For a
 * server's fight the report's id must be set before showmenu; the pages are then filled from
 * LocalReportCache, and the second tab first asks for the full report. A local battle hands over
 * its record directly and goes straight to the second page. Closing drops the cached report,
 * resets what was noted for this fight and makes the battle leave.
 */
#include "game/fight/UI_FightResult.h"

#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/fight/FightPresenter.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/model/ReplayReport.h"
#include "game/fight/model/experience.h"
#include "game/fight/scene/FightLayer.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/item.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

#include <ranges>

namespace {

// These tags find the views in the screen's layout, so they have to agree with it.
enum {
    Banner = 1,
    ResultTab = 10,
    CountTab = 20,
    Close = 40,
    Retry = 50,
    ResultPage = 1000,
    CountPage = 2000
};
enum { Spoils = 10000, Staff = 20000 }; // on the result page
constexpr size_t MostItems = 5, MostOfficers = 3;

// In the order of Kind, since showmenu looks up kind - Won: Drawn, which is 3, takes the entry at
// 2.
constexpr struct {
    const char *picture, *sound, *word;
} looks[] = {
    {"battlefield/report/win.png", "effect/se_win.wav", "win"},
    {"battlefield/report/lose.png", "effect/se_lose.wav", "lost"},
    {"battlefield/report/draw.png", "effect/se_draw.wav", "draw"},
};

Local_Fight_Initial_Type localBattle() { return Local_Fight_Center::getInstance()->initialType; }

std::shared_ptr<ReplayReport> cached(int64_t id) {
    // getReport starts a download when it finds nothing, so id 0, which means no report, must not
    // get that far.
    if (!id) return nullptr;
    return std::dynamic_pointer_cast<ReplayReport>(
        LocalReportCache::getInstance()->getReport(id, ReportBase::Battle));
}

std::string sideName(const std::string& name) {
    const std::string mark = text("tech", "symbol1");
    return mark + " " + (name.empty() ? text("tech", "nobody") : name) + " " + mark;
}

// By slot, in people.
std::vector<int64_t> destroyedBy(const ReplayReport& report) {
    // The hits are played again on a copy of the opening line, because a blow may do more damage
    // than the target has men left.
    std::vector<ReportArmyInfo> line = report.startSlots;
    std::vector<int64_t> destroyed(line.size());
    for (const Turninfo& turn : report.turns)
        for (const ReplayArmyAction& action : turn.actions) {
            // The cast turns a negative slot into a huge number, so one comparison refuses both
            // ends.
            if (size_t(action.slot) >= line.size() || size_t(action.target) >= line.size()) continue;
            ReportArmyInfo& target = line[action.target];
            // With 100 men left, a damage of 130 fells 100 and the next blow none. If each counts
            // for 3 people, the slot that struck is credited with 300.
            const int fallen = std::max(0, std::min(action.damage, target.count));
            target.count -= fallen;
            // An army missing from the tables adds nothing to the sum, but its men have already
            // been taken off above.
            if (const GameArmy* army = tables().GetGameArmyByID(target.army))
                destroyed[action.slot] += int64_t(fallen) * army->bcpopu;
        }
    return destroyed;
}

} // namespace

eng::UiLayer* UI_FightResult::stage() const { return FightLayer::layer; }

void UI_FightResult::initcontrols() {
    const View result = ui[ResultPage], count = ui[CountPage];
    // The second tab asks for the full report until it has come; from then on counted lets a tap
    // just turn the page.
    tabs = Tabs({{ui[ResultTab], [this] { TurnToResult(); }},
                 {ui[CountTab], [this] { counted ? TurnToCount() : askForCount(); }}});
    items = Rows(result[Spoils], result[Spoils]["#item"], 1);
    officers = Rows(result[Staff], result[Staff]["#officer"], 1, result[Staff]["#alone"]);
    attackers = Rows(count[100], count["#army"], 101);
    defenders = Rows(count[200], count["#army"], 101, count["#nobody"]);
    ui[Close].onTap([this] { closemenu(); });
    ui[Retry].onTap([this] {
        // This comes first because closing makes the current battle leave; the other way round it
        // would be the new one.
        closemenu();
        UI_Battle::getInstance()->startbattlefight();
    });
}

void UI_FightResult::fightBegins(int64_t fightId) {
    reportId = 0;
    // It stays -1 when no entry tells of the fight, and showExperience then leaves the land out.
    // If several do, the last one counts.
    cell = -1;
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->subjectId == fightId) cell = entry->targetCell;
}

void UI_FightResult::fightEnds() { title = int(self().getPlayerDesignation()); }

void UI_FightResult::SetDelayShowReportID(int64_t id) { reportId = id; }

void UI_FightResult::showmenu(int result) {
    const bool ofServer = localBattle() == Local_Fight_Initial_Type::None;
    if ((ofServer && !reportId) || !show()) return;
    // Keeps the index into looks within 0 to 2: a result of 0 is shown as Won, one of 7 as Drawn.
    kind = std::clamp<int>(result, Won, Drawn);
    const auto& look = looks[kind - Won];
    ui[Banner].picture(look.picture);
    CommmonOp::ShowSmallLayoutCommon(ui[Banner]);
    UI_Setting::getInstance()->PlaySE(look.sound);
    ui[ResultPage][1].text(text("tech", "symbol1") + " " + text("tech", look.word));
    // Pages and tabs stay hidden until a report fills them; if it isn't in the cache yet, only the
    // banner is seen.
    for (int part : {ResultPage, CountPage, ResultTab, CountTab}) ui[part].hide();
    ui[Retry].show(kind != Won && localBattle() == Local_Fight_Initial_Type::Campaign);
    if (ofServer) OnResultDataRefresh(reportId);
}

// The battle closes this screen in its turn, which by then is closed.
void UI_FightResult::closemenu() {
    // Read before unload, which changes the answer. In the second call it is false, and that stops
    // this screen and the battle from closing each other without end.
    const bool wasOpen = isLoaded();
    unload();
    // The id is cleared in the same step, so the next server's fight can't open this screen until
    // its own report is set.
    LocalReportCache::getInstance()->RemoveReport(std::exchange(reportId, 0));
    counted = false;
    title = 0;
    if (FightLayer* battle = FightSysManager::curFightlayer; wasOpen && battle && stage()->visible())
        battle->exitSystem();
}

// -- Pages

void UI_FightResult::TurnToResult() { turnTo(false); }

void UI_FightResult::TurnToCount() { turnTo(true); }

// The tab of the other page lies under a veil.
void UI_FightResult::turnTo(bool count) {
    tabs.light(count);
    ui[ResultPage].show(!count);
    ui[CountPage].show(count);
    ui[ResultTab][1].show(count);
    ui[CountTab][1].show(!count);
}

void UI_FightResult::askForCount() {
    // The first tab stays lit while the report is on its way; OnReportDataRefresh turns the page.
    // The order carries its own copy of the id, because closemenu clears reportId.
    tabs.light(0);
    order([id = reportId] {
        return hub().DoDownloadFightReport(id, ReportBase::Battle, FightPresenter::ForResult);
    });
}

void UI_FightResult::OnResultDataRefresh(int64_t id) {
    const auto report = cached(id);
    if (!report) return;
    reportId = id;
    ui[ResultTab].show();
    ui[CountTab].show();
    TurnToResult();
    showSpoils(*report);
    showExperience(*report);
}

void UI_FightResult::OnDataRefresh(int64_t id) {
    reportId = id;
    OnResultDataRefresh(id);
    // find asks for nothing; if the report is missing, the call above has already asked for it.
    // The second page is filled while the first stays in front.
    if (const auto report = LocalReportCache::getInstance()->find<ReplayReport>(id)) showCount(*report);
}

void UI_FightResult::OnReportDataRefresh(int64_t id) {
    // The mask goes before the report is looked for, so the player isn't left behind it when there
    // is none.
    UI_Mask::getInstance()->hidemask(1);
    const auto report = cached(id);
    if (!report) return;
    showCount(*report);
    TurnToCount();
    // The screen may have been closed during the download. Then this stays false, and the next
    // fight's tab asks for its own report.
    counted = isLoaded();
}

// A local record has no id and doesn't pass through the cache, so reportId stays as it is.
void UI_FightResult::OnDataRefresh(const ReplayReport& record) {
    showCount(record);
    TurnToCount();
    ui["#title"].show();
}

// -- What the battle has brought

void UI_FightResult::SetResourceTrophyLabel(View label, int64_t amount) const {
    // The sign shown comes from the result, not from the amount: -500 reads "- 500" after a defeat
    // and "+ 500" after a victory. An unknown amount counts as 0, which is muted.
    const std::string number = std::to_string(amount == ReportAmounts::Unknown ? 0 : std::abs(amount));
    if (kind == Won) label.text("+ " + number).color(EnoughColor);
    if (kind == Lost) label.text("- " + number).color(ShortColor);
    if (kind == Drawn) label.text(0).color(TextColor);
    if (kind != Drawn && number == "0") label.color(MuteColor);
}

void UI_FightResult::showSpoils(const ReplayReport& report) {
    const auto& [crop, steel, oil, metal, gold] = report.amounts;
    // The tag rises before it is used, so crop goes to 100, steel to 200 and so on up to gold at
    // 500; the order of the list must follow the layout.
    for (int tag = 0; int64_t amount : {crop, steel, oil, metal, gold})
        SetResourceTrophyLabel(ui[ResultPage][Spoils][tag += 100][1], amount);

    std::vector<std::pair<int, int>> found;
    // Only a victory brings items. One that the tables don't know is passed over without using up
    // any of the five places.
    for (const auto& [item, count] : report.items)
        if (kind == Won && tables().GetGameItemByID(item) && found.size() < MostItems)
            found.emplace_back(item, count);
    items.fill(found, [](View cell, std::pair<int, int> item) {
        showItem({.picture = cell[3], .frame = cell[4], .glow = cell[2], .mark = cell[5]}, item.first);
        cell[1].text("+ " + std::to_string(item.second));
    });
}

void UI_FightResult::showExperience(const FightReport& report) {
    const View staff = ui[ResultPage][Staff];
    const bool attacker = report.attackerId == self().getPlayerID();
    // Whoever took neither side sees no experience at all.
    staff.show(attacker || report.defenderId == self().getPlayerID());

    auto earned = fight::Experience::of(tables(), report.startSlots, report.resultSlots, attacker);
    // Without a known cell the sum stays as the battle alone gives it. A title of 0 means that
    // none was noted, so the present one counts.
    if (const UserGrid* grid = cell >= 0 ? store().GetUserGridByID(cell) : nullptr)
        earned = earned.onLand(tables(), grid->type, grid->level,
                               title ? title : int(self().getPlayerDesignation()));
    const std::string gain = "+ " + std::to_string(earned.player);
    staff[400].text(gain);
    staff[500].text(gain).show(self().getPlayerClubID());

    std::vector<ReportOfficerinfo> own;
    for (const ReportOfficerinfo& officer : report.officers)
        if (officer.attacker == attacker) own.push_back(officer);
    officers.fill(own | std::views::take(MostOfficers), [&](View row, const ReportOfficerinfo& officer) {
        showOfficer({.head = row[4], .ground = row[5], .frame = row[1], .name = row[3]},
                    faceOf(officer.picture, officer.star, {officer.lastName}));
        // Shared among all his officers, also those beyond the three shown: 100 for four gives 25
        // to each, 100 for three gives 33, and the rest is dropped. The list can't be empty here,
        // as this runs once for an officer.
        row[2].text("+ " + std::to_string(earned.officers / std::ssize(own)));
    });
}

// -- What each army did

void UI_FightResult::showCount(const ReplayReport& report) {
    ui[CountPage][289].text(sideName(report.attackerName));
    ui[CountPage][290].text(sideName(report.defenderName));

    const std::vector<ReportArmyInfo>& start = report.startSlots;
    const std::vector<int64_t> destroyed = destroyedBy(report);
    const auto list = [&](Rows& rows, bool attacker) {
        std::vector<size_t> slots;
        // The side follows from the slot's number; empty slots are left out, so a row's place
        // isn't its slot.
        for (size_t slot = 0; slot < start.size(); ++slot)
            if (start[slot].army > 0 && fight::attacks(int(slot)) == attacker) slots.push_back(slot);
        rows.fill(slots, [&](View row, size_t slot) {
            // A slot beyond the end of the result line counts as unharmed. Otherwise 1000 at the
            // start and 640 now show 360 lost and 640 left.
            const int left = (slot < report.resultSlots.size() ? report.resultSlots : start)[slot].count;
            showUnit({.picture = row[1], .name = row[2]}, start[slot].army);
            row[3].text(destroyed[slot]);
            row[4]
                .text(int64_t(start[slot].count) - left)
                .color(left < start[slot].count ? ShortColor : MuteColor);
            row[5].text(left).color(left > 0 ? TextColor : MuteColor);
        });
    };
    list(attackers, true);
    list(defenders, false);
}
