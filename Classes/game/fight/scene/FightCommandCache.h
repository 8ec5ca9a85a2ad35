#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <vector>

// The orders given in running battles.
class FightCommandCache : public Single<FightCommandCache> {
public:
    void removeCacheExept(const std::vector<int64_t>& fightIds);
};
