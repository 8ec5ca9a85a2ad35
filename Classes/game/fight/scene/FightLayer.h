#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

namespace eng {
class Layer;
}

class FightReport;

// The battle screen.
class FightLayer : public Single<FightLayer> {
public:
    void ReceiveDiamondend(int64_t fightId);
    FightReport* GetFightReport() { return nullptr; }
    void showResult() {}

    int endState = 0;
    eng::Layer* layer = nullptr; // where the battle is drawn
    int64_t fightId = 0;
};
