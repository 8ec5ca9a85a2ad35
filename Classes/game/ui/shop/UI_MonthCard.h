#pragma once

#include "game/ui/kit/Screen.h"

// The month card: bought for money, it gives diamonds on each day that the player comes for them.
class UI_MonthCard : public Single<UI_MonthCard>, public Screen {
public:
    void showmonth();
    void closemenu();
    void OnBuyMonthCard();
    void OnGetCallback(bool success);

private:
    friend class Single<UI_MonthCard>;
    UI_MonthCard() : Screen("ui_monthcard.json", 5000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();
    static void doBuyProduction();
};
