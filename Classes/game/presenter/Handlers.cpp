#include "game/presenter/Handlers.h"
#include "game/net/Section.h"

#include "engine/core/clock.h"
#include "game/data/DataCalls.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/tutorial/UI_NewGuide.h"

namespace answers {

int64_t serverSeconds() { return eng::clk::sec() - dataCalls.timeOffset(); }

void hideMask() { UI_Mask::getInstance()->hidemask(1); }

void release(LoginPresenter& game) {
    if (game.ready) return;
    game.ready = true;
    hideMask();
}

void freeCity() {
    if (UI_City* city = UI_City::existing()) city->requestPending = false;
}

void refreshHud(int kinds) {
    if (HUD* hud = hub().hud) hud->onrefreshdata(kinds);
}

void guide(const char* step) {
    UI_NewGuide* guide = UI_NewGuide::getInstance();
    if (!guide->getMGuideFlag(step)) guide->showNewGuide(step);
}

void refreshCity(LoginPresenter& game, int sections, int screen) {
    game.RefreshData(sections, currentCity(), screen, 0);
}

void refreshPolicies(LoginPresenter& game) {
    refreshCity(game, section::PlayerTimers, 83);
    game.RefreshData(section::PlayerTimers, 0, 83, self().getPlayerID());
}

void refreshMap(LoginPresenter& game, int cell, int range) {
    if (const UserCity* city = store().GetCurrentCity())
        game.RefreshMapInfo(city->region, cell, range, true, 0);
}

void refreshIntelligence() {
    if (auto* intelligence = IntelligenceSystem::GetInstance()) intelligence->RefreshList();
}

} // namespace answers
