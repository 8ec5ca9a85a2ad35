#pragma once

#include "game/ui/kit/Single.h"

#include <array>

// One side of a local battle.
struct Local_Side_Data {
    struct Slot {
        int army = 0;
        int count = 0;
    };
    std::array<Slot, 18> slots;
};

// Battles that the game decides itself.
class Local_Fight_Center : public Single<Local_Fight_Center> {
public:
    void initiallocalfight(int fightType, int initialType);

    Local_Side_Data attacker, defender;
};
