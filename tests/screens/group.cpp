/*
 * Checks the chat, mail, group and player screens for a player who belongs to a group. The three
 * tables are passed to checkScreens together with inAGroup, which founds the group on the tour's
 * server and has the game fetch it. Rows mostly name methods through on<...>, and use a lambda
 * where a call needs arguments. Some layout names occur twice because two different classes open
 * the same layout.
 */
#include "game/data/InviteInfo.h"
#include "game/net/CMainLoop.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/GroupLand.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Groupinfo.h"
#include "game/ui/group/UI_Headquarters.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/group/mail/newMail.h"
#include "game/ui/group/old/GroupContactCenter.h"
#include "game/ui/group/old/GroupList.h"
#include "game/ui/group/old/UI_Draft.h"
#include "game/ui/group/old/UI_Group_Join.h"
#include "game/ui/group/old/UI_Rank.h"
#include "support/GroupPlayer.h"
#include "support/screens.h"

namespace {

// Passes true where the same helper beside the other screen tables passes false, so the two aren't
// interchangeable without checking what closemenu does with the flag.
void closeFrame() { UI_Commonbg::getInstance()->closemenu(true); }

// The order matters: the group must exist on the server before the game asks for its club data,
// and the run afterwards gives the answer time to arrive. Without that wait a screen could open
// while the player still has no club.
void inAGroup(Tour& tour) {
    GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Penrow"});
    hub().DoRefreshClubInfo(0, 0);
    tour.run(0.5);
}

} // namespace

TEST(Screens, OfChatAndMail) {
    using Social = UI_SocialInfo;
    // "ui_mail" stands in two rows, once opened by the social screen and once by mailMenu. A
    // failure under that name therefore has to be told apart by its opening action.
    checkScreens(
        {
            {"ui_chat", on<&UI_Chat::Show>, on<&UI_Chat::Hide>,
             on<&UI_Chat::ShowMailRemind, &UI_Chat::Update>},
            {"ui_mail", [] { Social::getInstance()->showSocialInfo(Social::MailTab, 1); }, closeFrame,
             [] {
                 // The trailing parentheses call the bundle at once. Elsewhere in the tables
                 // on<...> is passed uncalled, as the action itself.
                 on<&Social::onRefreshClub, &Social::onRefreshMail, &Social::onRefreshMailContent,
                    &Social::OnGetMailGift>();
                 // Sends one message for each channel from 1 to 5, so the loop makes five calls to
                 // ReceiveMsg. The message is made anew on every pass, so nothing but the channel
                 // differs between them.
                 for (int channel = 1; channel <= 5; ++channel) {
                     SocialChatMsgInfo line;
                     line.channel = channel;
                     Social::getInstance()->ReceiveMsg(line);
                 }
             }},
            {"ui_mail", on<&mailMenu::showMailMenu>, closeFrame,
             on<&mailMenu::onRefreshMail, &mailMenu::onShowDetail, &mailMenu::onSendOK, &mailMenu::onJoinClub,
                &mailMenu::onRefreshGroupInvite, &mailMenu::showgroup>},
            {"ui_sendmail", on<&newMail::sendMailToGroupMenbers>, on<&newMail::closeNewMail>},
        },
        inAGroup);
}

TEST(Screens, OfTheGroup) {
    using Hall = UI_Group_Government;
    // Most of these screens close with the common frame, but the land screen has a closemenu of
    // its own. Its refresh also needs arguments, hence the lambda in a table of plain method
    // names.
    checkScreens(
        {
            {"ui_guild_new", on<&UI_Capital::showCapital>, closeFrame,
             on<&UI_Capital::onRefreshClub, &UI_Capital::onRefreshOtherGroup, &UI_Capital::onRefreshBatlog,
                &UI_Capital::onRefreshSharedBatlog>},
            {"ui_zhengfudalou", on<&Hall::showGovernment>, closeFrame,
             on<&Hall::onRefreshClub, &Hall::nextinvite, &Hall::nexttongmeng, &Hall::nextdidui,
                &Hall::showjuntuanxinxi>},
            {"ui_guildland", on<&GroupLand::showmenu>, on<&GroupLand::closemenu>,
             [] { GroupLand::getInstance()->onRefreshLand({1}, {}); }},
            {"ui_zhihuibu_0", on<&UI_Headquarters::showHeadquarters>, closeFrame,
             on<&UI_Headquarters::onRefreshBatlog, &UI_Headquarters::onRefreshSharedBatlog>},
            {"ui_guildshop", on<&UI_GroupShop::showMenu>, closeFrame,
             on<&UI_GroupShop::showShopList, &UI_GroupShop::setMyContribution>},
            {"ui_houqin", on<&UI_Logistics::showLogistics>, closeFrame,
             on<&UI_Logistics::showziyuancangku, &UI_Logistics::showjunguan>},
            {"ui_guildtec", on<&GroupTech::showmenu>, closeFrame, on<&GroupTech::showDetail>},
        },
        inAGroup);
}

TEST(Screens, OfOtherGroupsAndPlayers) {
    // The player and club ids are read inside lambdas, when a row opens, and not while the table
    // is built. That matters because the club id comes from the group that inAGroup makes; read
    // earlier, it would belong to a player without one.
    checkScreens(
        {
            {"ui_plinfo", [] { UI_Playerinfo::getInstance()->showmenu(self().getPlayerID(), 0); },
             on<&UI_Playerinfo::closemenu>,
             on<&UI_Playerinfo::onRefreshPlayerData, &UI_Playerinfo::onRefreshClubData>},
            {"ui_gdinfo", [] { UI_Groupinfo::getInstance()->showgroupmenubyid(self().getPlayerClubID()); },
             on<&UI_Groupinfo::closemenu>,
             [] {
                 on<&UI_Groupinfo::OnLoadMyGroupInfoOK>();
                 // The empty braces stand for an invite list without entries, so the handler is
                 // run with nothing to show.
                 UI_Groupinfo::getInstance()->onrefreshinvitelist({});
             }},
            {"ui_guildpanel", on<&UI_Rank_Group::showmenu>, closeFrame,
             on<&UI_Rank_Group::onRefreshGroup, &UI_Rank_Group::onRefreshPower>},
            {"ui_guildlist", on<&UI_Rank::showmenu>, closeFrame, on<&UI_Rank::onRefreshGroup>},
            {"ui_guildlist", on<&GroupList::showgrouplistmenu>, on<&GroupList::closemenu>},
            {"ui_guildpanel", on<&UI_Group_Join::showmenu>, closeFrame, on<&UI_Group_Join::onRefreshGroup>},
            {"ui_guildm", on<&GroupContactCenter::showgroupcontactcenter>, on<&GroupContactCenter::closemenu>,
             on<&GroupContactCenter::onrefreshrankpage, &GroupContactCenter::onrefreshinvitegroups>},
            {"ui_xinxiu", on<&UI_Draft::showDraft>, on<&UI_Draft::closeDraft>},
        },
        inAGroup);
}
