/*
 * Leads the number that came back with an answer to the refresh of the screens it concerns.
 * OnUICallbackbyIndex looks it up in the table, runs the entry, then marks the game as ready and
 * lifts the mask. The entries are plain functions that take the presenter; templates build the
 * simpler ones from pointers to screen operations. Entries that need more data send a request
 * under another number, and its answer comes back through the same lookup, so a chain of requests
 * goes on from entry to entry.
 */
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
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/group/old/GroupContactCenter.h"
#include "game/ui/group/old/UI_Group_Join.h"
#include "game/ui/group/old/UI_Rank.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_BuildCity.h"
#include "game/ui/march/UI_LostCapital.h"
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
#include "game/ui/tutorial/steps.h"

#include <unordered_map>

// The screen number that a request carries comes back with its answer and says here what to refresh. Some
// entries ask for more, under the number of the entry that goes on.

namespace answers {
namespace {

using namespace section;
using Refresh = void (*)(LoginPresenter& game);

// The class of the screen is deduced from the pointer to its operation, so an entry names only the
// operation. It must take no arguments and return nothing to fit.
template<class Screen> Screen* screenOf(void (Screen::*)()) { return Screen::getInstance(); }
// Needed because this class spells its access function GetInstance with a capital G.
template<> IntelligenceSystem* screenOf(void (IntelligenceSystem::*)()) {
    return IntelligenceSystem::GetInstance();
}
// The HUD belongs to the hub and may be absent, so it isn't fetched through getInstance.
template<> HUD* screenOf(void (HUD::*)()) { return hub().hud; }

// The test for null makes a missing screen a quiet no-op; the operation is a template argument, so
// what results is a plain function that needs no captures.
template<auto operation> void call() {
    if (auto* screen = screenOf(operation)) (screen->*operation)();
}

// Calls these operations of the screens that there are, in their order.
template<auto... operations> void on(LoginPresenter&) { (call<operations>(), ...); }

// The section bits are a template argument because a Refresh is given only the presenter.
template<int kinds> void hud(LoginPresenter&) { refreshHud(kinds); }

// The page is set before the operations run, so they find the new one. Without operations, as for
// SecondOfficerPage, only the page changes.
template<int page, auto... operations> void headquarters(LoginPresenter& game) {
    silingbuMenu::getInstance()->page = page;
    on<operations...>(game);
}

// Null when there is no HUD or it has no city info; callers test it before use.
MenuCityinfo* cityInfo() { return hub().hud ? hub().hud->cityInfo : nullptr; }

void closeMenu() { UI_Commonbg::getInstance()->closemenu(false); }

// The screen number travels with the request, and its entry goes on once the group has come.
void askGroup(LoginPresenter& game, int screen) { game.RefreshClubInfo(self().getPlayerClubID(), screen); }

// Without a held group nothing is asked, and the chain ends here.
void askHeldGroup(LoginPresenter& game, int screen) {
    if (self().heldClub) game.RefreshClubInfo(self().heldClub->id, screen);
}

// One link of a chain: takes the first city off the queue and asks for its officers under
// NextCitysOfficers, whose entry is this function again. With three cities queued, three requests
// follow one another, the later ones each sent upon the answer to the one before, and the next
// call finds the queue empty and stops.
void refreshNextCity(LoginPresenter& game) {
    auto& cities = hub().citiesToRefresh;
    if (cities.empty()) return;
    const int64_t next = cities.front();
    // Removed before asking, or the answer would ask for the same city again.
    cities.pop_front();
    game.RefreshData(CityOfficers, next, then::NextCitysOfficers, 0);
}

void refreshCityInfo(LoginPresenter&) {
    if (cityInfo()) cityInfo()->DoRefreshInfos(CityState | CityOfficers | Armies);
}

void openGroup(LoginPresenter&) {
    hideMask();
    // An id of 0 or less means no group: the ranking is opened instead, to choose one from.
    if (self().getPlayerClubID() > 0) return UI_Capital::getInstance()->showCapital();
    if (lesson::isDone(step::ChooseAGroup)) say(msg::ChooseAGroup); // the lesson says the same
    UI_Rank_Group::getInstance()->showmenu();
    lesson::show(step::ChooseAGroup);
}

// An unordered_map built from a list keeps just one of two equal keys, so each number may stand
// here once. The lambdas capture nothing, as they must to become a Refresh. Building the table
// only stores addresses; screens are fetched when an entry runs.
const std::unordered_map<int, Refresh> screens = {
    // the city
    {then::BuildingsChanged, hud<CityState | Buildings | CityTimers>},
    {then::BuildingOrdered, hud<CityState | Buildings | CityTimers>},
    {then::CityAndTroops, hud<CityState | Troops>},
    {then::Factory,
     [](auto& game) {
         on<&UI_ArmyFactory::onrefresharmydata>(game);
         refreshHud(CityState);
         UI_Wall* wall = UI_Wall::existing(); // its speed-ups name this screen, too
         // A loaded wall is refreshed in place of showing the lesson; existing() may give null,
         // which also leads to the lesson.
         wall && wall->isLoaded() ? wall->onrefresharmydata_wall() : lesson::show(step::Factory);
     }},
    {then::OpenTechnologies,
     [](auto& game) {
         on<&techCenterMenu::onrefreshtechdata>(game);
         lesson::show(step::Research);
     }},
    {then::Technologies, on<&techCenterMenu::onrefreshtechdata>},
    {then::BuildingWork, hud<Buildings | CityTimers>},
    {then::ResearchWork,
     [](auto& game) {
         refreshHud(CityState);
         on<&techCenterMenu::onrefreshtechdata>(game);
     }},
    {then::FactoryAndCityInfo,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_ArmyFactory::onrefresharmydata>(game);
         refreshCityInfo(game);
     }},
    {then::CityInfo, refreshCityInfo},
    {then::WholeCityShown, hud<WholeCity>},
    {then::CityPosts, on<&UI_Government::ShowCityOfficer>},
    {then::CityAndAllOfficers,
     [](auto& game) {
         refreshHud(WholeCity | Technologies);
         // Begins the chain that goes through the queued cities.
         refreshNextCity(game);
     }},
    {then::TransportCity,
     [](auto&) {
         // transport is a member of the city info and no screen with an instance, so it can't go
         // through on.
         if (cityInfo()) cityInfo()->transport.DoSelectCity();
     }},
    {then::CityWork, hud<CityState | Buildings | CityTimers>},
    {then::AskRecovery, [](auto& game) { refreshCity(game, 0, then::Recovery); }},
    {then::Recovery, [](auto&) { UI_Government::getInstance()->onRecovery(0, 0); }},
    {then::Wounded, on<&UI_Government::ShowWoundDetail>},
    {then::Wall,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_Wall::onrefresharmydata_wall>(game);
     }},
    {then::CityBrief,
     [](auto&) {
         if (cityInfo()) cityInfo()->DoRefreshBriefInfo();
     }},
    {then::Policies,
     [](auto& game) {
         on<&UI_Policy::onrefreshtimer>(game);
         lesson::show(step::Policies);
     }},
    {then::Accelerate, on<&UI_City::doaccelerate>},
    {then::TaxChanged,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_Government::OnTaxChanged>(game);
     }},
    {then::Resources, on<&HUD::refreshresource>},
    {then::CityLost, on<&UI_LostCapital::onCapitalLost>},
    {then::OpenCityInfo,
     [](auto&) {
         // Takes an argument, so on can't call it and the HUD is tested here.
         if (hub().hud) hub().hud->ShowCityInfo(0);
     }},
    {then::NextCitysOfficers, refreshNextCity},
    {then::WorkFinished, on<&UI_City::SmartTimerFinish>},

    // officers
    {then::OfficerSkill,
     [](auto&) {
         silingbuMenu* menu = silingbuMenu::getInstance();
         menu->page = 0;
         menu->showskillpage();
         menu->showofficerstatuspage(0);
     }},
    {then::OfficerPoints, on<&silingbuMenu::showAccPoint>},
    {then::SecondOfficerPage, headquarters<1>},
    {then::OfficerStatus,
     [](auto&) {
         silingbuMenu* menu = silingbuMenu::getInstance();
         // Shows the officer still selected, unlike OfficerSkill, which goes back to 0.
         menu->showofficerstatuspage(menu->selectedOfficer);
     }},
    {then::OfficersAfterDismissal, headquarters<0, &silingbuMenu::onRefreshOfficerList>},
    {then::OfficersChanged, headquarters<0, &silingbuMenu::onRefreshOfficerList>},
    {then::PointsAdded, on<&silingbuMenu::onAddPoint>},
    {then::PracticeBegun, on<&UI_Practice::OnPracticeSuccess>},
    {then::ShowOfficerList, headquarters<0, &silingbuMenu::onRefreshOfficerList>},
    {then::Practice, on<&UI_Practice::OnDataRefresh>},

    // marches and reports
    {then::EnterTroop, on<&UIMarch::onrefreshtroopenter>},
    {then::Troop, on<&UIMarch::onrefreshtroop>},
    {then::Intelligence, on<&IntelligenceSystem::DoRefreshList>},
    {then::ArmyDetail, on<&IntelligenceSystem::DoLoadArmyDetail>},
    {then::IntelligenceWhenDue, on<&IntelligenceSystem::DoRefreshList>},
    {then::WildLandsForMarch, on<&UIMarch::onrefreshcitywildlist>},
    {then::Mining, on<&UI_Mining::onMiningLoaded>},
    {then::TransportReport, on<&IntelligenceSystem::DoLoadTransportReportData>},
    {then::TroopPanel,
     [](auto&) {
         // The panel is a part of the intelligence system, hence the test for null by hand.
         if (auto* intelligence = IntelligenceSystem::GetInstance()) intelligence->panel.ShowTroop();
     }},
    {then::DeclareWar, on<&UIMarch::OnRefreshPlayerTimerForDeclare>},
    {then::MoveCity, on<&UIMarch::onrefreshmovecity>},
    {then::SitePrice, on<&UI_BuildCity::showPrice>},
    {then::PassTroop, on<&UI_PassInfo::OnRefreshPassTroop>},
    {then::NoFightReport, on<&IntelligenceSystem::DoLoadNoFightReportData>},
    {then::FamousCityTroop, on<&UI_NPCCity::onRefreshTroopDetail>},

    // the player and others
    {then::AskCommander,
     [](auto& game) {
         UI_Mask::getInstance()->showbigmask();
         // Asks for the player alone, with no section bits and no city. The answer comes back as
         // AskCommandersGroup, which goes on to ask for the player's group.
         game.RefreshData(0, 0, then::AskCommandersGroup, self().getPlayerID());
     }},
    {then::PlayerCard, on<&UI_Playerinfo::onRefreshPlayerData>},
    {then::PlayersGroup, on<&UI_Playerinfo::onRefreshClubData>},
    {then::Commander, on<&UI_CommanderInfo::showmenu>},
    {then::EndSmallMask, [](auto&) { UI_Mask::getInstance()->hidemask(2); }},
    {then::Medals, on<&UI_CommanderInfo::showmedalmenu>},
    {then::AskCommandersGroup, [](auto& game) { askGroup(game, then::CommandersGroup); }},

    // the group
    {then::GroupHub,
     [](auto& game) {
         on<&UI_Capital::onRefreshClub>(game);
         // With the group map loaded, the menu is closed as well.
         if (UI_GroupMap::getInstance()->isLoaded()) closeMenu();
     }},
    {then::GroupGovernment, on<&UI_Group_Government::onRefreshClub>},
    {then::NextApplicant, on<&UI_Group_Government::nextinvite>},
    {then::GroupRanking,
     on<&UI_Rank_Group::onRefreshGroup, &UI_Rank::onRefreshGroup, &UI_Group_Join::onRefreshGroup>},
    {then::OldRanking, on<&GroupContactCenter::onrefreshrankpage>},
    {then::InvitationMail, on<&mailMenu::onRefreshGroupInvite>},
    {then::LentOfficers,
     [](auto& game) {
         on<&UI_Logistics::showjunguan>(game);
         // Nothing has no entry in the table, so this answer leads to no further screen.
         refreshCity(game, CityOfficers, then::Nothing);
     }},
    {then::AskGroupForHub, [](auto& game) { askGroup(game, then::GroupHub); }},
    {then::AskGroupForMail, [](auto& game) { askGroup(game, then::GroupInMail); }},
    {then::GroupInMail, on<&mailMenu::showgroup>},
    {then::GroupMail, on<&mailMenu::showgroupmail>},
    {then::AskCityForStores, [](auto& game) { refreshCity(game, CityState, then::GroupStores); }},
    {then::NextAlly, on<&UI_Group_Government::nexttongmeng>},
    {then::NextEnemy, on<&UI_Group_Government::nextdidui>},
    {then::OwnGroupInRanking, on<&UI_Rank::onRefreshSelfGroup>},
    {then::AskGroupForFacts, [](auto& game) { askHeldGroup(game, then::GroupFacts); }},
    {then::PostGiven, [](auto& game) { askHeldGroup(game, then::GroupGovernment); }},
    {then::GroupFacts, on<&UI_Group_Government::showjuntuanxinxi>},
    {then::BoardSaved, [](auto&) { say(msg::BoardSaved); }},
    {then::OtherGroupsHub, on<&UI_Capital::onRefreshOtherGroup>},
    {then::LeftGroup, [](auto&) { closeMenu(); }},
    {then::AskJoinedGroup, [](auto& game) { game.RefreshClubInfo(0, then::JoinedGroup); }},
    {then::JoinedGroup,
     [](auto&) {
         // The group has been read by now: AskJoinedGroup asked for it before this entry.
         closeMenu();
         UI_Capital::getInstance()->showCapital();
         // The group is new, so the chat is connected anew.
         hub().DoReconnectChat();
     }},
    {then::GroupForChat, on<&UI_SocialInfo::onRefreshClub>},
    {then::AskMembers, [](auto& game) { game.RefreshClubInfo(0, then::Members); }},
    {then::Members, on<&UI_Group_Government::onRefreshClub, &UI_Group_Government::nextinvite>},
    {then::GroupStores, on<&UI_Logistics::showziyuancangku, &UI_Capital::onRefreshClub>},
    {then::OpenGroup, openGroup},
    {then::PowerRanking, on<&UI_Rank_Group::onRefreshPower>},
    {then::GroupTechDetail, on<&GroupTech::showDetail>},
    {then::MemberExpelled, [](auto& game) { askHeldGroup(game, then::GroupGovernment); }},

    // market, shops and items
    {then::Items, on<&UI_Item::onRefreshItem, &UI_SpeedUp::RefreshItems>},
    {then::Mall,
     [](auto& game) {
         refreshHud(CityState);
         on<&UI_Emall::OnDataRefresh>(game);
         game.RefreshFirstCharge();
     }},
    {then::GoldShop, on<&UI_GoldShop::refreshGold>},
};

} // namespace
} // namespace answers

void OnUICallbackbyIndex(LoginPresenter& game, int index) {
    // These two keep the player waiting for a further answer.
    if (index == then::Club) return UI_Club::getInstance()->OnRefreshData();
    // Marks the game ready itself, since returning here skips the end of the function; the mask
    // stays.
    if (index == then::Market) {
        answers::refreshHud(section::CityState);
        UI_Trade::getInstance()->OnRefreshPlayerResource();
        game.ready = true;
        return;
    }
    const auto found = answers::screens.find(index);
    // A number without an entry is no error: nothing is refreshed, but the player can go on all
    // the same.
    if (found != answers::screens.end()) found->second(game);
    game.ready = true;
    answers::hideMask();
}
