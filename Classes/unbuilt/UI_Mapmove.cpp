/*
 * startmapmove begins nothing, so closemenu has nothing to end.
 */
#include "game/map/UI_Mapmove.h"

void UI_Mapmove::startmapmove() {}
void UI_Mapmove::closemenu() {}
