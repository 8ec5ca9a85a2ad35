/*
 * Showing and closing are both empty, so their order does not matter.
 */
#include "game/ui/group/GroupTech.h"

void GroupTech::showDetail() {}
void GroupTech::closemenu() {}
