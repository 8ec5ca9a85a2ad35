#include "game/data/UserCity.h"

#include "game/data/QV7GameDataSys.h"

#include <algorithm>

const UserBuilding* UserCity::findBuilding(int32_t series) const {
    for (auto& building : buildingList)
        if (building.series() == series) return &building;
    return nullptr;
}

void UserCity::ApplyUserTech(const std::list<int32_t>& techIds) {
    usableTechList.clear();
    auto centre = findBuilding(series::Laboratory);
    if (!centre) return;
    auto met = [&](int32_t need) { return need / 100 == series::Laboratory && need <= centre->id; };
    for (int32_t id : techIds) {
        auto tech = QV7GameDataSys::GetInstance()->GetGameBuildingByID(id);
        if (tech && std::any_of(tech->bdep.begin(), tech->bdep.end(), met)) usableTechList.push_back(id);
    }
}

void UserCity::getBuildingList(std::list<UserBuilding>& out) const {
    out.insert(out.end(), buildingList.begin(), buildingList.end());
}
