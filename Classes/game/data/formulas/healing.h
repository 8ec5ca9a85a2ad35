#pragma once

#include "game/data/QV7GameDataSys.h"

#include <algorithm>

// Healing the wounded of a city: gold heals half of each kind, diamonds all of them.
namespace formulas {

enum Cure : int32_t { WithGold = 1, WithDiamonds };

constexpr int32_t healed(Cure cure, int32_t wounded) {
    return cure == WithDiamonds ? wounded : wounded - wounded / 2;
}

// In the currency of the cure. `wounded` maps units to their numbers.
int64_t healingPrice(Cure cure, const auto& wounded, const QV7GameDataSys& tables) {
    constexpr int64_t GoldOfADiamond = 500;
    int64_t gold = 0;
    for (const auto& [id, count] : wounded)
        if (const GameArmy* unit = tables.GetGameArmyByID(int32_t(id)))
            gold += int64_t(unit->ahcost) * healed(WithGold, count);
    if (cure == WithGold) return gold;
    return gold < 1 ? 0 : std::max<int64_t>(gold / GoldOfADiamond, 1);
}

} // namespace formulas
