/*
 * Decides what to do with the answer that holds the player's whole state. The checks go in order,
 * and each return leaves the rest undone: a refused log-in, the introduction, the first load, a
 * pending reload of the map, a game not yet loaded. Past them the main scene refreshes its data,
 * and a lost city or a map to reload is dealt with.
 */
#include "MainScene.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/kit/say.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_NewUser.h"

#include <algorithm>

// The player's whole state, which the main scene applies: when it comes first the game loads with it.

namespace answers {

static void goToCapital() {
    const UserCity* capital = capitalCity();
    if (capital && hub().map) hub().map->MovotoTarget(capital->x, capital->y);
}

void playerInfo(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer) && game.firstRefresh)
        return say(msg::LoginRefused, Information); // restarts the game, which can't load
    self().takeHelpInfo(numbers<std::set<int32_t>>(body["hinfo"]));
    UI_NewUser* introduction = UI_NewUser::getInstance();
    if (!self().checkHelpInfo(function::WayIn) && introduction->isIdle) {
        // A faction of 0 becomes 1, and 3 becomes 2.
        introduction->side = std::clamp(self().getPlayerFaction(), 1, 2); // another has no armies
        introduction->nick = self().getPlayerNick();
        return introduction->playact3();
    }

    UI_Login* login = UI_Login::getInstance();
    UI_Item* items = UI_Item::getInstance();
    if (game.firstRefresh) {
        // Cleared before loading, so that later answers refresh the game instead of loading it
        // again.
        game.firstRefresh = false;
        if (g_pMainScene) g_pMainScene->LoadGameResources(answer.GetCommandBody());
        return;
    }
    if (login->mapReloadPending) {
        login->mapReloadPending = false;
        // Lets the following answers past the gameLoaded check below.
        login->gameLoaded = true;
        return items->onReloadMap();
    }
    if (!login->gameLoaded) return;
    if (body.has("uccid")) self().capitalCityId = body["uccid"].big(); // another, once the capital has fallen
    if (g_pMainScene) g_pMainScene->ProcessRefreshPlayerinfo(answer.GetCommandBody());
    if (body["uiindex"].integer() == then::CityLost) OnUICallbackbyIndex(game, then::CityLost);
    if (items->reloadsMap) {
        items->reLoadMapCallback();
        goToCapital();
    }
}

} // namespace answers
