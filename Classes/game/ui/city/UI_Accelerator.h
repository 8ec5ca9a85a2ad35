#pragma once

#include "game/ui/Single.h"

namespace eng {
class Widget;
}

// The upgrade panel of a building.
class UI_Accelerator : public Single<UI_Accelerator> {
public:
    void showupgradelayout(int buildingId);
    eng::Widget* getupgradebutton() const;
    void closemenu();

    int source = 0; // who speeds up or cancels: 1 city, 2 technology centre, 3 army factory, 4 wall
};
