/*
 * Asking for the menu shows the player a notice; the refreshes drop the lists they are given.
 */
#include "game/ui/shop/UI_Overlord.h"
#include "unbuilt/notBuiltYet.h"

void UI_Overlord::showmenu() { notBuiltYet(); }
void UI_Overlord::onRefreshOverlord(const std::vector<int>&, const std::vector<int>&) {}
void UI_Overlord::onRefreshOverlordRemind(const std::vector<int>&, const std::vector<int>&) {}
void UI_Overlord::onRewardOverlord() {}
void UI_Overlord::closemenu() {}
