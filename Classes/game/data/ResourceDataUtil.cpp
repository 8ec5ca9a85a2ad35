#include "game/data/ResourceDataUtil.h"

#include "game/data/RuleInputs.h"

using namespace inputs;

int64_t ResourceDataUtil::CalcCropConsumeRate(const UserCity* city) { return 0; }

int64_t ResourceDataUtil::CalcCityTotalSalary(const UserCity* city) {
    int64_t salary = 0;
    for (int64_t id : city->officerIdList)
        if (auto officer = store().GetUserOfficerByID(id)) salary += 20 * officer->level;
    return salary;
}

static int64_t hourlyProduction(const UserCity& city, int32_t type) {
    auto& rules = resource(type);
    auto additions = UI_DataSimulate::getInstance();
    // The officers' part is cut to whole percents here; the live recount keeps the fraction.
    int32_t rate =
        int32_t(float(100 + sumOfTechs(city, rules.rate)) + additions->getCityOfficerResourceAddition());
    rate += mayorSkillEffect(city, rules.rate) + additions->calculatePolicyAdditionByType(rules.policy) +
            additions->calculateFamousCityAdditionByType(rules.famous);
    return sumOfBuildings(city, rules.production) * rate / 100;
}

void ResourceDataUtil::CalcResourceProduceRate(const UserCity* city, int64_t& crop, int64_t& steel,
                                               int64_t& oil, int64_t& metal) {
    crop = hourlyProduction(*city, ResCrop);
    steel = hourlyProduction(*city, ResSteel);
    oil = hourlyProduction(*city, ResOil);
    metal = hourlyProduction(*city, ResMetal);
}

int64_t ResourceDataUtil::CalcCityMaxPopulation(const UserCity* city) {
    return 100 + sumOfBuildings(*city, &GameInfluence::mpeople);
}

void ResourceDataUtil::CalcCityMaxResource(const UserCity* city, int64_t& crop, int64_t& steel, int64_t& oil,
                                           int64_t& metal, int64_t& gold) {
    auto limit = [&](int32_t type) { return 10000 + sumOfBuildings(*city, resource(type).storage); };
    crop = limit(ResCrop);
    steel = limit(ResSteel);
    oil = limit(ResOil);
    metal = limit(ResMetal);
    gold = limit(ResGold);
}
