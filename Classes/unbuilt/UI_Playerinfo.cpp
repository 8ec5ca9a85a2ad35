/*
 * Asking for a player shows the same notice whatever the arguments; refreshes and closing do
 * nothing.
 */
#include "game/ui/group/UI_Playerinfo.h"
#include "unbuilt/notBuiltYet.h"

void UI_Playerinfo::showmenu(int, int64_t, bool) { notBuiltYet(); }
void UI_Playerinfo::onRefreshPlayerData() {}
void UI_Playerinfo::onRefreshClubData() {}
void UI_Playerinfo::closemenu() {}
