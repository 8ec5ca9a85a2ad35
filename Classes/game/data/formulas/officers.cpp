/*
 * Merges one officer's career into another's and adds up what the gained ranks are worth.
 */
#include "game/data/formulas/officers.h"

#include "game/data/QV7GameDataSys.h"

#include <algorithm>

namespace formulas {

Succession succeed(const QV7GameDataSys& tables, Career giver, Career heir) {
    Succession after{heir};
    after.heir.experience += giver.experience;
    after.heir.rank = std::max(giver.rank, heir.rank);
    const GameOfficerLv* mark = tables.GetGameOfficerLvByID(giver.rank);
    // With a mark of 500, a giver of rank 5 with 300 and an heir of rank 4 with 250 make rank 6
    // with 50 left. One call buys one rank at most.
    if (mark && giver.rank >= heir.rank && giver.rank < HighestRank && after.heir.experience >= mark->ntexp) {
        after.heir.experience -= mark->ntexp;
        ++after.heir.rank;
    }
    // The inherited ranks count as well as the bought one: from 4 to 6 the records of 5 and 6 are
    // added.
    for (int32_t rank = heir.rank + 1; rank <= after.heir.rank; ++rank)
        if (const GameOfficerRank* record = tables.GetGameOfficerRankByID(rank)) after.gain += record->iid;
    return after;
}

} // namespace formulas
