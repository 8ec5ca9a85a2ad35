/*
 * Ties a building's series to the call that opens its screen. hasScreen tells whether the table
 * has an entry, and openScreen runs it, or does nothing when there is none. Some entries show
 * their screen straight away, others only send a request whose `then::` value names what follows.
 * The arms factory and the wall do both: they put up the mask, show the screen and then ask for
 * fresh data.
 */
#include "game/ui/city/buildingScreens.h"

#include "game/ui/city/UI_Government.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/shop/UI_GoldShop.h"

using namespace section;

static const std::map<int, void (*)(int64_t uniqueId)> screens = {
    {series::Government, [](int64_t) { UI_Government::getInstance()->showMenu(); }},
    {series::Headquarters, [](int64_t) { silingbuMenu::getInstance()->showsilingbu(); }},
    {series::Club,
     [](int64_t) {
         // The city's id is read at the tap and kept in the capture, so the request still names
         // that city if the current one changes before it runs.
         order([city = currentCityId()] { return hub().DoRefreshClubOfficer(city, then::OpenClub); });
     }},
    {series::ArmsFactory,
     [](int64_t factory) {
         UI_Mask::getInstance()->showsmallmask(CloseArmyFactory);
         UI_ArmyFactory::getInstance()->showmanagemenu(factory);
         refreshCity(CityState | Armies | CityTimers | Technologies, then::Factory);
     }},
    {series::Quartermaster, [](int64_t) { UI_GoldShop::getInstance()->showmenu(); }},
    {series::Laboratory,
     [](int64_t centre) {
         UI_Mask::getInstance()->showsmallmask(CloseTechCenter);
         techCenterMenu::getInstance()->showmanagemenu(centre);
     }},
    {series::Embassy, // the answer opens the group's hub
     [](int64_t) { order([] { return refreshCity(CityState, then::OpenGroup); }); }},
    {series::Wall,
     [](int64_t wall) {
         UI_Mask::getInstance()->showsmallmask(CloseWall);
         UI_Wall::getInstance()->showmanagemenu(wall);
         refreshCity(CityState | Armies | CityTimers, then::Wall);
     }},
};

bool hasScreen(int series) { return screens.contains(series); }

void openScreen(int series, int64_t uniqueId) {
    if (const auto screen = screens.find(series); screen != screens.end()) screen->second(uniqueId);
}
