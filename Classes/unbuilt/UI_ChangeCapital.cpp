/*
 * Updating and closing do nothing, in whatever order they come.
 */
#include "game/ui/march/UI_ChangeCapital.h"

void UI_ChangeCapital::update() {}
void UI_ChangeCapital::closemenu() {}
