#pragma once

#include "game/ui/kit/Single.h"

// The town hall.
class UI_TownHall : public Single<UI_TownHall> {
public:
    void run();
    void closetownhall();

    bool isShown = false;
};
