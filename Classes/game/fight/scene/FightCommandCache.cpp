#include "game/fight/scene/FightCommandCache.h"

#include "game/fight/scene/BattleLine.h"

#include <algorithm>

FightCommandCache::Commands& FightCommandCache::getCommands(int64_t fightId) {
    const auto [entry, isNew] = fights.try_emplace(fightId);
    if (isNew) entry->second.fill(fight::Advance);
    return entry->second;
}

void FightCommandCache::removeCacheExept(const std::vector<int64_t>& fightIds) {
    std::erase_if(fights, [&](const auto& entry) { return !std::ranges::count(fightIds, entry.first); });
}
