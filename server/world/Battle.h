#pragma once
#include "server/world/Rules.h"

namespace server {

// One side as it comes to a battle.
struct Army {
    const Player* player = nullptr; // null for those who hold the land
    Counts units{};
    Counts wall{}; // defence units of a city
};

// Fills the places of a fight and tells how long its line is.
void drawUp(const Rules& rules, Fight& fight, const Army& attacker, const Army& defender);

// Moves and strikes everybody once, adds the turn to the fight's record and answers its actions. Orders stand
// until they are changed.
Json::Value playTurn(const Rules& rules, Fight& fight);

// The state of all places, in the lists that answers and reports carry.
void putSlots(const Fight& fight, Json::Value& out);

inline bool isOver(const Fight& fight) {
    return fight.turn >= Fight::LastTurn || !fight.living(true) || !fight.living(false);
}

} // namespace server
