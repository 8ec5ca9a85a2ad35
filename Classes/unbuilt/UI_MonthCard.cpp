/*
 * showmonth calls notBuiltYet(); OnGetCallback treats true and false alike.
 */
#include "game/ui/shop/UI_MonthCard.h"
#include "unbuilt/notBuiltYet.h"

void UI_MonthCard::showmonth() { notBuiltYet(); }
void UI_MonthCard::OnBuyMonthCard() {}
void UI_MonthCard::OnGetCallback(bool) {}
void UI_MonthCard::closemenu() {}
