/*
 * Runs the change of map as a chain in which each step leads to the next: clear the old lands, ask
 * for the player's data, load the scene, then take the loading screen away. Short timers start the
 * second and the last step, and the answer with the player's data starts the third. The flag
 * reloadsMap stays up from the first step until that answer.
 */
#include "game/ui/shop/UI_Item.h"

#include "game/map/CMap.h"
#include "game/map/SearchRoad.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/loading/UI_Loading.h"
#include "game/ui/tutorial/functions.h"
#include "game/ui/tutorial/steps.h"

// The player has come to another map: the game forgets the old one, asks anew who he is, and loads the new.

static void forgetLands() {
    self().wildGridList.clear();
    self().wildGridListByType.clear();
    store().clearUserGrid();
    // Walks the list of cities as it stands, so this must run before the player's data is asked
    // for anew.
    for (const _citydata& entry : self().cityList)
        if (UserCity* city = store().GetUserCityByID(entry.id)) city->ClearWildList();
}

void UI_Item::onReloadMap() {
    forgetLands();
    UI_Commonbg::getInstance()->closemenu(false);
    UI_Commonbg::getInstance()->closeAll3rdMenu();
    UI_Loading::getInstance()->showmenu(false);
    UI_Loading::getInstance()->SetPercent(60);
    reloadsMap = true;
    play(eng::act::after(0.5f, reLoadMapBegin));
}

void UI_Item::reLoadMapBegin() {
    hub().DosetLogoutTime(eng::clk::sec()); // he hasn't been away
    hub().DoRefreshPlayerInfo(then::ReloadMap);
}

void UI_Item::reLoadMapCallback() {
    reloadsMap = false;
    if (CMap* map = hub().map) {
        // Region 0 stands for the newbie map and any other for europe, which also needs its area
        // file loaded before the scene.
        const bool europe = self().capitalRegion != 0;
        if (europe) map->LoadAreaInfo("europe_area.json");
        map->Reload(europe ? "europe.scn" : "newbie.scn");
        SearchRoad::getInstance()->initLocalMap();
    }
    // Stands outside the test for a map, so that the loading screen is closed even when there is
    // none to reload.
    UI_Loading::getInstance()->SetPercent(100);
    play(eng::act::after(0.1f, reLoadMapSuccess));
}

void UI_Item::reLoadMapSuccess() {
    UI_Loading::getInstance()->closemenu();
    function::open(function::TradeAndPolicies);
    lesson::pointAt(HUD::getInstance()->control(HUD::Regions), step::RegionsButton);
    HUD::getInstance()->showmap();
    refreshCity(section::WildLands, then::CityAndTroops); // those that come with the new place
}
