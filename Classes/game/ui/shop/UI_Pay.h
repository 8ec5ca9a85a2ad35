#pragma once

#include "game/ui/kit/Single.h"

// The recharge screen.
class UI_Pay : public Single<UI_Pay> {
public:
    void closemenu();
};
