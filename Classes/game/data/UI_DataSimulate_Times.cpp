// Times, costs and population.
#include "game/data/RuleInputs.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/shops.h"
#include "game/data/formulas/works.h"

using namespace inputs;

// The percentage is a speed: at 125, 3600 seconds become 2880. It must be above 0, as it divides.
static float timeAt(int32_t percent, int32_t seconds) { return float(seconds) / (float(percent) / 100); }

// The pace comes from the current city's household, so the same building can take a different time
// in another city. Without a city or a table entry the answer is 0.
float UI_DataSimulate::countbuildtime(int32_t id) const {
    auto city = currentCity();
    auto building = tables().GetGameBuildingByID(id);
    if (!city || !building) return 0;
    return timeAt(formulas::buildingPace(tables(), householdOf(*city), *building), building->bftime);
}

// Technologies are looked up in the building table and use its bftime too.
float UI_DataSimulate::countreserchtime(int32_t id) const {
    auto city = currentCity();
    auto technology = tables().GetGameBuildingByID(id);
    if (!city || !technology) return 0;
    return timeAt(formulas::researchPace(tables(), householdOf(*city), *technology), technology->bftime);
}

// No unit count enters here: the result is the army's ttime at the city's pace.
float UI_DataSimulate::counttraintime(int32_t id) const {
    auto city = currentCity();
    auto army = tables().GetGameArmyByID(id);
    if (!city || !army) return 0;
    return timeAt(formulas::trainingPace(tables(), householdOf(*city), *army), army->ttime);
}

int32_t UI_DataSimulate::getBuildResourceCost(const GameBuilding* building, Resource_Type type) const {
    using B = GameBuilding;
    // The order must follow Resource_Type from ResCrop to ResNecessary, because the type less
    // ResCrop is the index.
    static constexpr int32_t B::*costs[] = {&B::bccrop,  &B::bcsteel, &B::bcoil,
                                            &B::bcmetal, &B::bcgold,  &B::bcnec};
    // Keeps the index inside the table; other types cost 0.
    if (!building || type < ResCrop || type > ResNecessary) return 0;
    const int32_t cost = building->*costs[type - ResCrop];
    auto city = currentCity();
    // Without a current city the plain table cost is given.
    return city ? formulas::buildingPrice(tables(), householdOf(*city), *building, cost) : cost;
}

int32_t UI_DataSimulate::countgroupshopsellprice(int32_t itemId) const {
    auto item = tables().GetGameItemByID(itemId);
    auto tech = groupTech(help::ShopPrice);
    // A group without the technology is priced with 0 in place of its spinf.
    return item ? formulas::groupShopPrice(item->sellpr, tech ? tech->spinf : 0) : 0;
}

int32_t UI_DataSimulate::countcitycurrentpopulation() const {
    auto city = currentCity();
    // Employed people are not part of freePopulation, so they are added, cut to a whole number.
    return city ? city->freePopulation + int32_t(economyOf(*city).employed) : 0;
}

int32_t UI_DataSimulate::calculatepopulationadditionbywild() const {
    // One for each city and each wild land: 2 cities and 7 lands give 9.
    return int32_t(self().cityList.size() + self().wildGridList.size());
}

int32_t UI_DataSimulate::landLimit() const {
    std::vector<std::vector<int32_t>> cities;
    // One inner list for each city, so the formula can tell the cities apart.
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
    // Must come before the read below; countcitycurrentpopulation reads the same field without
    // this step.
    countOn(*city);
    return city->freePopulation;
}
