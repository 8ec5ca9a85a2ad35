/*
 * Forgets the orders of each fight that isn't listed; an empty list clears everything.
 */
#include "game/fight/scene/FightCommandCache.h"

#include <algorithm>

void FightCommandCache::removeCacheExept(const std::vector<int64_t>& fightIds) {
    std::erase_if(fights, [&](const auto& entry) { return !std::ranges::count(fightIds, entry.first); });
}
