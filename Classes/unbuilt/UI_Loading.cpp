/*
 * SetPercent discards its value, so no progress is kept or drawn.
 */
#include "game/ui/loading/UI_Loading.h"

void UI_Loading::showmenu(bool) {}
void UI_Loading::SetPercent(int) {}
void UI_Loading::update() {}
void UI_Loading::closemenu() {}
