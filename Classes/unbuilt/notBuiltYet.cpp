#include "unbuilt/notBuiltYet.h"

#include "game/ui/say.h"

void notBuiltYet() { say(67); }
