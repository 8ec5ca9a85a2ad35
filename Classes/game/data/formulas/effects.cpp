/*
 * Adds up one chosen effect over lists of table ids, with the effect passed as a member pointer so
 * that one loop serves each field. The three sums differ only in the table they search, and an id
 * listed twice counts twice.
 */
#include "game/data/formulas/effects.h"

#include <algorithm>

namespace formulas {

int64_t ofBuildings(const QV7GameDataSys& tables, const Ids& ids, Effect effect) {
    int64_t sum = 0;
    for (const int32_t id : ids) sum += effectOf(tables, tables.GetGameBuildingByID(id), effect);
    return sum;
}

int32_t ofPolicies(const QV7GameDataSys& tables, const Ids& ids, Effect effect) {
    int32_t sum = 0;
    for (const int32_t id : ids) sum += effectOf(tables, tables.GetGamePolicyByID(id), effect);
    return sum;
}

int32_t ofFamousCities(const QV7GameDataSys& tables, const Ids& ids, Effect effect) {
    int32_t sum = 0;
    for (const int32_t id : ids) sum += effectOf(tables, tables.GetGameNpcCityByID(id), effect);
    return sum;
}

int32_t ofSkill(const QV7GameDataSys& tables, int32_t id, int32_t kind, int32_t target, Effect effect) {
    const OfficerSkill* skill = tables.GetOfficerSkillByID(id);
    if (!skill || skill->atype != kind) return 0;
    // A skill without targets applies to whatever is asked about.
    const bool applies = skill->targets.empty() || std::ranges::count(skill->targets, target);
    return applies ? effectOf(tables, skill, effect) : 0;
}

} // namespace formulas
