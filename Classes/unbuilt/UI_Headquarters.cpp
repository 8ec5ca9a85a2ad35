/*
 * showHeadquarters calls notBuiltYet(); own and shared log refreshes do nothing.
 */
#include "game/ui/group/UI_Headquarters.h"
#include "unbuilt/notBuiltYet.h"

void UI_Headquarters::showHeadquarters() { notBuiltYet(); }
void UI_Headquarters::onRefreshBatlog() {}
void UI_Headquarters::onRefreshSharedBatlog() {}
void UI_Headquarters::closeHeadquarters() {}
