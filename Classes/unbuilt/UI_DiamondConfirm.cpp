/*
 * The confirm callback is taken by value and destroyed on return without being called, so the
 * confirmed action does not run.
 */
#include "game/ui/UI_DiamondConfirm.h"

void UI_DiamondConfirm::showConfirm(std::function<void()>, int) {}
void UI_DiamondConfirm::showmenu() {}
void UI_DiamondConfirm::closemenu() {}
void UI_DiamondConfirm::initcontrols() {}
void UI_DiamondConfirm::touchcheckbox(eng::Widget*, int) {}
