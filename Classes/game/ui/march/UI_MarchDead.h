#pragma once

#include "game/ui/kit/PopUp.h"

// What is to be found in a deserted city.
class UI_MarchDead : public PopUp<UI_MarchDead> {
public:
    void showmenu(int cell);
    void closemenu();

private:
    friend class Single<UI_MarchDead>;
    UI_MarchDead() : PopUp("ui_abandon.json", 6000) {}
    void initcontrols() override;
};
