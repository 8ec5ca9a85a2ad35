/*
 * Label changes are not read, so no amounts are recalculated.
 */
#include "game/ui/march/UI_March_Resouce.h"

void UI_March_Resouce::OnLabelChanged() {}
void UI_March_Resouce::closemenu() {}
