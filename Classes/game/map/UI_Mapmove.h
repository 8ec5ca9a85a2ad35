#pragma once

#include "game/ui/Single.h"

// Jumping to a place on the map.
class UI_Mapmove : public Single<UI_Mapmove> {
public:
    void startmapmove();
    void closemenu();
};
