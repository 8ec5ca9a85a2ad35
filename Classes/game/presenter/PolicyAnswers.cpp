/*
 * Handles the answers to using, ending and buying a policy. A failure only lifts the mask, though
 * a failed purchase also forgets that the policy was to be used at once. Neutrality puts shields
 * on the map at the player's cities, and they are taken off when it ends.
 */
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/kit/say.h"

namespace answers {

// The CMap operation is a parameter, so setting and removing the shields share one walk over the
// cities.
template<class Change> static void markOwnCities(Change change) {
    if (!hub().map) return;
    for (const _citydata& city : self().cityList) (hub().map->*change)(city.x, city.y, ShieldIcon);
}

void policyUsed(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (!succeeded(answer)) return hideMask();
    say(msg::PolicyInForce);
    refreshPolicies(game);
    if (UI_Policy::getInstance()->chosenPolicy == policy::Neutrality) markOwnCities(&CMap::AddGridIcon);
}

void policyCancelled(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (!succeeded(answer)) return hideMask();
    say(msg::PolicyEnded);
    refreshPolicies(game);
    if (UI_Policy::getInstance()->currentPolicy == policy::Neutrality) markOwnCities(&CMap::RemoveGridIcon);
}

void policyBought(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    UI_Policy* screen = UI_Policy::getInstance();
    if (failed(answer)) {
        screen->usesAfterBuy = false;
        return hideMask();
    }
    // Using goes on from here, so no completed purchase is announced.
    if (screen->usesAfterBuy) return screen->DoUseAfterBuy();
    say(msg::PurchaseComplete);
    refreshCity(game, section::CityState, then::Mall);
}

} // namespace answers
