#pragma once

#include "game/data/ArmyRecords.h"
#include "game/data/kinds.h"
#include "game/fight/model/Battle.h"

namespace fight {

// Percent that the technologies add to an army's move.
inline int addedSpeed(const Additions& added, const GameArmy& army) {
    return added.speed + (army.atype == unit::Air ? added.airSpeed : 0);
}

} // namespace fight
