/*
 * Any type asked for gives the same notice; timer, purchase and cancel calls change nothing.
 */
#include "game/ui/city/UI_Policy.h"
#include "unbuilt/notBuiltYet.h"

void UI_Policy::showmenubytype(int) { notBuiltYet(); }
void UI_Policy::onrefreshtimer() {}
void UI_Policy::DoUseAfterBuy() {}
void UI_Policy::DoCancelPolicy() {}
void UI_Policy::update() {}
void UI_Policy::closemenu() {}
