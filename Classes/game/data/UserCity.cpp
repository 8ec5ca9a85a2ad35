/*
 * Finds a city's buildings by series and derives its usable technologies from the player's list
 * and its own technology centre.
 */
#include "game/data/UserCity.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/formulas/technology.h"

const UserBuilding* UserCity::findBuilding(int32_t series) const {
    for (auto& building : buildingList)
        if (building.series() == series) return &building;
    return nullptr;
}

void UserCity::ApplyUserTech(const std::list<int32_t>& techIds) {
    // Cleared before the centre is sought, so a city without one keeps no earlier technologies.
    usableTechList.clear();
    auto centre = findBuilding(series::Laboratory);
    if (!centre) return;
    for (int32_t id : techIds)
        if (formulas::worksWith(*QV7GameDataSys::GetInstance(), id, centre->id)) usableTechList.push_back(id);
}

void UserCity::getBuildingList(std::list<UserBuilding>& out) const {
    out.insert(out.end(), buildingList.begin(), buildingList.end());
}
