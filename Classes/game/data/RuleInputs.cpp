/*
 * Gathers what the formulas work on from the store, the player's own record and the tables. The
 * centre is householdOf, which copies a city's state and what the player, group, capital and
 * officers add to it into one Household. That is a snapshot, so it has to be gathered again once
 * the store changes. Records that can't be found are passed over.
 */
#include "game/data/RuleInputs.h"

namespace inputs {

// The result can be shorter than cityList. Its pointers belong to the store and die when a city is
// replaced or deleted.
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

// Goes from the building to its effects by iid; an unknown building ends the search early.
const GameInfluence* effectsOf(int32_t buildingId) {
    auto building = tables().GetGameBuildingByID(buildingId);
    return building ? tables().GetGameInfluenceByID(building->iid) : nullptr;
}

std::vector<int32_t> activePolicies() {
    std::vector<int32_t> ids;
    for (auto& timer : self().timerList)
        if (timer.para1 == PolicyActive) ids.push_back(int32_t(timer.para3));
    return ids;
}

std::vector<int32_t> famousCities() {
    // Both are needed: a club id without heldClub, or heldClub with an id of 0, gives an empty
    // list.
    if (self().getPlayerClubID() <= 0 || !self().heldClub) return {};
    return {self().heldClub->famousCities.begin(), self().heldClub->famousCities.end()};
}

formulas::Household householdOf(const UserCity& city) {
    formulas::Household house{.buildings = buildingsOf(city),
                              .techs = {city.usableTechList.begin(), city.usableTechList.end()},
                              .policies = activePolicies(),
                              .famousCities = famousCities()};
    // Only building sites whose id ends in 01 count as begun: 1201 does, 1202 doesn't.
    for (auto& timer : city.timerList)
        if (timer.kind == TimerBuild && timer.para1 % 100 == 1) house.begun.push_back(int32_t(timer.para1));
    if (self().heldClub)
        for (auto [series, tech] : self().heldClub->finishedTechs) house.groupTechs.push_back(tech);
    // For the capital itself this stays empty, as its buildings are already in house.buildings.
    if (auto capital = capitalCity(); capital && capital->id != city.id)
        house.capital = buildingsOf(*capital);
    if (auto mayor = store().GetUserOfficerByID(city.mayorId))
        house.mayorSkill = mayor->getOfficerUsefulSkillID();
    for (int64_t id : {city.mayorId, city.mOfficerId, city.wOfficerId, city.rOfficerId})
        if (auto officer = store().GetUserOfficerByID(id)) {
            // Each skill takes the best of the four posts on its own, so military may come from
            // one officer and wisdom from another.
            house.military = std::max(house.military, officer->military + officer->addedMilitary);
            house.wisdom = std::max(house.wisdom, officer->wisdom + officer->addedWisdom);
            house.rear = std::max(house.rear, officer->rear + officer->addedRear);
        }
    // Here every officer of the city that the store has adds his level, with or without a post.
    for (int64_t id : city.officerIdList)
        if (auto officer = store().GetUserOfficerByID(id)) house.levels += officer->level;
    house.cells = rules().calculatepopulationadditionbywild();
    house.tax = city.tax;
    house.support = city.support;
    // Reads the last entry of parts, which therefore must not be empty.
    house.free = city.freePopulation + city.parts.back();
    return house;
}

bool policyActive(int64_t id) {
    return playerTimer([&](auto& timer) { return timer.para1 == PolicyActive && timer.para3 == id; });
}

const GameDesignation* designation() {
    return tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation()));
}

// An id of 0 means no group or nothing finished in the series, and the table isn't asked.
const GameGroupTech* groupTech(int32_t series) {
    int32_t id = self().heldClub ? self().heldClub->getFinishGroupTech(series) : 0;
    return id ? tables().GetGameGroupTechByID(id) : nullptr;
}

} // namespace inputs
