/*
 * The id list is ignored and nothing is removed from the cache.
 */
#include "game/fight/scene/FightCommandCache.h"

void FightCommandCache::removeCacheExept(const std::vector<int64_t>&) {}
