#pragma once

#include "game/data/formulas/effects.h"
#include "game/data/formulas/household.h"
#include "game/data/kinds.h"
#include "game/data/vocabulary.h"

#include <algorithm>

// What rules are made of. Records that a table lacks count as nothing.
namespace inputs {

using formulas::Effect;

// Those of the player's cities that the store has, in the player's order.
std::vector<const UserCity*> ownCities();
std::vector<int32_t> buildingsOf(const UserCity& city); // their ids

// Effects of a building or technology, or null.
const GameInfluence* effectsOf(int32_t buildingId);
formulas::Household householdOf(const UserCity& city);
std::vector<int32_t> activePolicies();
std::vector<int32_t> famousCities(); // that the player's group holds

// The first timer of the player that fits decides.
template<class Fits> const _timer* playerTimer(Fits fits) {
    auto& timers = self().timerList;
    auto found = std::find_if(timers.begin(), timers.end(), fits);
    return found == timers.end() ? nullptr : &*found;
}
bool policyActive(int64_t id);

const GameDesignation* designation();

// What the group has finished in a series (help::Series), or null.
const GameGroupTech* groupTech(int32_t series);

} // namespace inputs
