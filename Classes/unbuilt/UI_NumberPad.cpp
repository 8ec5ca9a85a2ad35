#include "game/ui/UI_NumberPad.h"

void UI_NumberPad::onclicknumberinputcontrolls(eng::Label*, int, int64_t, int64_t) {}
void UI_NumberPad::closemenu() {}
