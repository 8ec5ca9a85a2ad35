/*
 * Keeps the notice in one place, so that all callers say the same.
 */
#include "unbuilt/notBuiltYet.h"

#include "game/ui/kit/say.h"

void notBuiltYet() { say(msg::NotOpenYet); }
