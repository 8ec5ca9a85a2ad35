/*
 * Showing a troop and refreshing the timer both leave the panel unchanged.
 */
#include "game/intel/IntelligencePanelDraggable.h"

void IntelligencePanelDraggable::ShowTroop() {}
void IntelligencePanelDraggable::refreshTimer() {}
