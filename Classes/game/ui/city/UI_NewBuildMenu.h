#pragma once

#include "game/ui/Single.h"

// The menu of new buildings.
class UI_NewBuildMenu : public Single<UI_NewBuildMenu> {
public:
    void showbuildmenu();
    void showbuildingbyguideid();
    void closemenu();
};
