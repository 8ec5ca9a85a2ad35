/*
 * Lists the ranking of groups for a player to apply to one or found his own. Showing the menu asks
 * for entries, and their arrival appends rows. A tap on a row ticks it and arms the join button
 * with that group's id.
 */
#include "game/ui/group/old/UI_Group_Join.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

enum { Join = 90000, Tick = 83 };

// The layout is that of the rankings, whose second tab is hidden.
void UI_Group_Join::initcontrols() {
    const View panel = ui[167], heads = panel[99];
    for (const View& ofRankings : {ui[102], ui[6950], ui["#hint"], heads["#value"]}) ofRankings.hide();
    heads["#members"].show();
    list = RankingList(Rows(panel[84], panel[4493], 1000, heads["#empty"]), groups::OfGroups,
                       then::GroupRanking);
    founding = FoundingPanel(ui[90002]);
    ui[90002][90044].text(text("quest", "creategroup"));
    ui[90001].show(!groups::ownId()).onTap([this] { founding.open(); });
    // Unusable until a row is chosen, since the button gets its action and its group there.
    ui[Join].show(!groups::ownId()).usable(false);
}

void UI_Group_Join::showmenu() {
    unload();
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameGroupJoin);
    UI_Commonbg::getInstance()->TopButtonIn(ui[103].picture(TopTabs.on), 1);
    list.askMore();
}

void UI_Group_Join::onRefreshGroup() {
    list.extend([this](View row, const TopInfo& group, int place) {
        showRanked(row, group, place, groupTitleText(group.value1));
        row[81].text(group.value2);
        row[Tick].show(!groups::ownId()).usable(false);
        // The id is copied, as the tap comes long after this entry was handed in.
        row.onTap([this, row, id = group.rankedId] { choose(row, id); });
    });
}

void UI_Group_Join::choose(View row, int64_t groupId) {
    // Going through all rows also takes the tick off the one chosen before.
    for (const View& each : list.rows()) each[Tick].lit(each == row);
    ui[Join].usable(true).onTap([=] { order([=] { return groups::apply(groupId); }); });
}

void UI_Group_Join::onCreateGroup(bool founded) {
    // The mask comes off whether the founding succeeded or failed.
    UI_Mask::getInstance()->hidemask(1);
    founded ? say(msg::GroupFounded, Information) : say(msg::GroupNotFounded);
}
