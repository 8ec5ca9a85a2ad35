/*
 * Shows the groups ranking that the store already holds, as a list or as the card of one group, on
 * one screen where opening either hides the other. A tap on a row hands the group's id and place
 * to the card, whose buttons send or withdraw an application and then unload the screen.
 */
#include "game/ui/group/old/GroupList.h"

#include "game/data/InviteInfo.h"
#include "game/ui/group/RankingList.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/kit/kit.h"

enum { List = 167 };

// It has no frame behind it, but a ground of its own.
void GroupList::initcontrols() {
    const View list = ui[List];
    ui["#ground"].show();
    for (int ofRanking : {101, 107, 90000}) list[ofRanking].hide();
    rows = Rows(list[84], list[4493], 500, list[99]["#empty"]);
    card = ui["#card"][166];
    for (const View& close : {list[109].show(), card[4063]}) close.onTap([this] { closemenu(); });
}

void GroupList::showgrouplistmenu() {
    show();
    ui[List].show();
    card.parent().hide();
    rows.fill(store().getTopInfo(groups::OfGroups), [this](View row, const auto& group) {
        const int place = rows.size();
        showRanked(row, *group, place, groupTitleText(group->value1));
        // The tap keeps the id and the place, not the entry, so the card looks the group up in the
        // store again.
        row.onTap([=, this, id = group->rankedId] {
            showgroupinfomenu(groups::ownId() ? Diplomacy : Stranger, id, place);
        });
    });
}

void GroupList::showgroupinfomenu(Kind kind, int64_t groupId, int place) {
    show();
    ui[List].hide();
    card.parent().show();
    card[163].show(kind == Diplomacy);
    const View joining = card[136].show(kind != Diplomacy);
    joining[133].show(kind == Applied)[135].onTap([=, this] { withdraw(groupId); });
    joining[132].show(kind == Stranger)[131].onTap([=, this] {
        groups::apply(groupId);
        closemenu();
    });
    // If the id has left the ranking, no facts are filled in, though the card still opens.
    for (const auto& entry : store().getTopInfo(groups::OfGroups))
        if (entry->rankedId == groupId) UI_Groupinfo::showFacts(card, groups::fromRanking(*entry, place - 1));
}

void GroupList::withdraw(int64_t groupId) {
    // The request needs the application's own id, the map's key, so the map is searched by the
    // group applied to.
    for (const auto& [id, application] : store().GetInviteMap())
        if (application->targetId == groupId) hub().DoJoinClub(id, groups::Withdraw, then::ApplicantRefused);
    closemenu();
}

void GroupList::closemenu() {
    unload();
    eng::textures::dropUnused();
}
