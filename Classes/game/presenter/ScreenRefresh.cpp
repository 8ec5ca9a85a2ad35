#include "game/intel/IntelligenceSystem.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/ui/HUD.h"
#include "game/ui/city/MenuCityinfo.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/UI_Rank.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/march/UI_NPCCity.h"
#include "game/ui/march/UI_PassInfo.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_CommanderInfo.h"
#include "game/ui/officer/UI_Practice.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "game/ui/shop/UI_Item.h"

#include <unordered_map>

// The screen number that a request carries comes back with its answer and says here what to refresh. Some
// entries ask for more, under the number of the entry that goes on.

namespace answers {
namespace {

using namespace section;
using Refresh = void (*)(LoginPresenter& game);

template<class Screen> Screen* screenOf(void (Screen::*)()) { return Screen::getInstance(); }
template<> IntelligenceSystem* screenOf(void (IntelligenceSystem::*)()) {
    return IntelligenceSystem::GetInstance();
}
template<> HUD* screenOf(void (HUD::*)()) { return hub().hud; }

template<auto operation> void call() {
    if (auto* screen = screenOf(operation)) (screen->*operation)();
}

// Calls these operations of the screens that there are, in their order.
template<auto... operations> void on(LoginPresenter&) { (call<operations>(), ...); }

template<int kinds> void hud(LoginPresenter&) { refreshHud(kinds); }

template<int page, auto... operations> void headquarters(LoginPresenter& game) {
    silingbuMenu::getInstance()->page = page;
    on<operations...>(game);
}

MenuCityinfo* cityInfo() { return hub().hud ? hub().hud->cityInfo : nullptr; }

void closeMenu() { UI_Commonbg::getInstance()->closemenu(false); }

void askGroup(LoginPresenter& game, int screen) { game.RefreshClubInfo(self().getPlayerClubID(), screen); }

void askHeldGroup(LoginPresenter& game, int screen) {
    if (self().heldClub) game.RefreshClubInfo(self().heldClub->id, screen);
}

void refreshNextCity(LoginPresenter& game) {
    auto& cities = hub().citiesToRefresh;
    if (cities.empty()) return;
    const int64_t next = cities.front();
    cities.pop_front();
    game.RefreshData(CityOfficers, next, 141, 0);
}

void refreshCityInfo(LoginPresenter&) {
    if (cityInfo()) cityInfo()->DoRefreshInfos(CityState | CityOfficers | Armies);
}

void openGroup(LoginPresenter&) {
    hideMask();
    if (self().getPlayerClubID() > 0) return UI_Capital::getInstance()->showCapital();
    say(73);
    UI_Rank_Group::getInstance()->showmenu();
    guide("guide129");
}

const std::unordered_map<int, Refresh> screens = {
    // the city
    {3, hud<CityState | Buildings | CityTimers>},
    {4, hud<CityState | Buildings | CityTimers>},
    {5, hud<CityState | Troops>},
    {6,
     [](auto& game) {
         on<&UI_ArmyFactory::onrefresharmydata>(game);
         refreshHud(CityState);
         guide("guide41");
     }},
    {8,
     [](auto& game) {
         on<&techCenterMenu::onrefreshtechdata>(game);
         guide("guide42");
     }},
    {9, on<&techCenterMenu::onrefreshtechdata>},
    {22, hud<Buildings | CityTimers>},
    {23,
     [](auto& game) {
         refreshHud(CityState);
         on<&techCenterMenu::onrefreshtechdata>(game);
     }},
    {24,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_ArmyFactory::onrefresharmydata>(game);
         refreshCityInfo(game);
     }},
    {25, refreshCityInfo},
    {40, hud<WholeCity>},
    {43, on<&UI_Government::ShowCityOfficer>},
    {52,
     [](auto& game) {
         refreshHud(WholeCity | Technologies);
         refreshNextCity(game);
     }},
    {58,
     [](auto&) {
         if (cityInfo()) cityInfo()->transport.DoSelectCity();
     }},
    {61, hud<CityState | Buildings | CityTimers>},
    {62, [](auto& game) { refreshCity(game, 0, 63); }},
    {63, [](auto&) { UI_Government::getInstance()->onRecovery(0, 0); }},
    {64, on<&UI_Government::ShowWoundDetail>},
    {66,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_Wall::onrefresharmydata_wall>(game);
     }},
    {69,
     [](auto&) {
         if (cityInfo()) cityInfo()->DoRefreshBriefInfo();
     }},
    {83,
     [](auto& game) {
         on<&UI_Policy::onrefreshtimer>(game);
         guide("guide29");
     }},
    {100, on<&UI_City::doaccelerate>},
    {109,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_Government::OnTaxChanged>(game);
     }},
    {132, on<&HUD::refreshresource>},
    {136, [](auto&) { say(207, 1); }},
    {137,
     [](auto&) {
         if (hub().hud) hub().hud->ShowCityInfo(0);
     }},
    {141, refreshNextCity},
    {143, on<&UI_City::SmartTimerFinish>},

    // officers
    {37,
     [](auto&) {
         silingbuMenu* menu = silingbuMenu::getInstance();
         menu->page = 0;
         menu->showskillpage();
         menu->showofficerstatuspage(0);
     }},
    {41, on<&silingbuMenu::showAccPoint>},
    {42, headquarters<1>},
    {54,
     [](auto&) {
         silingbuMenu* menu = silingbuMenu::getInstance();
         menu->showofficerstatuspage(menu->selectedOfficer);
     }},
    {74, headquarters<0, &silingbuMenu::onRefreshOfficerList>},
    {75, headquarters<0, &silingbuMenu::onRefreshOfficerList>},
    {99, on<&silingbuMenu::onAddPoint>},
    {122, on<&UI_Practice::OnPracticeSuccess>},
    {129, headquarters<0, &silingbuMenu::onRefreshOfficerList>},
    {131, on<&UI_Practice::OnDataRefresh>},

    // marches and reports
    {10, on<&UIMarch::onrefreshtroopenter>},
    {11, on<&UIMarch::onrefreshtroop>},
    {27, on<&IntelligenceSystem::DoRefreshList>},
    {28, on<&IntelligenceSystem::DoLoadArmyDetail>},
    {45, on<&IntelligenceSystem::DoRefreshList>},
    {60, on<&UIMarch::onrefreshcitywildlist>},
    {71, on<&UI_Mining::onMiningLoaded>},
    {90, on<&IntelligenceSystem::DoLoadTransportReportData>},
    {101,
     [](auto&) {
         if (auto* intelligence = IntelligenceSystem::GetInstance()) intelligence->panel.ShowTroop();
     }},
    {108, on<&UIMarch::OnRefreshPlayerTimerForDeclare>},
    {130, on<&UIMarch::onrefreshmovecity>},
    {140, on<&UI_PassInfo::OnRefreshPassTroop>},
    {142, on<&IntelligenceSystem::DoLoadNoFightReportData>},
    {152, on<&UI_NPCCity::onRefreshTroopDetail>},

    // the player and others
    {44,
     [](auto& game) {
         UI_Mask::getInstance()->showbigmask();
         game.RefreshData(0, 0, 125, self().getPlayerID());
     }},
    {49, on<&UI_Playerinfo::onRefreshPlayerData>},
    {50, on<&UI_Playerinfo::onRefreshClubData>},
    {70, on<&UI_CommanderInfo::showmenu>},
    {78, [](auto&) { UI_Mask::getInstance()->hidemask(2); }},
    {95, on<&UI_CommanderInfo::showmedalmenu>},
    {125, [](auto& game) { askGroup(game, 133); }},

    // the group
    {47,
     [](auto& game) {
         on<&UI_Capital::onRefreshClub>(game);
         if (UI_GroupMap::getInstance()->isLoaded()) closeMenu();
     }},
    {48, on<&UI_Group_Government::onRefreshClub>},
    {51, on<&UI_Group_Government::nextinvite>},
    {57, on<&UI_Rank_Group::onRefreshGroup>},
    {72, on<&mailMenu::onRefreshGroupInvite>},
    {76,
     [](auto& game) {
         on<&UI_Logistics::showjunguan>(game);
         refreshCity(game, CityOfficers, 0);
     }},
    {77, [](auto& game) { askGroup(game, 47); }},
    {79, [](auto& game) { askGroup(game, 80); }},
    {80, on<&mailMenu::showgroup>},
    {81, on<&mailMenu::showgroupmail>},
    {82, [](auto& game) { refreshCity(game, CityState, 123); }},
    {86, on<&UI_Group_Government::nexttongmeng>},
    {87, on<&UI_Group_Government::nextdidui>},
    {88, on<&UI_Rank::onRefreshSelfGroup>},
    {91, [](auto& game) { askHeldGroup(game, 93); }},
    {92, [](auto& game) { askHeldGroup(game, 48); }},
    {93, on<&UI_Group_Government::showjuntuanxinxi>},
    {94, [](auto&) { say(165); }},
    {97, on<&UI_Capital::onRefreshOtherGroup>},
    {107, [](auto&) { closeMenu(); }},
    {110, [](auto& game) { game.RefreshClubInfo(0, 111); }},
    {111,
     [](auto&) {
         closeMenu();
         UI_Capital::getInstance()->showCapital();
         hub().DoReconnectChat();
     }},
    {118, on<&UI_SocialInfo::onRefreshClub>},
    {120, [](auto& game) { game.RefreshClubInfo(0, 121); }},
    {121, on<&UI_Group_Government::onRefreshClub, &UI_Group_Government::nextinvite>},
    {123, on<&UI_Logistics::showziyuancangku, &UI_Capital::onRefreshClub>},
    {124, openGroup},
    {138, on<&UI_Rank_Group::onRefreshPower>},
    {147, on<&GroupTech::showDetail>},
    {149, [](auto& game) { askHeldGroup(game, 48); }},

    // market, shops and items
    {84, on<&UI_Item::onRefreshItem, &UI_SpeedUp::RefreshItems>},
    {85,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_Emall::OnDataRefresh>(game);
         game.RefreshFirstCharge();
     }},
    {144, on<&UI_GoldShop::refreshGold>},
};

} // namespace
} // namespace answers

void OnUICallbackbyIndex(LoginPresenter& game, int index) {
    constexpr int club = 35, market = 96;
    // These two keep the player waiting for a further answer.
    if (index == club) return UI_Club::getInstance()->OnRefreshData();
    if (index == market) {
        answers::refreshHud(section::CityState);
        UI_Trade::getInstance()->OnRefreshPlayerResource();
        game.ready = true;
        return;
    }
    const auto found = answers::screens.find(index);
    if (found != answers::screens.end()) found->second(game);
    game.ready = true;
    answers::hideMask();
}
