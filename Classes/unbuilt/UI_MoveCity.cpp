/*
 * update and closemenu do nothing, so polling changes nothing.
 */
#include "game/ui/march/UI_MoveCity.h"

void UI_MoveCity::update() {}
void UI_MoveCity::closemenu() {}
