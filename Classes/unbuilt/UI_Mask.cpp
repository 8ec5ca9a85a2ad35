/*
 * No mask is put up: isShown stays false after any show call, and input is not blocked here.
 */
#include "game/ui/UI_Mask.h"

void UI_Mask::showbigmask() {}
void UI_Mask::showsmallmask(int, eng::Widget*) {}
void UI_Mask::showreconmask() {}
void UI_Mask::showfightmask() {}
void UI_Mask::hidemask(int) {}
void UI_Mask::closeanymenu(int) {}
bool UI_Mask::isShown() const { return false; }
