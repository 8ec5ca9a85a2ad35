/*
 * Closing the terrain menu does nothing, even when repeated.
 */
#include "game/ui/march/UI_March_Terrain.h"

void UI_March_Terrain::closemenu() {}
