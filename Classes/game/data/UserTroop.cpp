/*
 * When an id repeats, assignment replaces the earlier count and doesn't add to it.
 */
#include "game/data/UserTroop.h"

std::map<int32_t, int32_t> UserTroop::getTroopArmyListMap() const {
    std::map<int32_t, int32_t> counts;
    for (auto& unit : armyList) counts[unit.armyId] = unit.count;
    return counts;
}
