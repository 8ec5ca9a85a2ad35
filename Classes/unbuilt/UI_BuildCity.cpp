/*
 * Closing is a no-op, so repeated calls are harmless.
 */
#include "game/ui/march/UI_BuildCity.h"

void UI_BuildCity::closemenu() {}
