/*
 * Plays one area, from looking at other groups to joining one and leaving it. peopleTheWorld fills
 * the server first; browse reads the current pages, lookAtOlderLists opens the older ones by
 * calling them directly, and joinAndLeave comes last. The names and row numbers expected later
 * follow from the groups made at the start, so a change there has to be carried through.
 */
#include "game/ui/group/old/GroupContactCenter.h"
#include "game/ui/group/old/GroupList.h"
#include "game/ui/group/old/UI_Draft.h"
#include "game/ui/group/old/UI_Group_Join.h"
#include "game/ui/group/old/UI_Rank.h"
#include "support/GroupPlayer.h"

// A player without a group: the rankings, the cards of others, the older lists, and how he joins.

namespace {

const std::string Lists = "ui_guildpanel:167/", Card = "ui_gdinfo:166/";

// Makes 3 + 22 = 25 groups with 26 members. Their last figures all differ, from 24000 for the
// Anvils down to 23000 - 22 * 1000 = 1000 for Unit22, so the ranking has one possible order.
void peopleTheWorld(LocalServer& server) {
    GroupPlayer::makeGroup(server, "Anvils", {"Penrow", "Marlow"}, 24000);
    GroupPlayer::makeGroup(server, "第三装甲師団", {"司令官山田太"}, 23000);
    GroupPlayer::makeGroup(server, "النسور", {"سمير"}, 22500);
    for (int number = 1; number <= 22; ++number)
        GroupPlayer::makeGroup(server, "Unit" + std::to_string(number), {"Col" + std::to_string(number)},
                               23000 - number * 1000);
}

void browse(Tour& tour, GroupPlayer& ada) {
    ada.openGroup();
    tour.hears(msg::ChooseAGroup);
    ada.reads(Lists + "84/500/78", "Anvils");
    ada.look("groups");
    ada.pullUp();
    ada.pullUp(); // finds no third page
    // Rows are numbered from 500, so 25 groups end at 524, and 525 would be one too many.
    if (!tour.shows(Lists + "84/524") || tour.shows(Lists + "84/525")) tour.fail("25 groups aren't 25 rows");
    ada.look("second-page");

    tour.tap("ui_guildpanel:102");
    tour.opens(Lists + "85/1019");
    ada.look("commanders");
    tour.tap(Lists + "85/1001");
    ada.reads("ui_plinfo:4943/46", "2");
    tour.tap("ui_plinfo:8000");
    ada.look("compared");
    tour.tap("ui_plinfo:4943/165");
    ada.pullUp();
    // The 26 members and the player make 27 rows, 1000 to 1026, so this one is the last and comes
    // only with a later page.
    tour.opens(Lists + "85/1026");
    tour.closeFrame();
}

void lookAtOlderLists(Tour& tour, GroupPlayer& ada) {
    UI_Rank::getInstance()->showmenu();
    ada.reads("ui_guildlist:167/84/500/78", "Anvils");
    ada.look("older-ranking");
    tour.closeFrame();
    GroupList::getInstance()->showgrouplistmenu();
    tour.tap("ui_guildlist:167/84/501");
    ada.look("group-list");
    tour.tap("ui_guildlist:#card/166/4063");

    UI_Group_Join::getInstance()->showmenu();
    tour.tap(Lists + "84/1002");
    ada.look("join");
    tour.tap("ui_guildpanel:90000");
    tour.closeFrame();

    UI_Draft::getInstance()->initdata();
    UI_Draft::getInstance()->showDraft();
    ada.pullUp();
    ada.look("draft");
    // Index 7 is the eighth entry, so the list must have been filled at least that far by now.
    UI_Draft::getInstance()->showDetail(UI_Draft::getInstance()->entries[7]);
    ada.look("draft-detail");
    tour.tap("ui_xinxiu:108/107/77");
    tour.tap("ui_xinxiu:108/11/10");

    GroupContactCenter::getInstance()->showgroupcontactcenter();
    tour.opens("ui_guildm:57/26/23/10003/19");
    ada.look("contact-ranking");
    ada.pullUp();
    ada.pullUp();
    ada.reads("ui_guildm:57/26/23/10025/78", "Unit22");
    // Rows are numbered from 10001 here. With the end of the list in view the early ones must be
    // gone, not merely out of sight, and pulling down has to bring 10001 back with the right name.
    if (tour.rig->at("ui_guildm:57/26/23/10005")) tour.fail("the first rows weren't used again");
    ada.look("contact-second-page");
    ada.pullDown();
    ada.reads("ui_guildm:57/26/23/10001/78", "Anvils");
    tour.tap("ui_guildm:57/26/23/10003");
    tour.opens(Card + "136/133");
    ada.look("applied");
    tour.tap(Card + "4063");
    tour.tap("ui_guildm:57/47");
    tour.tap("ui_guildm:57/46/36");
    tour.tap("ui_guildm:100/2/100/0");
    ada.look("site");
    tour.tap("ui_guildm:100/2/300");
    ada.look("contact-centre");
    tour.tap("ui_guildm:57/56");
    ada.look("invitations");
    tour.tap("ui_guildm:57/55/54/2001/51");
}

void joinAndLeave(Tour& tour, GroupPlayer& ada) {
    // Set before the application goes out, since nobody plays Penrow and the group page must soon
    // greet the player as one of the Anvils.
    tour.server.with("Penrow", [](auto&, server::Player& leader) { leader.standIn = true; });
    ada.openGroup();
    tour.hears(msg::ChooseAGroup);
    tour.tap(Lists + "84/500");
    tour.opens(Card + "136/132");
    ada.look("card");
    tour.tap(Card + "4063");
    tour.tap(Lists + "84/500/83");
    tour.tap("ui_guildpanel:90000");
    tour.hears(msg::ApplicationsSent);
    tour.closeFrame();

    ada.openGroup();
    ada.reads("ui_guild_new:1/70/100", "Anvils");
    tour.tap("ui_guild_new:1/30");
    ada.look("as-a-member");
    tour.tap("ui_zhengfudalou:307/288/274/229");
    tour.answerBox(true);
    tour.hears(msg::OutOfGroup);
    ada.openGroup();
    tour.hears(msg::ChooseAGroup);
    // Applying again straight after leaving must be met with the waiting time, so this can only
    // follow the departure.
    tour.tap("ui_guildpanel:90001");
    tour.hears(msg::GroupWaitTime);
}

const Area rankings(
    "rankings", 42,
    [](Tour& tour) {
        GroupPlayer ada(tour);
        peopleTheWorld(tour.server);
        browse(tour, ada);
        lookAtOlderLists(tour, ada);
        joinAndLeave(tour, ada);
    },
    true, false);

} // namespace
