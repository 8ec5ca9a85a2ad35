/*
 * Rates what one side learns from a battle: of adds up what the enemy lost, and onLand then scales
 * that sum separately for the player and the officers.
 */
#include "game/fight/model/experience.h"

#include "game/data/GridType.h"
#include "game/data/QV7GameDataSys.h"

#include <algorithm>
#include <cstdlib>

namespace fight {

Experience Experience::of(const QV7GameDataSys& tables, const std::vector<ReportArmyInfo>& start,
                          const std::vector<ReportArmyInfo>& result, bool attacker) {
    int64_t sum = 0;
    // An enemy slot that falls from 1000 to 400 with an aexp of 2 adds 1200.
    for (int slot = 0; slot < std::min(std::ssize(start), std::ssize(result)); ++slot)
        if (const GameArmy* army = tables.GetGameArmyByID(start[slot].army);
            army && attacks(slot) != attacker)
            sum += (int64_t(start[slot].count) - result[slot].count) * army->aexp;
    return {sum, sum};
}

Experience Experience::onLand(const QV7GameDataSys& tables, int gridType, int gridLevel, int title) const {
    // Only the last four digits name the record, so a title of 10023 looks up 23.
    const GameDesignation* rank = tables.GetGameDesignationByID(title % 10000);
    if (!rank || gridType == ground::City || gridType == ground::Base) return *this;
    const GameDeltaLevelRate* rate = tables.GetGameDeltaLevelRateByLevel(std::abs(gridLevel - rank->dlv));
    if (!rate) return *this;
    return {int64_t(float(player) * rate->fhrate), int64_t(float(officers) * rate->ferate)};
}

} // namespace fight
