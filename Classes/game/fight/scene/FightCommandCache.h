#pragma once

#include "game/fight/model/Turninfo.h"
#include "game/ui/kit/Single.h"

#include <array>
#include <map>

// The orders that stood when the player left a running battle: he finds them again when he comes back.
class FightCommandCache : public Single<FightCommandCache> {
public:
    using Commands = std::array<int, fight::FieldSlots>;

    Commands& getCommands(int64_t fightId); // all advance in a fight that isn't known
    void removeCacheExept(const std::vector<int64_t>& fightIds);

private:
    std::map<int64_t, Commands> fights;
};
