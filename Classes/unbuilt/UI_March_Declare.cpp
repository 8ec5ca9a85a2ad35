/*
 * showmenu calls notBuiltYet() for any id; update is empty.
 */
#include "game/ui/march/UI_March_Declare.h"
#include "unbuilt/notBuiltYet.h"

void UI_March_Declare::showmenu(int64_t) { notBuiltYet(); }
void UI_March_Declare::update() {}
void UI_March_Declare::closemenu() {}
