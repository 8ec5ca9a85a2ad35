#pragma once

#include "game/ui/Single.h"

// Leaving the newcomers' island.
class UI_LeaveNewbie : public Single<UI_LeaveNewbie> {
public:
    void showmenu();
    void update();
    void closemenu();
};
