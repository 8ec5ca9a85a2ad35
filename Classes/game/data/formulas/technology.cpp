/*
 * Looks for one listed need in the centre's own series and not above it: centre 10305 meets need
 * 10303, but not 10306 or 10401.
 */
#include "game/data/formulas/technology.h"

#include "game/data/QV7GameDataSys.h"

#include <algorithm>

bool formulas::worksWith(const QV7GameDataSys& tables, int32_t technology, int32_t centre) {
    const GameBuilding* record = tables.GetGameBuildingByID(technology);
    auto met = [&](int32_t need) { return need / 100 == centre / 100 && need <= centre; };
    return record && std::ranges::any_of(record->bdep, met);
}
