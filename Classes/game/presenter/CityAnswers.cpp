/*
 * Takes in the answers to orders about buildings, research, troops, taxes, mining, transports and
 * whole cities. Most handlers ask for the sections of data that the order touched and name the
 * screen to be refreshed with them. For timers and troops that screen follows from the source kept
 * in UI_Accelerator, so it must still be the one that gave the order. The two ways to a new city
 * share welcomeCity and refreshMap, and both rely on game.actionGrid still holding the cell of the
 * order. Garrison answers are written straight to the page that is open.
 */
#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/QV7GameDataSys.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/city/MenuCityinfo.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/army/UI_CityDefence.h"
#include "game/ui/city/army/UI_Garrison.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UI_BuildCity.h"
#include "game/ui/march/UI_ChangeCapital.h"
#include "game/ui/march/UI_March_Terrain.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/march/UI_Zhushou.h"
#include "game/ui/tutorial/steps.h"

// Orders in a city and the cities themselves. What an order changed comes with the refresh asked for here,
// also after a failure, so that the screen shows the server's state either way.

namespace answers {

using namespace section;

using enum UI_Accelerator::Source;

// Which screen gave the last order about a timer.
static int source() { return UI_Accelerator::getInstance()->source; }

// What an order changed is asked for even while the player counts as logged out.
static void refreshOrdered(LoginPresenter& game, int sections, int screen) {
    game.RefreshDataDirectly(sections, currentCityId(), screen);
}

void building(LoginPresenter& game, const BaseResponse&, JsonView) {
    // Set directly and not through release(), so this step does not take the mask down.
    game.ready = true;
    refreshOrdered(game, CityState | Buildings | CityTimers, then::BuildingOrdered);
}

void buildingTornDown(LoginPresenter& game, const BaseResponse&, JsonView) {
    game.ready = true;
    refreshCity(game, CityState | Buildings | CityTimers, then::BuildingsChanged);
}

void technology(LoginPresenter& game, const BaseResponse&, JsonView) {
    game.ready = true;
    // Research runs on PlayerTimers, while buildings and armies run on CityTimers. refreshTimers
    // keeps the same split.
    refreshOrdered(game, CityState | Technologies | PlayerTimers, then::Technologies);
}

// Does nothing for a source other than the factory or the wall. The refresh function can be chosen
// because refreshCity and refreshOrdered have the same signature.
static void refreshArmy(LoginPresenter& game, int sections, decltype(refreshOrdered)* refresh = refreshCity) {
    if (source() == FromArmyFactory) refresh(game, sections, then::Factory);
    if (source() == FromWall) refresh(game, sections, then::Wall);
}

void army(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    game.ready = true;
    // The lesson goes on only for training from the factory that was not refused; orders at the
    // wall do not move it.
    if (source() == FromArmyFactory && !failed(answer)) lesson::show(step::TrainingBegun);
    refreshArmy(game, CityState | Armies | CityTimers, refreshOrdered);
}

void waitCancelled(LoginPresenter& game, const BaseResponse&, JsonView) {
    refreshArmy(game, CityState | Armies | CityTimers);
}

void timerFinished(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    // Here only a success asks for new data. release runs either way, so a failure cannot leave
    // the game waiting.
    if (succeeded(answer))
        refreshOrdered(game, CityState | Buildings | Armies | CityTimers, then::BuildingsChanged);
    release(game);
}

// The bits in "also" are added to whichever refresh fits the source. A cancelled timer passes
// CityState, so from the city it asks for Buildings, CityTimers and CityState; a timer sped up
// passes 0 and gets the first two.
static void refreshTimers(LoginPresenter& game, int also) {
    if (source() == FromCity) refreshCity(game, Buildings | CityTimers | also, then::BuildingWork);
    if (source() == FromTechnologyCentre)
        refreshCity(game, Technologies | PlayerTimers | also, then::ResearchWork);
    refreshArmy(game, Armies | CityTimers | also);
}

void timerCancelled(LoginPresenter& game, const BaseResponse&, JsonView) { refreshTimers(game, CityState); }

void timerSpedUp(LoginPresenter& game, const BaseResponse&, JsonView) {
    refreshTimers(game, 0);
    UI_SpeedUp::getInstance()->CloseMenu();
}

void cityTax(LoginPresenter& game, const BaseResponse&, JsonView) {
    game.ready = true;
    hideMask();
    // The number of the screen depends on whether the government page is loaded at this moment,
    // not on where the order began.
    refreshCity(game, CityState,
                UI_Government::getInstance()->isLoaded() ? then::TaxChanged : then::CityAndTroops);
}

void busyEnded(LoginPresenter& game, const BaseResponse&, JsonView) { release(game); }

void miningStarted(LoginPresenter&, const BaseResponse& answer, JsonView) {
    // Called before the status is tested, so the mining screen hears of a refusal as well.
    UI_Mining::getInstance()->onstartminingcallback();
    if (!failed(answer)) UI_March_Terrain::getInstance()->onMineOpened();
}

void miningGained(LoginPresenter& game, const BaseResponse&, JsonView) {
    UI_Mining::getInstance()->onstartminingcallback();
    refreshCity(game, CityState, then::CityAndTroops);
}

void transport(LoginPresenter&, const BaseResponse& answer, JsonView) {
    MenuCityinfo* menu = hub().hud ? hub().hud->cityInfo : nullptr;
    // Without a HUD or its city menu there is nobody to tell, and the answer is dropped.
    if (!menu) return;
    if (failed(answer)) return menu->transport.OnRefusal();
    menu->transport.OnSuccess();
    menu->transport.DoSelectCity();
}

void cityFounded(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    // Comes before the status test, so the mask also goes when the founding is refused.
    hideMask();
    if (!succeeded(answer)) return UI_BuildCity::getInstance()->onRefused(msg::NotFounded);
    game.ready = true;
    welcomeCity(game);
    refreshMap(game, game.actionGrid, 2);
    // A cell number counts along the rows, so the remainder is x and the quotient is y. With a
    // width of 100, cell 305 would be x 5, y 3.
    if (hub().map)
        hub().map->RemoveGridIcon(game.actionGrid % MapWidth, game.actionGrid / MapWidth, CampIcon);
    auto& lands = self().wildGridList;
    const auto land = std::ranges::find(lands, game.actionGrid);
    // The cell may not be among the wild lands, and erasing end() is undefined, hence the test.
    if (land != lands.end()) lands.erase(land);
    UI_BuildCity::getInstance()->closemenu();
}

// Like cityFounded, but it leaves the camp icon and the list of wild lands alone.
void baseBecameCity(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    hideMask();
    if (!succeeded(answer)) return UI_BuildCity::getInstance()->onRefused(msg::Failed);
    game.ready = true;
    welcomeCity(game);
    refreshMap(game, game.actionGrid, 2);
}

void capitalChanged(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (failed(answer)) return say(msg::CapitalNotMoved);
    say(msg::CapitalMoved);
    refreshCity(game, PlayerTimers, then::Nothing);
    UI_ChangeCapital* screen = UI_ChangeCapital::getInstance();
    // The new capital is taken from the screen's choice, not from the answer, so this must come
    // before closemenu.
    self().capitalCityId = screen->chosenCity;
    // If the store does not hold the city, the capital's id is still changed but neither map gets
    // its mark.
    if (const UserCity* capital = store().GetUserCityByID(screen->chosenCity)) {
        if (hub().miniMap) hub().miniMap->SetCapital(capital->x, capital->y);
        if (hub().map) hub().map->SetCapital(capital->x, capital->y, capital->name);
    }
    screen->closemenu();
}

static int peopleOf(JsonView units) {
    int64_t people = 0;
    for (JsonView row : objects(units)) {
        const int32_t id = row["aid"].integer();
        // Ids from 1 to 9999 name a series and are turned into the id of a unit: 12 becomes 1201.
        // Larger ids, such as 120103, are looked up as they are.
        const bool isSeries = id > 0 && id <= 9999;
        const GameArmy* unit = QV7GameDataSys::GetInstance()->GetGameArmyByID(isSeries ? id * 100 + 1 : id);
        // An id that the tables do not know adds nobody. The product is made in 64 bits, since
        // large troops could exceed an int.
        if (unit) people += int64_t(headcount(row["anum"])) * unit->bcpopu;
    }
    // Capped, not wrapped: a sum of 3000000000 gives 2147483647.
    return int(std::min<int64_t>(people, INT32_MAX));
}

// For the wall's page or for the screen that stations troops, whichever is open.
void garrison(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (failed(answer) || !body.has("cclv")) return hideMask();
    // The garrison page comes first if both are loaded. It gets the troops themselves, stored in
    // the current city, while the other screen gets only a level and a head count.
    if (UI_Garrison::getInstance()->isLoaded()) {
        UserCity* city = store().GetCurrentCity();
        if (!city) return;
        city->defenceLevel = modest(body["cclv"]);
        city->garrisonMap = pairs(body["adl"], "aid", "anum");
        UI_Garrison::getInstance()->onrefresharmydata();
    } else if (UI_Zhushou* screen = UI_Zhushou::getInstance(); screen->isLoaded()) {
        screen->garrisonLevel = modest(body["cclv"]);
        screen->garrisonPopulation = peopleOf(body["adl"]);
        screen->onrefresharmydata();
    }
}

void defenceList(LoginPresenter&, const BaseResponse&, JsonView body) {
    // Here adl is a list of plain numbers, whereas in garrison its rows hold aid and anum.
    UI_CityDefence::getInstance()->OnGetCityDefence(numbers<std::vector<int>>(body["adl"]));
}

} // namespace answers
