// What officers, policies, famous cities and group technologies add to a rate.
#include "game/data/RuleInputs.h"
#include "game/data/formulas/effects.h"
#include "game/data/formulas/policies.h"
#include "game/data/formulas/works.h"

#include <algorithm>

using namespace inputs;

// Takes the ability as a member pointer, so the getters below differ by one field; without a
// current city each addition is 0.
static float bestHere(int32_t formulas::Household::*ability) {
    auto city = currentCity();
    return city ? float(householdOf(*city).*ability) : 0;
}

float UI_DataSimulate::getCityOfficerBuildAddition() const { return bestHere(&formulas::Household::rear); }
// Resources gain a third of the building addition, with the fraction kept: 10 gives 3.33.
float UI_DataSimulate::getCityOfficerResourceAddition() const { return getCityOfficerBuildAddition() / 3; }
float UI_DataSimulate::getCityOfficerTrainAddition() const {
    return bestHere(&formulas::Household::military);
}
float UI_DataSimulate::getCityOfficerResearchAddition() const {
    return bestHere(&formulas::Household::wisdom);
}

int32_t UI_DataSimulate::calculatePolicyAdditionByType(Policy_Addition_Type type) const {
    using G = GameInfluence;
    // Indexed by type - PolicyCrop, so the entries must follow the enum from PolicyCrop to
    // PolicyHospital. PolicyMarchSpeed is 10, which gives index 8, mspeed. A new enum value in
    // between needs its entry at the same place.
    static constexpr Effect effects[] = {&G::cropir, &G::steelir,   &G::oilir, &G::metalir, &G::goldir,
                                         &G::pratea, &G::imcca,     &G::imoca, &G::mspeed,  &G::iala,
                                         &G::iaa,    &G::moffunita, &G::ibsa,  &G::irsa,    &G::itsa,
                                         &G::mires,  &G::ihwar};
    const std::vector<int32_t> policies = activePolicies();
    // The two counting types return a number of policies, not a percentage. They lie at either end
    // of the enum, outside the table, and so must be answered before the range check below.
    if (type == PolicyBuildCount) return int32_t(std::ranges::count_if(policies, formulas::letsBuildOneMore));
    if (type == PolicyTroopCount) return int32_t(std::ranges::count_if(policies, formulas::sendsOneMore));
    if (type < PolicyCrop || type > PolicyHospital) return 0;
    return formulas::ofPolicies(tables(), policies, effects[type - PolicyCrop]);
}

int32_t UI_DataSimulate::calculateFamousCityAdditionByType(FamousCity_Addition_Type type) const {
    using G = GameInfluence;
    // Follows FamousCity_Addition_Type, where training comes before research, the reverse of the
    // policy table: FamousTrainSpeed is 7, index 6, itsa.
    static constexpr Effect effects[] = {&G::cropir, &G::steelir, &G::oilir, &G::metalir, &G::goldir,
                                         &G::pratea, &G::itsa,    &G::irsa,  &G::ihwar};
    // Keeps the index within the table; a value outside the enum adds nothing.
    if (type < FamousCrop || type > FamousHospital) return 0;
    return formulas::ofFamousCities(tables(), famousCities(), effects[type - FamousCrop]);
}

int32_t UI_DataSimulate::calculateGroupTechBuildAdditionByType(GroupTech_BuildAddition_Type type,
                                                               int32_t buildingId) const {
    auto city = currentCity();
    auto building = tables().GetGameBuildingByID(buildingId);
    // After this check just two types remain, so the choice below can treat whatever isn't cost as
    // time.
    if (!city || !building || type < GroupBuildCost || type > GroupBuildTime) return 0;
    return formulas::capitalsHelp(tables(), householdOf(*city), *building,
                                  type == GroupBuildCost ? help::BuildingPrice : help::BuildingTime);
}
