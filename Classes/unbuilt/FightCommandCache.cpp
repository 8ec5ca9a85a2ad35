#include "game/fight/FightCommandCache.h"

void FightCommandCache::removeCacheExept(const std::vector<int64_t>&) {}
