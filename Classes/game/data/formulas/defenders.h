#pragma once

#include "game/data/formulas/household.h"

#include <cstdint>
#include <utility>
#include <vector>

class QV7GameDataSys;
struct GameArmy;

namespace formulas {

// How many of these weapons a wall has for nothing; more when the city could also build them.
int32_t freeWeapons(const QV7GameDataSys& tables, int32_t wall, const GameArmy& weapon, bool canBuild);

// Room on the wall beside these units, standing or ordered: their ids and counts.
int32_t wallSpaceLeft(const QV7GameDataSys& tables, const Household& city,
                      const std::vector<std::pair<int64_t, int64_t>>& units);

// The order in which a city's units meet a raid unless the player says otherwise: the strongest first, the
// scouts and the guns last.
inline std::vector<int32_t> usualDefenders(int32_t faction) {
    std::vector<int32_t> units;
    for (const int32_t kind : {312, 311, 310, 309, 308, 306, 305, 304, 302, 301, 307, 303})
        units.push_back(kind * 100 + faction);
    return units;
}

} // namespace formulas
