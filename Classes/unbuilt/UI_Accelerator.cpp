/*
 * getupgradebutton returns null even after showupgradelayout, so callers must check it.
 */
#include "game/ui/city/UI_Accelerator.h"

void UI_Accelerator::showupgradelayout(int) {}
eng::Widget* UI_Accelerator::getupgradebutton() const { return nullptr; }
void UI_Accelerator::closemenu() {}
