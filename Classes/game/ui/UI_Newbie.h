#pragma once

#include "game/ui/Single.h"

// The protection of newcomers.
class UI_Newbie : public Single<UI_Newbie> {
public:
    void showmenu();
    void update();
    void closemenu();
};
