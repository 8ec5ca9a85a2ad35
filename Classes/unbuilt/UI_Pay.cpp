/*
 * Closing does nothing, so it may be called with no menu open.
 */
#include "game/ui/shop/UI_Pay.h"

void UI_Pay::closemenu() {}
