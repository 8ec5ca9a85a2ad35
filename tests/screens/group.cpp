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

void closeFrame() { UI_Commonbg::getInstance()->closemenu(true); }

template<class S> S* screenOf(void (S::*)()) { return S::getInstance(); }
template<auto... operations> void call() { ((screenOf(operations)->*operations)(), ...); }

void inAGroup(Tour& tour) {
    GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Penrow"});
    hub().DoRefreshClubInfo(0, 0);
    tour.run(0.5);
}

} // namespace

TEST(Screens, OfChatAndMail) {
    using Social = UI_SocialInfo;
    checkScreens(
        {
            {"ui_chat", call<&UI_Chat::Show>, call<&UI_Chat::Hide>,
             call<&UI_Chat::ShowMailRemind, &UI_Chat::Update>},
            {"ui_mail", [] { Social::getInstance()->showSocialInfo(Social::MailTab, 1); }, closeFrame,
             [] {
                 call<&Social::onRefreshClub, &Social::onRefreshMail, &Social::onRefreshMailContent,
                      &Social::OnGetMailGift>();
                 for (int channel = 1; channel <= 5; ++channel) {
                     SocialChatMsgInfo line;
                     line.channel = channel;
                     Social::getInstance()->ReceiveMsg(line);
                 }
             }},
            {"ui_mail", call<&mailMenu::showMailMenu>, closeFrame,
             call<&mailMenu::onRefreshMail, &mailMenu::onShowDetail, &mailMenu::onSendOK,
                  &mailMenu::onJoinClub, &mailMenu::onRefreshGroupInvite, &mailMenu::showgroup>},
            {"ui_sendmail", call<&newMail::sendMailToGroupMenbers>, call<&newMail::closeNewMail>},
        },
        inAGroup);
}

TEST(Screens, OfTheGroup) {
    using Hall = UI_Group_Government;
    checkScreens(
        {
            {"ui_guild_new", call<&UI_Capital::showCapital>, closeFrame,
             call<&UI_Capital::onRefreshClub, &UI_Capital::onRefreshOtherGroup, &UI_Capital::onRefreshBatlog,
                  &UI_Capital::onRefreshSharedBatlog>},
            {"ui_zhengfudalou", call<&Hall::showGovernment>, closeFrame,
             call<&Hall::onRefreshClub, &Hall::nextinvite, &Hall::nexttongmeng, &Hall::nextdidui,
                  &Hall::showjuntuanxinxi>},
            {"ui_guildland", call<&GroupLand::showmenu>, call<&GroupLand::closemenu>,
             [] { GroupLand::getInstance()->onRefreshLand({1}, {}); }},
            {"ui_zhihuibu_0", call<&UI_Headquarters::showHeadquarters>, closeFrame,
             call<&UI_Headquarters::onRefreshBatlog, &UI_Headquarters::onRefreshSharedBatlog>},
            {"ui_guildshop", call<&UI_GroupShop::showMenu>, closeFrame,
             call<&UI_GroupShop::showShopList, &UI_GroupShop::setMyContribution>},
            {"ui_houqin", call<&UI_Logistics::showLogistics>, closeFrame,
             call<&UI_Logistics::showziyuancangku, &UI_Logistics::showjunguan>},
            {"ui_guildtec", call<&GroupTech::showmenu>, closeFrame, call<&GroupTech::showDetail>},
        },
        inAGroup);
}

TEST(Screens, OfOtherGroupsAndPlayers) {
    checkScreens(
        {
            {"ui_plinfo", [] { UI_Playerinfo::getInstance()->showmenu(self().getPlayerID(), 0); },
             call<&UI_Playerinfo::closemenu>,
             call<&UI_Playerinfo::onRefreshPlayerData, &UI_Playerinfo::onRefreshClubData>},
            {"ui_gdinfo", [] { UI_Groupinfo::getInstance()->showgroupmenubyid(self().getPlayerClubID()); },
             call<&UI_Groupinfo::closemenu>,
             [] {
                 call<&UI_Groupinfo::OnLoadMyGroupInfoOK>();
                 UI_Groupinfo::getInstance()->onrefreshinvitelist({});
             }},
            {"ui_guildpanel", call<&UI_Rank_Group::showmenu>, closeFrame,
             call<&UI_Rank_Group::onRefreshGroup, &UI_Rank_Group::onRefreshPower>},
            {"ui_guildlist", call<&UI_Rank::showmenu>, closeFrame, call<&UI_Rank::onRefreshGroup>},
            {"ui_guildlist", call<&GroupList::showgrouplistmenu>, call<&GroupList::closemenu>},
            {"ui_guildpanel", call<&UI_Group_Join::showmenu>, closeFrame,
             call<&UI_Group_Join::onRefreshGroup>},
            {"ui_guildm", call<&GroupContactCenter::showgroupcontactcenter>,
             call<&GroupContactCenter::closemenu>,
             call<&GroupContactCenter::onrefreshrankpage, &GroupContactCenter::onrefreshinvitegroups>},
            {"ui_xinxiu", call<&UI_Draft::showDraft>, call<&UI_Draft::closeDraft>},
        },
        inAGroup);
}
