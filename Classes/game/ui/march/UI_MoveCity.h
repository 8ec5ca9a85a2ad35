#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// Moving a city.
class UI_MoveCity : public Single<UI_MoveCity> {
public:
    void update();
    void closemenu();

    int64_t chosenCity = 0;
};
