/*
 * showmining calls notBuiltYet(); the loaded and start callbacks do nothing.
 */
#include "game/ui/march/UI_Mining.h"
#include "unbuilt/notBuiltYet.h"

void UI_Mining::showmining() { notBuiltYet(); }
void UI_Mining::closemining() {}
void UI_Mining::onMiningLoaded() {}
void UI_Mining::onstartminingcallback() {}
