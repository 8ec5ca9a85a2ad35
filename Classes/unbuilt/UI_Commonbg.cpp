/*
 * Menu background and widget animations with empty bodies: widgets passed in are not moved, and
 * the callbacks are not invoked from here.
 */
#include "game/ui/UI_Commonbg.h"

void UI_Commonbg::showmenubg(int) {}
// The argument type picks the overload: closemenu(true) comes here, closemenu(1) goes to the next
// one.
void UI_Commonbg::closemenu(bool) {}
void UI_Commonbg::closemenu(int) {}
// Returns null, not the widget passed in.
eng::Widget* UI_Commonbg::show3rdmenubg(eng::Widget*) { return {}; }
void UI_Commonbg::close3rdmenu() {}
void UI_Commonbg::closeAll3rdMenu() {}
void UI_Commonbg::ShowWidgetIn(eng::Widget*, float) {}
void UI_Commonbg::ShowWidgetOut(eng::Widget*, float) {}
void UI_Commonbg::TouchWidget(eng::Widget*, float) {}
void UI_Commonbg::TouchWidgetEnd(eng::Widget*, float) {}
void UI_Commonbg::TouchWidgetBeginAndEnd(eng::Widget*, float) {}
void UI_Commonbg::TopButtonIn(eng::Widget*, int) {}
void UI_Commonbg::initcontrols() {}
int UI_Commonbg::closeFramed(bool) { return {}; }
void UI_Commonbg::takeAway() {}
void UI_Commonbg::callback_guide() {}
void UI_Commonbg::WidgetOutCallBack() {}
void UI_Commonbg::TopButtonInCallback() {}
