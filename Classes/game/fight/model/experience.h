#pragma once

#include "game/fight/model/Turninfo.h"

class QV7GameDataSys;

namespace fight {

// What a side learns in a battle, won or lost: the player's share is his honour.
struct Experience {
    int64_t player = 0, officers = 0; // of the officers together

    // By the enemies that it has destroyed.
    static Experience of(const QV7GameDataSys& tables, const std::vector<ReportArmyInfo>& start,
                         const std::vector<ReportArmyInfo>& result, bool attacker);
    // A land far above or below the player's title teaches less; cities and bases count in full.
    Experience onLand(const QV7GameDataSys& tables, int gridType, int gridLevel, int title) const;
};

} // namespace fight
