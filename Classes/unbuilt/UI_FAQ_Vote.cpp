/*
 * Closing the vote screen does nothing and can be repeated.
 */
#include "game/ui/UI_FAQ_Vote.h"

void UI_FAQ_Vote::closemenu() {}
