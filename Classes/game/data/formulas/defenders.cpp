/*
 * Works out a wall's free weapons and the room left on it, from table records that may be missing.
 */
#include "game/data/formulas/defenders.h"

#include "game/data/formulas/effects.h"

#include <algorithm>

namespace formulas {

int32_t freeWeapons(const QV7GameDataSys& tables, int32_t wall, const GameArmy& weapon, bool canBuild) {
    const GameFreeDefence* gift = tables.GetGameFreeDefenceByID(wall);
    if (!gift) return 0;
    // The last two digits of the id are cut off, so 31201 looks under 312.
    const auto found = gift->freeid.find(weapon.aid / 100);
    if (found == gift->freeid.end()) return 0;
    // The ratio is a percentage: 10 weapons at 150 make 15.
    return canBuild ? found->second * gift->ratio / 100 : found->second;
}

int32_t wallSpaceLeft(const QV7GameDataSys& tables, const Household& city,
                      const std::vector<std::pair<int64_t, int64_t>>& units) {
    int64_t space = ofBuildings(tables, city.buildings, &GameInfluence::mwdspace) *
                    (100 + ofBuildings(tables, city.techs, &GameInfluence::wda)) / 100;
    for (const auto& [id, count] : units)
        if (const GameArmy* unit = tables.GetGameArmyByID(int32_t(id))) space -= unit->ahdef * count;
    // Units can take more than the wall holds, and callers then get 0, not a negative number.
    return int32_t(std::max<int64_t>(space, 0));
}

} // namespace formulas
