/*
 * showmenu calls notBuiltYet(); closemenu has nothing to undo.
 */
#include "game/fight/campaign/UI_ChooseBattle.h"
#include "unbuilt/notBuiltYet.h"

void UI_ChooseBattle::showmenu() { notBuiltYet(); }
void UI_ChooseBattle::closemenu() {}
