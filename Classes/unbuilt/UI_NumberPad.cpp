/*
 * Asking for the pad returns at once: the label keeps its text and no button or guide callback
 * leads further.
 */
#include "game/ui/UI_NumberPad.h"

void UI_NumberPad::onclicknumberinputcontrolls(eng::Label*, int, int64_t, int64_t) {}
void UI_NumberPad::closenumberpadlayout() {}
void UI_NumberPad::closemenu() {}
void UI_NumberPad::initcontrols() {}
void UI_NumberPad::touchbutton(eng::Widget*, int) {}
void UI_NumberPad::callfuncclose() {}
void UI_NumberPad::dolabelchanged() {}
void UI_NumberPad::callback_guide() {}
void UI_NumberPad::showValue() {}
