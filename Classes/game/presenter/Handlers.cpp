/*
 * Holds the small steps that the answer handlers share: freeing the game for the next request,
 * taking the mask down, and asking for fresh data. They act on the presenter, the hub and the
 * screens and pass over a HUD, map or city screen that does not exist.
 */
#include "game/presenter/Handlers.h"

#include "engine/core/clock.h"
#include "game/data/DataCalls.h"
#include "game/data/kinds.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/net/Section.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Reward.h"

namespace answers {

// With the clock at 1000 and an offset of 30, the server's time is 970.
int64_t serverSeconds() { return eng::clk::sec() - dataCalls.timeOffset(); }

void hideMask() { UI_Mask::getInstance()->hidemask(1); }

void release(LoginPresenter& game) {
    // Sets ready and tests its old value in one step, so a second call leaves the mask alone.
    if (!std::exchange(game.ready, true)) hideMask();
}

void freeCity() {
    if (UI_City* city = UI_City::existing()) city->requestPending = false;
}

void refreshHud(int kinds) {
    if (HUD* hud = hub().hud) hud->onrefreshdata(kinds);
}

void refreshCity(LoginPresenter& game, int sections, int screen) {
    game.RefreshData(sections, currentCityId(), screen, 0);
}

void refreshPolicies(LoginPresenter& game) {
    refreshCity(game, section::PlayerTimers, then::Policies);
    // The second request names the player instead of a city.
    game.RefreshData(section::PlayerTimers, 0, then::Policies, self().getPlayerID());
}

void welcomeCity(LoginPresenter& game) {
    game.RefreshPlayerInfo(then::Nothing);
    game.logoutTime = eng::clk::sec();                 // the answer is no return from an absence
    if (hub().map) hub().map->ProcRefreshMapEvent({}); // its lands have other borders
    if (self().checkHelpInfo(function::SeveralCities)) return;
    // Noted before it is shown, so the explanation comes once.
    self().addHelpInfo(function::SeveralCities);
    UI_Reward::getInstance()->ShowFunctionByHelpId(function::SeveralCities);
}

void refreshMap(LoginPresenter& game, int cell, int range) {
    if (const UserCity* city = store().GetCurrentCity())
        game.RefreshMapInfo(city->region, cell, range, true, 0);
}

void refreshIntelligence() {
    if (auto* intelligence = IntelligenceSystem::GetInstance()) intelligence->RefreshList();
}

} // namespace answers
