/*
 * Declares the pop-up for choosing a new capital, built on CityChoice; each new choice renews the
 * waiting time shown.
 */
#pragma once

#include "game/ui/kit/PopUp.h"
#include "game/ui/march/CityChoice.h"

// Choosing another capital.
class UI_ChangeCapital : public PopUp<UI_ChangeCapital, CityChoice> {
public:
    void showmenu(int64_t cityId);
    void update();
    void closemenu();

private:
    friend class Single<UI_ChangeCapital>;
    UI_ChangeCapital() : PopUp("ui_capitalmove.json") {}
    void onChosen() override { update(); }
    void confirm() override;
    void DiamondConfirmCallback();
};
