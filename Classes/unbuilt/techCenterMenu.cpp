/*
 * showmanagemenu() gives a notice whatever the id, while showmanagemenuforintelligence() returns
 * without one; the rest does nothing.
 */
#include "game/ui/city/techCenterMenu.h"
#include "unbuilt/notBuiltYet.h"

void techCenterMenu::showmanagemenu(int64_t) { notBuiltYet(); }
void techCenterMenu::onrefreshtechdata() {}
void techCenterMenu::DoCancel() {}
void techCenterMenu::update() {}
void techCenterMenu::closemenu() {}
void techCenterMenu::showmanagemenuforintelligence(const std::vector<int32_t>&, int32_t) {}
