#pragma once

#include "game/ui/march/CityChoice.h"

// Moving a city to a tapped cell, for a relocation order.
class UI_MoveCity : public Single<UI_MoveCity>, public CityChoice {
public:
    void showmenu(int cell);
    void update();
    void closemenu();

private:
    friend class Single<UI_MoveCity>;
    UI_MoveCity() : CityChoice("ui_qiancheng.json") {}
    void onChosen() override { update(); }
    void confirm() override;

    int target = 0;
};
