/*
 * Works out from a Household and the tables what a city still lacks, how fast it works, what a
 * building costs there and how many places are taken. The three pace functions share one sum and
 * then add help of their own, from the capital, the group or famous cities. Nothing here changes
 * the city or keeps state between calls.
 */
#include "game/data/formulas/works.h"

#include "game/data/formulas/effects.h"
#include "game/data/formulas/policies.h"
#include "game/data/kinds.h"

#include <algorithm>

namespace formulas {
namespace {

using Tables = QV7GameDataSys;

// What adds to all three.
int32_t pace(const Tables& tables, const Household& city, int32_t officers, int32_t target, Effect faster) {
    // The sum is a percentage that starts from 100: 30 from techs, 15 from officers and 5 from
    // policies give 150, and a table time of 600 becomes 400.
    return 100 + int32_t(ofBuildings(tables, city.techs, faster)) + officers +
           ofSkill(tables, city.mayorSkill, skill::ForCity, target, faster) +
           ofPolicies(tables, city.policies, faster);
}

} // namespace

std::optional<int32_t> unmetNeed(const Household& city, const Ids& needs) {
    // A building need is met by the same or a higher id of its series, a technology only by its
    // very id.
    const auto lacks = [&](int32_t id) {
        return isBuilding(id) ? city.best(id / 100) < id : !std::ranges::count(city.techs, id);
    };
    const auto unmet = std::ranges::find_if(needs, lacks);
    return unmet == needs.end() ? std::nullopt : std::optional(*unmet);
}

int32_t buildingPace(const Tables& tables, const Household& city, const GameBuilding& building) {
    return pace(tables, city, city.rear, building.bid, &GameInfluence::ibsa) +
           capitalsHelp(tables, city, building, help::BuildingTime);
}

int32_t researchPace(const Tables& tables, const Household& city, const GameBuilding& technology) {
    const Effect faster = &GameInfluence::irsa;
    return pace(tables, city, city.wisdom, technology.bid, faster) +
           ofFamousCities(tables, city.famousCities, faster);
}

int32_t trainingPace(const Tables& tables, const Household& city, const GameArmy& unit) {
    const Effect faster = &GameInfluence::itsa;
    return pace(tables, city, city.military, unit.aid, faster) +
           effectOf(tables, bestGroupTech(tables, city.groupTechs, help::Training), faster) +
           ofFamousCities(tables, city.famousCities, faster);
}

int32_t capitalsHelp(const Tables& tables, const Household& city, const GameBuilding& building,
                     int32_t series) {
    // For 10305 the capital must have 10305 to 10399; 10304 or 10405 bring no help, and the answer
    // is 0.
    const auto isAsHigh = [&](int32_t id) { return id / 100 == building.bid / 100 && id >= building.bid; };
    const bool known = building.btype == 1 && std::ranges::any_of(city.capital, isAsHigh);
    const GameGroupTech* tech = known ? bestGroupTech(tables, city.groupTechs, series) : nullptr;
    return tech ? tech->spinf : 0;
}

int32_t buildingPrice(const Tables& tables, const Household& city, const GameBuilding& building,
                      int32_t cost) {
    // Help of 25 percent divides by 1.25, so 1000 becomes 800 and not 750; a fraction is cut off.
    const auto saved = float(capitalsHelp(tables, city, building, help::BuildingPrice));
    return int32_t(float(cost) / ((saved + 100) / 100));
}

int32_t countOf(const Household& city, int32_t series) {
    const auto isOne = [=](int32_t id) { return id / 100 == series; };
    // For Dwelling and ArmsFactory all standing buildings count, whatever their kind, less the two
    // fixed ones: 20 standing give 18, on the same scale as the 30 of mostOf.
    const auto standing =
        manyAllowed(series) ? std::ssize(city.buildings) - 2 : std::ranges::count_if(city.buildings, isOne);
    return int32_t(standing + std::ranges::count_if(city.begun, isOne));
}

bool isFull(const Household& city) {
    return std::ssize(city.buildings) + std::ssize(city.begun) >= MostBuildings;
}

int32_t worksAtOnce(const Ids& policies) {
    return 2 + int32_t(std::ranges::count_if(policies, letsBuildOneMore));
}

int32_t troopsAtOnce(const Tables& tables, const Household& city) {
    // Without a headquarters record the answer is 0, even when policies would add troops.
    const GameBuilding* headquarters = tables.GetGameBuildingByID(city.best(series::Headquarters));
    const auto more = int32_t(std::ranges::count_if(city.policies, sendsOneMore));
    return headquarters ? effectOf(tables, headquarters, &GameInfluence::mtroops) + more : 0;
}

} // namespace formulas
