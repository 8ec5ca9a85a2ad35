/*
 * isLoaded() answers false at any time; the other calls do nothing.
 */
#include "game/ui/march/UI_Zhushou.h"

bool UI_Zhushou::isLoaded() const { return false; }
void UI_Zhushou::onrefresharmydata() {}
void UI_Zhushou::OnLabelChanged() {}
void UI_Zhushou::closemenu() {}
