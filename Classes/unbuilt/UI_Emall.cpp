/*
 * showemallmenu calls notBuiltYet(); data refreshes change nothing.
 */
#include "game/ui/shop/UI_Emall.h"
#include "unbuilt/notBuiltYet.h"

void UI_Emall::showemallmenu() { notBuiltYet(); }
void UI_Emall::OnDataRefresh() {}
void UI_Emall::OnFirstChargeRefresh() {}
void UI_Emall::closemenu() {}
