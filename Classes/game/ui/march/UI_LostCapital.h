#pragma once

#include "game/ui/kit/Single.h"

// After the capital fell.
class UI_LostCapital : public Single<UI_LostCapital> {
public:
    void update();
    void closemenu();
};
