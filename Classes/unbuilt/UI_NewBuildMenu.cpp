/*
 * Opening the menu only shows the player a notice; the guide call and the closing do nothing.
 */
#include "game/ui/city/UI_NewBuildMenu.h"
#include "unbuilt/notBuiltYet.h"

void UI_NewBuildMenu::showbuildmenu() { notBuiltYet(); }
void UI_NewBuildMenu::showbuildingbyguideid() {}
void UI_NewBuildMenu::closemenu() {}
