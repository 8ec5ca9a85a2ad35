/*
 * Shows the ranking of groups and offers founding to a player who has none. Opening it asks for
 * entries, which are appended as rows when they arrive; a tap on a row leads to that group's own
 * screen.
 */
#include "game/ui/group/old/UI_Rank.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

void UI_Rank::initcontrols() {
    const View panel = ui[167];
    list = RankingList(Rows(panel[84], panel[4493], 500, panel[99]["#empty"]), groups::OfGroups,
                       then::GroupRanking);
    founding = FoundingPanel(ui[90002]);
    panel[90000].show(!groups::ownId()).onTap([this] { founding.open(); });
    for (int unopened : {101, 107}) panel[unopened].onTap([] { say(msg::NotOpenYet); });
}

void UI_Rank::showmenu() {
    unload();
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameRank);
    list.askMore();
}

// Asks for the first page without touching this screen's controls, so it needn't be open.
void UI_Rank::onRefreshSelfGroup() { hub().DoRefreshClub(1, then::GroupRanking, groups::OfGroups); }

void UI_Rank::onRefreshGroup() {
    list.extend([](View row, const TopInfo& group, int place) {
        showRanked(row, group, place, groupTitleText(group.value1));
        // An entry without a positive id is shown but can't be opened.
        if (group.rankedId > 0)
            row.onTap([id = group.rankedId] { UI_Groupinfo::getInstance()->showgroupmenubyid(id); });
    });
}
