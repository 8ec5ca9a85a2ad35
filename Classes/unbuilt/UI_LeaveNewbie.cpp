/*
 * Showing, updating and closing keep no state, so order is free.
 */
#include "game/ui/UI_LeaveNewbie.h"

void UI_LeaveNewbie::showmenu() {}
void UI_LeaveNewbie::update() {}
void UI_LeaveNewbie::closemenu() {}
