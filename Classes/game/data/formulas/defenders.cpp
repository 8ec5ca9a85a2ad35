#include "game/data/formulas/defenders.h"

#include "game/data/QV7GameDataSys.h"

namespace formulas {

int32_t freeWeapons(const QV7GameDataSys& tables, int32_t wall, const GameArmy& weapon, bool canBuild) {
    const GameFreeDefence* gift = tables.GetGameFreeDefenceByID(wall);
    if (!gift) return 0;
    const auto found = gift->freeid.find(weapon.aid / 100);
    if (found == gift->freeid.end()) return 0;
    return canBuild ? found->second * gift->ratio / 100 : found->second;
}

} // namespace formulas
