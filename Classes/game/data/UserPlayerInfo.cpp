/*
 * Weighs the player's eight scores into one total.
 */
#include "game/data/UserPlayerInfo.h"

int32_t UserPlayerInfo::getScoreTotal() {
    const std::pair<float, float> weighted[] = {
        {scoreBuild, 100.0F}, {scoreEconomic, 100.0F},   {scoreWar, 120.0F},      {scoreArmy, 100.0F},
        {scoreSafe, 120.0F},  {scoreTechnology, 100.0F}, {scoreResource, 100.0F}, {scoreOfficer, 120.0F},
    };
    scoreTotal = 0;
    // Cutting each time loses fractions: two scores of 0.125 at weight 100 give 12, then 24, not
    // 25.
    for (auto [score, weight] : weighted) scoreTotal = int32_t(float(scoreTotal) + score * weight);
    return scoreTotal;
}
