/*
 * Showing gives a notice whatever the number. The refreshes read nothing from the store and build
 * no rows.
 */
#include "game/ui/city/UI_Trade.h"
#include "unbuilt/notBuiltYet.h"

void UI_Trade::showTrade(int) { notBuiltYet(); }
void UI_Trade::OnRefreshTrade() {}
void UI_Trade::OnRefreshSale() {}
void UI_Trade::OnRefreshLog(const std::vector<_tradelog>&) {}
void UI_Trade::OnRefreshPlayerResource() {}
void UI_Trade::OnSaleAmountChanged() {}
void UI_Trade::closeTrade() {}
