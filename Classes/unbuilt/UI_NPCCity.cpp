/*
 * Troop and city refreshes, run and both closers change nothing.
 */
#include "game/ui/march/UI_NPCCity.h"

void UI_NPCCity::onRefreshTroopDetail() {}
void UI_NPCCity::onRefreshNpcCityInfo(int) {}
void UI_NPCCity::run() {}
void UI_NPCCity::closemenu() {}
void UI_NPCCity::closeinfomenu() {}
