#pragma once

#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"

// A player of the sample world with three cities, on the tables as shipped.
enum Town : int64_t {
    Outpost = 1, // just founded
    Capital = 2, // everything near level 3
    Bastion = 3, // everything at level 10
};

inline constexpr int64_t worldTime = 1700000000; // seconds; the servers' clock is the same

void makeWorld(Town current);
UserCity& town(Town which);
UserSelfInfo& player();
inline UI_DataSimulate& rulesOf() { return *UI_DataSimulate::getInstance(); }
