/*
 * Checks the screens around the game itself: log-in, registration, settings, help, guides,
 * dialogs, city view and maps. Three tables go to checkScreens, with on<...> for methods that take
 * no arguments and lambdas for the rest. Two helpers prepare screens that need data first, a vote
 * topic and a running timer. Not all rows end with a closing method: the city view, for one, gives
 * way to the map.
 */
#include "game/data/UserVote.h"
#include "game/map/UI_GroupMap.h"
#include "game/map/UI_Mapmove.h"
#include "game/map/UI_StrategyMap.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/UI_FAQ_Vote.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/UI_Newbie.h"
#include "support/screens.h"

static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

// The topic is shown by id, so a vote has to be stored under 1 beforehand. It is default-made,
// which means the screen is opened without any real text or options.
static void showTopic() {
    store().InsertUserVoteByID(1, std::make_unique<UserVote>());
    UI_FAQ_Vote::getInstance()->ShowTopic(1);
}

static void showSpeedUp() {
    // Builds a job that has just begun and lasts 3,600,000 ms, one hour: begun at 1,000, it would
    // finish at 3,601,000. Both times come from one reading of the clock, so the length is exact,
    // and the menu opens on work that is still unfinished.
    _timer work;
    work.id = 1;
    work.begin = eng::clk::ms();
    work.finish = work.begin + 3600'000;
    UI_SpeedUp::getInstance()->ShowMenu(UI_SpeedUp::Building, work, nullptr, then::Nothing);
}

TEST(Screens, OfTheShell) {
    // Some third actions hide part of the screen or the screen itself, such as hideLoginLayout and
    // hideNewGuide. The closing action of those rows must therefore cope with a screen that is
    // already hidden.
    checkScreens({
        {"ui_FAQ_0", on<&UI_FAQ::showFAQ>, closeFrame,
         on<&UI_FAQ::OnRefreshVoteList, &UI_FAQ::OnRefreshMyVoteList, &UI_FAQ::OnRefreshVoteDetail,
            &UI_FAQ::HideNewVote>},
        {"ui_FAQ_vote", showTopic, on<&UI_FAQ_Vote::closemenu>},
        {"ui_register", on<&UI_Register::showMenu>, on<&UI_Register::closeMenu>,
         [] {
             // Both callbacks get false, so the branch for a refused code or password reset is the
             // one that runs. The new-user row below passes true instead.
             UI_Register::getInstance()->requestVerifacitonCallback(false);
             UI_Register::getInstance()->resetPasswordCallback(false);
             UI_Register::getInstance()->runGetCode();
         }},
        {"ui_login", on<&UI_Login::showmenu>, on<&UI_Login::endmenu>,
         on<&UI_Login::updateSuccess, &UI_Login::hideLoginLayout>},
        {"ui_NewUser", on<&UI_NewUser::playnewuser>, on<&UI_NewUser::closemenu>,
         [] { UI_NewUser::getInstance()->newUserCallback(true); }},
        {"ui_zhanghu", on<&UI_Setting::showmenu>, closeFrame, on<&UI_Setting::onregistersuccess>},
        {"ui_loading", [] { UI_Loading::getInstance()->showmenu(); }, on<&UI_Loading::closemenu>,
         [] { UI_Loading::getInstance()->SetPercent(50); }},
        {"ui_guide", [] { UI_NewGuide::getInstance()->showNewGuide("guide134"); },
         on<&UI_NewGuide::closemenu>, on<&UI_NewGuide::showtextin, &UI_NewGuide::hideNewGuide>},
        {"ui_newprotect", on<&UI_Newbie::showmenu>, on<&UI_Newbie::closemenu>, on<&UI_Newbie::update>},
        {"ui_transferorder", on<&UI_LeaveNewbie::showmenu>, on<&UI_LeaveNewbie::closemenu>,
         on<&UI_LeaveNewbie::update>},
    });
}

TEST(Screens, Dialogs) {
    // The number pad names the same method as closing and as third action, so that method has to
    // bear being called on a pad already closed. The warning is opened by say(), the general way
    // to show a message, and closed through UI_Warning.
    checkScreens({
        {"ui_numberpad", [] { UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, nullptr, 9, 0); },
         on<&UI_NumberPad::closenumberpadlayout>, on<&UI_NumberPad::closenumberpadlayout>},
        {"ui_diamondsure", [] { UI_DiamondConfirm::getInstance()->showConfirm(nullptr, 1); },
         on<&UI_DiamondConfirm::closemenu>},
        {"ui_info", [] { UI_Info::getInstance()->showinfo(UI_Info::Production); }, on<&UI_Info::closemenu>},
        {"ui_jiangli", [] { UI_Reward::getInstance()->ShowRewardByItemList({300401}); },
         on<&UI_Reward::CloseMenu>},
        {"ui_mask", on<&UI_Mask::showbigmask>, [] { UI_Mask::getInstance()->hidemask(1); }},
        {"ui_questwarning", [] { say(msg::Done, Information); }, on<&UI_Warning::closemenu>},
    });
}

TEST(Screens, OfCityViewAndMap) {
    // The city view has no menu to close: showing the map is what ends it. The speed-up row needs
    // the timer made by showSpeedUp, while the upgrade window takes a plain building number.
    checkScreens({
        {"bg_city", on<&HUD::showcity>, on<&HUD::showmap>},
        {"ui_buildmenu", on<&UI_NewBuildMenu::showbuildmenu>, on<&UI_NewBuildMenu::closemenu>,
         on<&UI_NewBuildMenu::showbuildingbyguideid>},
        {"ui_accelerator", [] { UI_Accelerator::getInstance()->showupgradelayout(10101); },
         on<&UI_Accelerator::closemenu>},
        {"ui_speedup", showSpeedUp, on<&UI_SpeedUp::CloseMenu>,
         [] {
             // The bundle is called on the spot, and the item callback follows by itself because
             // it needs an argument, which on<...> has no place for.
             on<&UI_SpeedUp::RefreshItems, &UI_SpeedUp::OnChoosedItemAmountChanged, &UI_SpeedUp::Update>();
             UI_SpeedUp::getInstance()->OnAccByItem(true);
         }},
        {"ui_mapmove", on<&UI_Mapmove::startmapmove>, on<&UI_Mapmove::closemenu>},
        {"ui_Map", on<&UI_StrategyMap::showstrategymap>, on<&UI_StrategyMap::closemenu>,
         [] { UI_StrategyMap::getInstance()->update(); }},
        {"ui_groupmap", on<&UI_GroupMap::showmenu>, closeFrame, on<&UI_GroupMap::onRefreshRegionGroup>},
    });
}
