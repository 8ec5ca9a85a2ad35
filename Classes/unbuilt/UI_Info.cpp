#include "game/ui/UI_Info.h"

void UI_Info::showinfo(int) {}
void UI_Info::showProduceInfo() {}
void UI_Info::closemenu() {}
