#pragma once

#include "game/data/vocabulary.h"

#include <algorithm>

// What rules are made of. Records that a table lacks count as nothing.
namespace inputs {

using Effect = int32_t GameInfluence::*;

// Those of the player's cities that the store has, in the player's order.
std::vector<const UserCity*> ownCities();
std::vector<int32_t> buildingsOf(const UserCity& city); // their ids

// Effects of a building or technology, or null.
const GameInfluence* effectsOf(int32_t buildingId);
int64_t sumOfBuildings(const UserCity& city, Effect effect);
int32_t sumOfTechs(const UserCity& city, Effect effect);

const OfficerSkill* mayorSkill(const UserCity& city);
// The mayor's skill adds to every kind of production.
int32_t mayorSkillEffect(const UserCity& city, Effect effect);
// An ability of the best of the four officers posted in the city.
int32_t bestOfficer(const UserCity& city, int32_t UserOfficer::*ability, int32_t UserOfficer::*added);

// The first timer of the player that fits decides.
template<class Fits> const _timer* playerTimer(Fits fits) {
    auto& timers = self().timerList;
    auto found = std::find_if(timers.begin(), timers.end(), fits);
    return found == timers.end() ? nullptr : &*found;
}
bool policyActive(int64_t id);

const GameDesignation* designation();

// Series of group technologies.
enum {
    GroupTechBuildCost = 2,
    GroupTechBuildTime = 3,
    GroupTechShopPrice = 6,
    GroupTechTraining = 7,
    GroupTechGrowth = 9
};
// What the group has finished in a series, or null.
const GameGroupTech* groupTech(int32_t series);
int32_t groupTechEffect(int32_t series, Effect effect);

} // namespace inputs
