/*
 * A refresh of the player's own group and closing both do nothing.
 */
#include "game/ui/group/UI_Rank.h"

void UI_Rank::onRefreshSelfGroup() {}
void UI_Rank::closemenu() {}
