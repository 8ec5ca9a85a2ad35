#include "game/ui/city/UI_NewBuildMenu.h"

void UI_NewBuildMenu::showbuildmenu() {}
void UI_NewBuildMenu::showbuildingbyguideid() {}
void UI_NewBuildMenu::closemenu() {}
