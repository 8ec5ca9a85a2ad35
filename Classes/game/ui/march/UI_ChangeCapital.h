#pragma once

#include "game/ui/march/CityChoice.h"

// Choosing another capital.
class UI_ChangeCapital : public Single<UI_ChangeCapital>, public CityChoice {
public:
    void showmenu(int64_t cityId);
    void update();
    void closemenu();

private:
    friend class Single<UI_ChangeCapital>;
    UI_ChangeCapital() : CityChoice("ui_capitalmove.json") {}
    void onChosen() override { update(); }
    void confirm() override;
    void DiamondConfirmCallback();
};
