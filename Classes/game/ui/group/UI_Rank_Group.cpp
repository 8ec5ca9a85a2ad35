/*
 * Shows two rankings, of groups and of players, and lets a player without a group tick groups to
 * apply to, or found one. showmenu() asks about the own group first; Change2Tab() shows one list
 * and asks for more of it, and onRefreshGroup() and onRefreshPower() extend the lists with rows.
 * showButtons() has to run again after a change of tab or ticks, as both decide what it shows.
 */
#include "game/ui/group/UI_Rank_Group.h"

#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

enum { Lists = 167, GroupHeads = 99, PowerHeads = 668, Row = 4493, Apply = 90000, Found = 90001 };

void UI_Rank_Group::initcontrols() {
    constexpr int GroupPages = 2, PowerPages = 5, AboutRankings = 45;
    const View lists = ui[Lists];
    groupList = RankingList(Rows(lists[84], lists[Row], 500, lists[GroupHeads]["#empty"]), groups::OfGroups,
                            then::GroupRanking, GroupPages);
    powerList =
        RankingList(Rows(lists[85], lists[Row], 1000), groups::OfPower, then::PowerRanking, PowerPages);
    tabs = Tabs({{ui[103], [this] { Change2Tab(groups::OfGroups); }, lists[GroupHeads]},
                 {ui[102], [this] { Change2Tab(groups::OfPower); }, lists[PowerHeads]}});
    founding = FoundingPanel(ui[90002]);
    ui[Found].onTap([this] { founding.open(); });
    ui[Apply].onTap([this] { ApplyJoinGroups(); });
    ui[6950].onTap([] { UI_Info::getInstance()->showinfo(AboutRankings); });
}

// The answer about the own group asks for the first page.
void UI_Rank_Group::showmenu() {
    UI_Commonbg::getInstance()->closemenu(true);
    unload();
    // The object outlives its screen, so ticks from the last visit would still count.
    ticked.clear();
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameRankGroup);
    tabs.light(0);
    showButtons();
    order([] { return hub().DoRefreshClubInfo(groups::ownId(), then::OwnGroupInRanking); });
}

void UI_Rank_Group::Change2Tab(groups::Ranking kind) {
    groupList.rows().list.show(kind == groups::OfGroups);
    powerList.rows().list.show(kind == groups::OfPower);
    (kind == groups::OfGroups ? groupList : powerList).askMore();
    showButtons();
}

void UI_Rank_Group::showButtons() {
    // An own id of 0 means no group; only then, and on the first tab, are there buttons for
    // applying or founding.
    const bool looking = !groups::ownId() && tabs.current() == 0;
    ui[Found].show(looking && self().checkHelpInfo(function::Groups));
    ui[Apply].show(looking).usable(!ticked.empty());
}

void UI_Rank_Group::onRefreshGroup() {
    showButtons();
    groupList.extend([this](View row, const TopInfo& group, int place) {
        const int64_t id = group.rankedId;
        showRanked(row, group, place, groupTitleText(group.value1));
        row.onTap([=] { UI_Groupinfo::getInstance()->showgroupmenubyid(id); });
        row[83].show(!groups::ownId()).onToggle([=, this](bool on) {
            // Both branches are cast to void because insert and erase return different types.
            on ? void(ticked.insert(id)) : void(ticked.erase(id));
            showButtons();
        });
    });
}

void UI_Rank_Group::onRefreshPower() {
    powerList.extend([](View row, const TopInfo& player, int place) {
        showRanked(row, player, place, playerTitleText(player.value2));
        row.onTap([place, id = player.rankedId] { UI_Playerinfo::getInstance()->showmenu(id, place); });
    });
}

void UI_Rank_Group::ApplyJoinGroups() {
    // Nothing is lost when this refuses: the ticks stay for the next tap.
    if (!groups::hasWaited()) return;
    // Taking the set out empties ticked before the buttons are redrawn, so Apply ends up disabled.
    for (int64_t group : std::exchange(ticked, {})) groups::apply(group);
    for (const View& row : groupList.rows()) row[83].lit(false);
    showButtons();
    say(msg::ApplicationsSent);
}

void UI_Rank_Group::onCreateClub(bool founded) {
    UI_Mask::getInstance()->hidemask(2);
    // On failure the button stays for another try.
    ui[Found].show(!founded);
    say(founded ? msg::GroupFounded : msg::GroupNotFounded, Information);
}
