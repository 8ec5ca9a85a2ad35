/*
 * Updating and closing have no effect and need no order.
 */
#include "game/ui/march/UI_LostCapital.h"

void UI_LostCapital::update() {}
void UI_LostCapital::closemenu() {}
