#include "game/data/RuleInputs.h"

namespace inputs {

std::vector<const UserCity*> ownCities() {
    std::vector<const UserCity*> cities;
    for (auto& entry : self().cityList)
        if (auto city = store().GetUserCityByID(entry.id)) cities.push_back(city);
    return cities;
}

const GameInfluence* effectsOf(int32_t buildingId) {
    auto building = tables().GetGameBuildingByID(buildingId);
    return building ? tables().GetGameInfluenceByID(building->iid) : nullptr;
}

int64_t sumOfBuildings(const UserCity& city, Effect effect) {
    int64_t sum = 0;
    for (auto& building : city.buildingList)
        if (auto effects = effectsOf(building.id)) sum += effects->*effect;
    return sum;
}

int32_t sumOfTechs(const UserCity& city, Effect effect) {
    int32_t sum = 0;
    for (int32_t tech : city.usableTechList)
        if (auto effects = effectsOf(tech)) sum += effects->*effect;
    return sum;
}

const OfficerSkill* mayorSkill(const UserCity& city) {
    auto mayor = city.mayorId ? store().GetUserOfficerByID(city.mayorId) : nullptr;
    return mayor ? tables().GetOfficerSkillByID(mayor->skill) : nullptr;
}

int32_t mayorSkillEffect(const UserCity& city, Effect effect) {
    auto skill = mayorSkill(city);
    auto effects = skill ? tables().GetGameInfluenceByID(skill->iid) : nullptr;
    return effects ? effects->*effect : 0;
}

bool policyActive(int64_t id) {
    return playerTimer([&](auto& timer) { return timer.para1 == PolicyActive && timer.para3 == id; });
}

const GameDesignation* designation() {
    return tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation()));
}

const GameGroupTech* groupTech(int32_t series) {
    int32_t id = self().heldClub ? self().heldClub->getFinishGroupTech(series) : 0;
    return id ? tables().GetGameGroupTechByID(id) : nullptr;
}

int32_t groupTechEffect(int32_t series, Effect effect) {
    auto tech = groupTech(series);
    auto effects = tech ? tables().GetGameInfluenceByID(tech->iid) : nullptr;
    return effects ? effects->*effect : 0;
}

const Resource& resource(int32_t type) {
    using G = GameInfluence;
    static constexpr Resource resources[] = {
        {&UserCity::crop, &G::cropi, &G::cropir, &G::mcrop, PolicyCrop, FamousCrop},
        {&UserCity::steel, &G::steeli, &G::steelir, &G::msteel, PolicySteel, FamousSteel},
        {&UserCity::oil, &G::oili, &G::oilir, &G::moil, PolicyOil, FamousOil},
        {&UserCity::metal, &G::metali, &G::metalir, &G::mmetal, PolicyMetal, FamousMetal},
        {&UserCity::gold, &G::goldi, &G::goldir, &G::mgout, PolicyGold, FamousGold},
    };
    return resources[type - ResCrop];
}

} // namespace inputs
