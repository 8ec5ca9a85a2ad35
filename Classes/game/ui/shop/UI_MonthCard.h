#pragma once

#include "game/ui/kit/Single.h"

// The month card.
class UI_MonthCard : public Single<UI_MonthCard> {
public:
    void showmonth();
    void OnBuyMonthCard();
    void OnGetCallback(bool success);
    void closemenu();
};
