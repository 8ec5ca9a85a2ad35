/*
 * Runs the wall's page: TrainingScreen's ordering of defences on the first tab, with the raid
 * defenders and the garrison as screens of their own on the other two. Each tab hides what the
 * others opened before it shows its own. Hiding the defenders' screen also saves its list, so
 * changing tabs or closing the wall must go through its HideMenu or CloseMenu.
 */
#include "game/ui/city/army/UI_Wall.h"

#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/army/UI_CityDefence.h"
#include "game/ui/city/army/UI_Garrison.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

// Room here is space on the wall, so `takes` names the unit's space and not its population; it has
// to match room().
UI_Wall::UI_Wall()
    : TrainingScreen("ui_wall.json", {.firstUnit = 315,
                                      .units = 3,
                                      .takes = &GameArmy::ahdef,
                                      .source = UI_Accelerator::FromWall,
                                      .speedUp = UI_SpeedUp::Defence,
                                      .screen = then::Wall}) {}

void UI_Wall::initcontrols() {
    constexpr int AboutTheWall = 34;
    // The base's setup goes first; the changes below are made to its controls.
    initcontrolls();
    page[5].onTap([] { UI_Info::getInstance()->showinfo(AboutTheWall); });
    tabs = Tabs({{ui[10000], ShowWall, page}, {ui[20000], ShowDefensiveSetting}, {ui[30000], ShowGarrison}});
    tabs.light(0);

    // What never marches is described in words instead, and there is only one wall.
    for (const int label : {9, 10, 11, 12}) info[200][label].hide();
    for (const int bar : {5, 6, 7, 8}) info[400][bar].hide();
    info["#about"].show();
    info[7].hide();
    info[13].hide();
    info["200/13/#people"].hide();
    info["200/13/#room"].show();
    info["100/1/#icon"].picture("ui_kit/ico_defensive-wall.png");
}

void UI_Wall::showmanagemenu(int64_t buildingId) {
    UI_Commonbg::getInstance()->showmenubg(FrameWall);
    show();
    // Set before the refresh, which draws what this building trains.
    managed = buildingId;
    onrefresharmydata_wall();
    lesson::show(step::Wall);
}

void UI_Wall::onrefresharmydata_wall() {
    // Data may arrive while the page is unloaded or no city is at hand; then there is nothing to
    // draw on or from.
    if (isLoaded() && currentCity()) refresh();
}

void UI_Wall::showBuilding() {
    const int64_t space = rules().CountCityMaxDefenceSpace();
    // Shows the space in use, not what is free: with 1000 in total and 300 left it reads 700 of
    // 1000.
    page[7].text(shareText(space - room(), space));
    const UserBuilding* wall = currentCity() ? currentCity()->findBuilding(series::Wall) : nullptr;
    if (wall) page[10].text(levelText(wall->level()));
}

void UI_Wall::closemenu() {
    UI_Garrison::getInstance()->closemenu();
    // Sends a changed list to the server before it unloads, so it mustn't be skipped when the wall
    // closes.
    UI_CityDefence::getInstance()->CloseMenu();
    unload();
}

int64_t UI_Wall::room() const { return rules().countcityremaindefencespace(); }

// The unit plays no part, as there is no second building to choose. An empty list tells
// traindefence that the order can't be taken.
std::vector<int64_t> UI_Wall::buildingsFor(const GameArmy&) const {
    return rules().CheckWaitList(managed) ? std::vector{managed} : std::vector<int64_t>();
}

void UI_Wall::showUnitTile(View tile, int unit) const {
    tile[5].text("+" + std::to_string(rules().CountCityFreeDefenceByID(unit)));
}

// -- The tabs

void UI_Wall::ShowWall() {
    UI_Garrison::getInstance()->hidemenu();
    UI_CityDefence::getInstance()->HideMenu();
}

void UI_Wall::ShowDefensiveSetting() {
    UI_Garrison::getInstance()->hidemenu();
    UI_CityDefence::getInstance()->ShowMenu();
}

void UI_Wall::ShowGarrison() {
    UI_CityDefence::getInstance()->HideMenu();
    UI_Garrison::getInstance()->showmanagemenu();
    // The page is already open with the garrison as last known; this asks the server for the
    // present one.
    order([city = currentCityId()] { return hub().DoRefreshGarrison(city); });
}
