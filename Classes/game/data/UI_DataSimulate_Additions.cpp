// What officers, policies, famous cities and group technologies add to a rate.
#include "game/data/RuleInputs.h"
#include "game/data/formulas/policies.h"

#include <algorithm>

using namespace inputs;

static float bestHere(int32_t UserOfficer::*ability, int32_t UserOfficer::*added) {
    auto city = currentCity();
    return city ? float(bestOfficer(*city, ability, added)) : 0;
}

float UI_DataSimulate::getCityOfficerBuildAddition() const {
    return bestHere(&UserOfficer::rear, &UserOfficer::addedRear);
}
float UI_DataSimulate::getCityOfficerResourceAddition() const { return getCityOfficerBuildAddition() / 3; }
float UI_DataSimulate::getCityOfficerTrainAddition() const {
    return bestHere(&UserOfficer::military, &UserOfficer::addedMilitary);
}
float UI_DataSimulate::getCityOfficerResearchAddition() const {
    return bestHere(&UserOfficer::wisdom, &UserOfficer::addedWisdom);
}

int32_t UI_DataSimulate::calculatePolicyAdditionByType(Policy_Addition_Type type) const {
    using G = GameInfluence;
    static constexpr Effect effects[] = {&G::cropir, &G::steelir,   &G::oilir, &G::metalir, &G::goldir,
                                         &G::pratea, &G::imcca,     &G::imoca, &G::mspeed,  &G::iala,
                                         &G::iaa,    &G::moffunita, &G::ibsa,  &G::irsa,    &G::itsa,
                                         &G::mires,  &G::ihwar};
    auto additionOf = [&](int64_t id) {
        if (type == PolicyBuildCount) return int32_t(formulas::letsBuildOneMore(int32_t(id)));
        if (type == PolicyTroopCount) return int32_t(formulas::sendsOneMore(int32_t(id)));
        if (type < PolicyCrop || type > PolicyHospital) return 0;
        auto policy = tables().GetGamePolicyByID(int32_t(id));
        auto influence = policy ? tables().GetGameInfluenceByID(policy->iid) : nullptr;
        return influence ? influence->*effects[type - PolicyCrop] : 0;
    };
    int32_t sum = 0;
    for (auto& timer : self().timerList)
        if (timer.para1 == PolicyActive) sum += additionOf(timer.para3);
    return sum;
}

int32_t UI_DataSimulate::calculateFamousCityAdditionByType(FamousCity_Addition_Type type) const {
    using G = GameInfluence;
    static constexpr Effect effects[] = {&G::cropir, &G::steelir, &G::oilir, &G::metalir, &G::goldir,
                                         &G::pratea, &G::itsa,    &G::irsa,  &G::ihwar};
    if (type < FamousCrop || type > FamousHospital) return 0;
    if (self().getPlayerClubID() <= 0 || !self().heldClub) return 0;
    int32_t sum = 0;
    for (int32_t id : self().heldClub->famousCities) {
        auto city = tables().GetGameNpcCityByID(id);
        auto influence = city ? tables().GetGameInfluenceByID(city->iid) : nullptr;
        if (influence) sum += influence->*effects[type - FamousCrop];
    }
    return sum;
}

int32_t UI_DataSimulate::calculateGroupTechBuildAdditionByType(GroupTech_BuildAddition_Type type,
                                                               int32_t buildingId) const {
    auto city = currentCity();
    auto capital = capitalCity();
    auto building = tables().GetGameBuildingByID(buildingId);
    if (!city || !capital || city->id == capital->id || !building || building->btype != 1) return 0;
    // The other cities profit from what the capital has built already.
    bool known = std::any_of(capital->buildingList.begin(), capital->buildingList.end(), [&](auto& own) {
        return own.series() == buildingId / 100 && own.id >= buildingId;
    });
    auto tech = !known                   ? nullptr
                : type == GroupBuildCost ? groupTech(GroupTechBuildCost)
                : type == GroupBuildTime ? groupTech(GroupTechBuildTime)
                                         : nullptr;
    return tech ? tech->spinf : 0;
}
