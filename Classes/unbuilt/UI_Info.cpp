/*
 * Info pop-ups that show nothing; popIn leaves its widget where it was.
 */
#include "game/ui/UI_Info.h"

void UI_Info::showinfo(int) {}
void UI_Info::closemenu() {}
void UI_Info::initcontrols() {}
void UI_Info::showText(const std::string&) {}
void UI_Info::showDiamondInfo() {}
void UI_Info::showProduceInfo() {}
void UI_Info::popIn(eng::Widget*) {}
