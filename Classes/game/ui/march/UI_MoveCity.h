#pragma once

#include "game/ui/kit/PopUp.h"
#include "game/ui/march/CityChoice.h"

// Moving a city to a tapped cell, for a relocation order.
class UI_MoveCity : public PopUp<UI_MoveCity, CityChoice> {
public:
    void showmenu(int cell);
    void update();
    void closemenu();

private:
    friend class Single<UI_MoveCity>;
    UI_MoveCity() : PopUp("ui_qiancheng.json") {}
    void onChosen() override { update(); }
    void confirm() override;

    int target = 0;
};
