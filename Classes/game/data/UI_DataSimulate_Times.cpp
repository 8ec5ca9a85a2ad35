// Times, costs and population.
#include "game/data/RuleInputs.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/shops.h"
#include "game/data/kinds.h"

#include <algorithm>
#include <initializer_list>

using namespace inputs;

// Seconds after the additions that building, research and training share, and the further ones of each.
static float timeAfterAdditions(const UserCity& city, int32_t seconds, int32_t id, Effect speed,
                                float officers, std::initializer_list<int32_t> further) {
    float rate = float(100 + sumOfTechs(city, speed)) + officers;
    auto skill = mayorSkill(city);
    if (skill && skill->atype == skill::ForCity) {
        auto& targets = skill->targets;
        bool meant = targets.empty() || std::find(targets.begin(), targets.end(), id) != targets.end();
        if (meant) rate += float(mayorSkillEffect(city, speed));
    }
    for (int32_t addition : further) rate += float(addition);
    return float(seconds) / (rate / 100);
}

float UI_DataSimulate::countbuildtime(int32_t id) const {
    auto city = currentCity();
    auto building = tables().GetGameBuildingByID(id);
    if (!city || !building) return 0;
    return timeAfterAdditions(*city, building->bftime, id, &GameInfluence::ibsa,
                              getCityOfficerBuildAddition(),
                              {calculateGroupTechBuildAdditionByType(GroupBuildTime, id),
                               calculatePolicyAdditionByType(PolicyBuildSpeed)});
}

float UI_DataSimulate::countreserchtime(int32_t id) const {
    auto city = currentCity();
    auto technology = tables().GetGameBuildingByID(id);
    if (!city || !technology) return 0;
    return timeAfterAdditions(*city, technology->bftime, id, &GameInfluence::irsa,
                              getCityOfficerResearchAddition(),
                              {calculatePolicyAdditionByType(PolicyResearchSpeed),
                               calculateFamousCityAdditionByType(FamousResearchSpeed)});
}

float UI_DataSimulate::counttraintime(int32_t id) const {
    auto city = currentCity();
    auto army = tables().GetGameArmyByID(id);
    if (!city || !army) return 0;
    return timeAfterAdditions(*city, army->ttime, id, &GameInfluence::itsa, getCityOfficerTrainAddition(),
                              {groupTechEffect(GroupTechTraining, &GameInfluence::itsa),
                               calculatePolicyAdditionByType(PolicyTrainSpeed),
                               calculateFamousCityAdditionByType(FamousTrainSpeed)});
}

int32_t UI_DataSimulate::getBuildResourceCost(const GameBuilding* building, Resource_Type type) const {
    using B = GameBuilding;
    static constexpr int32_t B::*costs[] = {&B::bccrop,  &B::bcsteel, &B::bcoil,
                                            &B::bcmetal, &B::bcgold,  &B::bcnec};
    if (!building || type < ResCrop || type > ResNecessary) return 0;
    float saved = float(calculateGroupTechBuildAdditionByType(GroupBuildCost, building->bid));
    return int32_t(float(building->*costs[type - ResCrop]) / ((saved + 100) / 100));
}

int32_t UI_DataSimulate::countgroupshopsellprice(int32_t itemId) const {
    auto item = tables().GetGameItemByID(itemId);
    auto tech = groupTech(GroupTechShopPrice);
    return item ? formulas::groupShopPrice(item->sellpr, tech ? tech->spinf : 0) : 0;
}

int32_t UI_DataSimulate::countcitycurrentpopulation() const {
    auto city = currentCity();
    return city ? city->freePopulation + int32_t(economyOf(*city).employed) : 0;
}

int32_t UI_DataSimulate::calculatepopulationadditionbywild() const {
    return int32_t(self().cityList.size() + self().wildGridList.size());
}

int32_t UI_DataSimulate::landLimit() const {
    std::vector<std::vector<int32_t>> cities;
    for (auto city : ownCities()) cities.push_back(buildingsOf(*city));
    return formulas::landLimit(tables(), int32_t(self().getPlayerDesignation()), cities);
}

int32_t UI_DataSimulate::calculatePopulationAddtion() const {
    auto city = currentCity();
    return city ? int32_t(economyOf(*city).growth) : 0;
}

int32_t UI_DataSimulate::calculatefreepopulation() {
    auto city = currentCity();
    if (!city) return 0;
    countOn(*city);
    return city->freePopulation;
}
