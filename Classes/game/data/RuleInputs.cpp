#include "game/data/RuleInputs.h"

namespace inputs {

std::vector<const UserCity*> ownCities() {
    std::vector<const UserCity*> cities;
    for (auto& entry : self().cityList)
        if (auto city = store().GetUserCityByID(entry.id)) cities.push_back(city);
    return cities;
}

std::vector<int32_t> buildingsOf(const UserCity& city) {
    std::vector<int32_t> ids;
    for (auto& building : city.buildingList) ids.push_back(building.id);
    return ids;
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
    return mayor ? tables().GetOfficerSkillByID(mayor->getOfficerUsefulSkillID()) : nullptr;
}

int32_t mayorSkillEffect(const UserCity& city, Effect effect) {
    auto skill = mayorSkill(city);
    auto effects = skill ? tables().GetGameInfluenceByID(skill->iid) : nullptr;
    return effects ? effects->*effect : 0;
}

int32_t bestOfficer(const UserCity& city, int32_t UserOfficer::*ability, int32_t UserOfficer::*added) {
    auto mayor = store().GetUserOfficerByID(city.mayorId);
    int32_t best = mayor ? mayor->*ability + mayor->*added : 0;
    for (int64_t id : {city.mOfficerId, city.wOfficerId, city.rOfficerId})
        if (auto officer = store().GetUserOfficerByID(id))
            best = std::max(best, officer->*ability + officer->*added);
    return best;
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

} // namespace inputs
