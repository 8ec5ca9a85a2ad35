#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// Choosing another capital.
class UI_ChangeCapital : public Single<UI_ChangeCapital> {
public:
    void update();
    void closemenu();

    int64_t chosenCity = 0;
};
