#pragma once

#include "game/ui/kit/PopUp.h"

// The month card: bought for money, it gives diamonds on each day that the player comes for them.
class UI_MonthCard : public PopUp<UI_MonthCard> {
public:
    void showmonth();
    void closemenu();
    void OnBuyMonthCard();
    void OnGetCallback(bool success);

private:
    friend class Single<UI_MonthCard>;
    UI_MonthCard() : PopUp("ui_monthcard.json", 5000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();
    static void doBuyProduction();
};
