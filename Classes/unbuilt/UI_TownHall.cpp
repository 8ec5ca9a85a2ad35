/*
 * Both calls do nothing, so closing needs no run before it.
 */
#include "game/ui/city/UI_TownHall.h"

void UI_TownHall::run() {}
void UI_TownHall::closetownhall() {}
