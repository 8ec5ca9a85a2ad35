/*
 * The menu, the medal menu and the menu by id call notBuiltYet(); the id is not used.
 */
#include "game/ui/officer/UI_CommanderInfo.h"
#include "unbuilt/notBuiltYet.h"

void UI_CommanderInfo::showmenu() { notBuiltYet(); }
void UI_CommanderInfo::showmedalmenu() { notBuiltYet(); }
void UI_CommanderInfo::showmenubyid(int64_t) { notBuiltYet(); }
void UI_CommanderInfo::closemenu() {}
