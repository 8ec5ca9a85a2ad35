/*
 * Showing gives the player a notice; the refreshes and closing do nothing.
 */
#include "game/ui/group/UI_Rank_Group.h"
#include "unbuilt/notBuiltYet.h"

void UI_Rank_Group::showmenu() { notBuiltYet(); }
void UI_Rank_Group::onRefreshGroup() {}
void UI_Rank_Group::onRefreshPower() {}
void UI_Rank_Group::closemenu() {}
