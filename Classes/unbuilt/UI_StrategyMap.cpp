/*
 * Showing, updating and closing do nothing, so their order doesn't matter.
 */
#include "game/map/UI_StrategyMap.h"

void UI_StrategyMap::showstrategymap() {}
void UI_StrategyMap::closemenu() {}
void UI_StrategyMap::update() {}
