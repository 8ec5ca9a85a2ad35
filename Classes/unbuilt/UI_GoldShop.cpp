/*
 * showmenu calls notBuiltYet(); gold and data refreshes are empty.
 */
#include "game/ui/shop/UI_GoldShop.h"
#include "unbuilt/notBuiltYet.h"

void UI_GoldShop::showmenu() { notBuiltYet(); }
void UI_GoldShop::OnDataRefresh() {}
void UI_GoldShop::refreshGold() {}
void UI_GoldShop::closemenu() {}
