#pragma once

#include "game/data/QV7GameDataSys.h"

#include <cstdint>
#include <vector>

// What the things of the tables add. Records that a table lacks count as nothing.
namespace formulas {

using Effect = int32_t GameInfluence::*;
using Ids = std::vector<int32_t>;

int32_t effectOf(const QV7GameDataSys& tables, const auto* record, Effect effect) {
    const GameInfluence* effects = record ? tables.GetGameInfluenceByID(record->iid) : nullptr;
    return effects ? effects->*effect : 0;
}

// Technologies stand in the table of buildings.
int64_t ofBuildings(const QV7GameDataSys& tables, const Ids& ids, Effect effect);
int32_t ofPolicies(const QV7GameDataSys& tables, const Ids& ids, Effect effect);
int32_t ofFamousCities(const QV7GameDataSys& tables, const Ids& ids, Effect effect);
// Of an officer's skill, when it is of this kind (skill::Type) and meant for that unit or building.
int32_t ofSkill(const QV7GameDataSys& tables, int32_t id, int32_t kind, int32_t target, Effect effect);

// The highest level of a kind (help::Series) among these technologies of a group, or null.
const GameGroupTech* bestGroupTech(const QV7GameDataSys& tables, const auto& ids, int32_t series) {
    const GameGroupTech* best = nullptr;
    for (const int32_t id : ids)
        if (const GameGroupTech* tech = tables.GetGameGroupTechByID(id))
            if (tech->series == series && (!best || tech->lv > best->lv)) best = tech;
    return best;
}

} // namespace formulas
