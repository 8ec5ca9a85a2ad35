/*
 * Shows two lists of battle reports, one sorted by member and one of reports that were shared.
 * Opening a page only orders the reports; onRefreshBatlog and onRefreshSharedBatlog fill the rows
 * from groups::own() when they have come. The first groups them in byMember, whose key order is
 * also the order of the rows of nicks, and chosenNick says whose reports are listed. Both lists
 * use a Choice, which ties the marked row to the button that opens the report.
 */
#include "game/ui/group/UI_Headquarters.h"

#include "game/intel/IntelKind.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/group/battleLogs.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

#include <ranges>

static void mark(View row, bool chosen) {
    row.picture(chosen ? "select_roll1_bg.png" : "unselect_roll2_bg.png");
}

// Marks one row and unmarks the rest. The button works only for an id above 0, so a row without a
// real report can be marked but not opened.
void UI_Headquarters::Choice::choose(View row, int64_t id) {
    for (const View& each : rows) mark(each, each == row);
    reportId = id;
    button.usable(id > 0);
}

void UI_Headquarters::initcontrols() {
    constexpr int Row = 52;
    const View logs = ui[229][117], ofMembers = logs[4659], ofAll = logs[4951];
    nicks = Rows(ofMembers[60], ofMembers[60][4675], 400000, {});
    // Assigning a whole Choice also sets reportId back to 0, and the button stays off until a row
    // is tapped.
    own = {Rows(ofMembers[4661], ofMembers[4661][Row], 400000), ofMembers[101].usable(false)};
    shared = {Rows(ofAll[160], ofAll[160][Row], 500000), ofAll[102].usable(false)};
    own.button.onTap([this] { showBatlogDetail(); });
    shared.button.onTap([this] { showSharedBatlogDetail(); });
    pages = Tabs({{logs[22], [this] { showBatlogMember(); }, ofMembers},
                  {logs[104], [this] { showBatlogShared(); }, ofAll}},
                 SideTabs);
    // Opening the first tab opens the first page, which in turn orders the members' reports;
    // showHeadquarters relies on this chain to load its data.
    tabs = Tabs({{ui[119], [this] { pages.open(0); }, ui[229]}, {ui[223], {}, ui[4670]}});
    ui[223].onTap([] { say(msg::NotOpenYet, Information); });
}

void UI_Headquarters::showHeadquarters() {
    if (!groups::own()) return;
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameHeadquarters);
    tabs.open(0);
}

void UI_Headquarters::closeHeadquarters() {
    byMember.clear();
    unload();
}

// -- Of each member

void UI_Headquarters::showBatlogMember() {
    order([] { return askBattles(false); });
}

void UI_Headquarters::onRefreshBatlog() {
    // The reply may come after the screen was closed or the group left. The helpers below use
    // groups::own() without a check of their own.
    if (!isLoaded() || !groups::own()) return;
    UI_Mask::getInstance()->hidemask(1);
    byMember.clear();
    // Walks backwards, so reports stored as 1, 2, 3 are listed for each member as 3, 2, 1.
    for (const _battlereport& battle : groups::own()->reports | std::views::reverse) AddNewBatlog(battle);
    // The earlier choice is kept while that member still has reports; otherwise the first name in
    // the map takes its place.
    if (!byMember.contains(chosenNick) && !byMember.empty()) chosenNick = byMember.begin()->first;
    // The names must be filled first, because ShowMemBatlogByName marks their rows by index.
    ShowMemBatlogNickList();
    ShowMemBatlogByName(chosenNick);
}

void UI_Headquarters::AddNewBatlog(const _battlereport& battle) {
    // A report is filed under the fighter of the own group: the attacker if his group bears its
    // name, otherwise the defender.
    const std::string& nick =
        battle.attackerGroup == self().getClubName() ? battle.attacker : battle.defender;
    byMember[nick].push_back(battle);
    // On the first showing this picks the member of the report stored last, as the walk starts
    // there.
    if (chosenNick.empty()) chosenNick = nick;
}

int64_t UI_Headquarters::getMembIDByName(const std::string& nick) {
    const auto& members = groups::own()->members;
    // Reports are filed by name, not by id, so the post has to be looked up this way. Someone who
    // has left the group isn't found.
    const auto found = std::ranges::find(members, nick, &_clubmenber::name);
    return found == members.end() ? 0 : found->id;
}

int UI_Headquarters::getMembPosiByName(const std::string& nick) {
    return groups::getMembPositionByID(getMembIDByName(nick));
}

void UI_Headquarters::ShowMemBatlogNickList() {
    nicks.fill(byMember | std::views::keys, [this](View row, const std::string& nick) {
        row[4676].text(nick);
        row[4677].text(postText(getMembPosiByName(nick)));
        // The capture copies the name; a reference to the key would dangle once byMember is
        // cleared.
        row.onTap([=, this] { touchmemberbatlogNick(nick); });
    });
}

void UI_Headquarters::touchmemberbatlogNick(const std::string& nick) {
    // Tapping the same member again does nothing, so a chosen report stays chosen.
    if (nick != chosenNick) ShowMemBatlogByName(nick);
}

void UI_Headquarters::ShowMemBatlogByName(const std::string& nick) {
    chosenNick = nick;
    // Both walks follow the order of the map, so the index fits the row: the second key belongs to
    // nicks[1].
    for (int index = 0; const std::string& each : byMember | std::views::keys)
        mark(nicks[index++], each == nick);
    // No row of the new list is chosen yet, and the old reportId may belong to another member.
    own.button.usable(false);
    if (!byMember.contains(nick)) return own.rows.clear();
    own.rows.fill(byMember.at(nick), [this](View row, const _battlereport& battle) {
        // The name and its companion view share a block, while the result sits directly in the
        // row, hence two tags for each side.
        const auto side = [&](int block, int result) {
            return BattleViews::Side{row[block][4328], row[block][53], row[result]};
        };
        showBattle(
            {.attacker = side(99, 4958), .defender = side(100, 4959), .kind = row[58], .place = row[54]},
            battle);
        row[51].text(CommmonOp::TimeToString(battle.time, 3));
        row.onTap([this, row, id = battle.id] { own.choose(row, id); });
    });
    own.rows.rewind();
}

void UI_Headquarters::showBatlogDetail() const {
    openReport(own.reportId, intel::BattleRequest, FrameHeadquarters);
}

// -- Shared

void UI_Headquarters::showBatlogShared() {
    order([] { return askBattles(true); });
}

void UI_Headquarters::onRefreshSharedBatlog() {
    if (!isLoaded() || !groups::own()) return;
    UI_Mask::getInstance()->hidemask(1);
    shared.button.usable(false);
    shared.rows.fill(groups::own()->sharedReports, [this](View row, const _sharedbattlereport& battle) {
        // The time of the battle is in milliseconds, the server's in seconds: a battle at 5000
        // seen at 65 is 60 seconds old.
        const int64_t age = rules().serverTime() - battle.time / 1000;
        showBattle({.kind = row[58]}, battle);
        row[51].text(battle.sender);
        row[59].text(oneLine(battle.comment));
        row[4678].text(ageText(age));
        // Shown for one day, the last second included: at an age of 86400 it is still there, at
        // 86401 it is gone.
        row[4334].show(age <= 86400);
        row.onTap([this, row, id = battle.id] { shared.choose(row, id); });
    });
    shared.rows.rewind();
}

void UI_Headquarters::showSharedBatlogDetail() const {
    openReport(shared.reportId, intel::BattleRequest, FrameHeadquarters);
}
