#pragma once

#include "game/ui/kit/Single.h"

#include <string>

// The simulated first fight.
class FightSimulator : public Single<FightSimulator> {
public:
    void DoNewGuide(const std::string& step);

    bool guidePause = false;
};
