/*
 * Showing gives a notice whatever the number; success, refresh and update calls do nothing.
 */
#include "game/ui/officer/UI_Practice.h"
#include "unbuilt/notBuiltYet.h"

void UI_Practice::showmenu(int) { notBuiltYet(); }
void UI_Practice::OnPracticeSuccess() {}
void UI_Practice::OnDataRefresh() {}
void UI_Practice::update() {}
void UI_Practice::closemenu() {}
