#pragma once

#include "game/ui/kit/Screen.h"

// What is to be found in a deserted city.
class UI_MarchDead : public Single<UI_MarchDead>, public Screen {
public:
    void showmenu(int cell);
    void closemenu();

private:
    friend class Single<UI_MarchDead>;
    UI_MarchDead() : Screen("ui_abandon.json", 6000) {}
    void initcontrols() override;
};
