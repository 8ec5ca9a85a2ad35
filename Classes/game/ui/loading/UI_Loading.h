#pragma once

#include "game/ui/Single.h"

// The loading screen.
class UI_Loading : public Single<UI_Loading> {
public:
    void showmenu(bool selfAdvancing = false);
    void SetPercent(int percent);
    void update();
    void closemenu();
};
