/*
 * The menu and the notice call notBuiltYet(); checking tasks or notices finds and marks nothing.
 */
#include "game/ui/shop/UI_Event.h"
#include "unbuilt/notBuiltYet.h"

void UI_Event::showmenu() { notBuiltYet(); }
void UI_Event::showNotice() { notBuiltYet(); }
void UI_Event::onFinishEventTask(bool) {}
void UI_Event::checkEventTasks(int) {}
void UI_Event::checkNewNotice() {}
void UI_Event::closemenu() {}
