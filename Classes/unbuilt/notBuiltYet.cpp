#include "unbuilt/notBuiltYet.h"

#include "game/ui/UI_Warning.h"

void notBuiltYet() { UI_Warning::getInstance()->showMessageBox(0, 2, "This is not open yet.", "", ""); }
