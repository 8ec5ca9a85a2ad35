/*
 * Never counts as loaded, even after showmenu; region and name calls do nothing.
 */
#include "game/map/UI_GroupMap.h"

void UI_GroupMap::showmenu() {}
void UI_GroupMap::closemenu() {}
bool UI_GroupMap::isLoaded() const { return false; }
void UI_GroupMap::onRefreshRegionGroup() {}
void UI_GroupMap::showAreaName(bool) {}
