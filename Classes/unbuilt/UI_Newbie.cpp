/*
 * Showing, updating and closing do nothing, in whatever order they come.
 */
#include "game/ui/UI_Newbie.h"

void UI_Newbie::showmenu() {}
void UI_Newbie::update() {}
void UI_Newbie::closemenu() {}
