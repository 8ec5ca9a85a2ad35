#pragma once

#include "game/fight/model/Turninfo.h"
#include "game/ui/kit/Single.h"

#include <array>
#include <map>

// The orders that stood when the player left a running battle: he finds them again when he comes back. 0 for
// an army that has had none.
class FightCommandCache : public Single<FightCommandCache> {
public:
    using Commands = std::array<int, fight::FieldSlots>;

    Commands& getCommands(int64_t fightId) { return fights[fightId]; }
    void removeCacheExept(const std::vector<int64_t>& fightIds);

private:
    std::map<int64_t, Commands> fights;
};
