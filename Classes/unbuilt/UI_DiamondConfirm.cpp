#include "game/ui/UI_DiamondConfirm.h"

void UI_DiamondConfirm::showConfirm(std::function<void()>, int) {}
void UI_DiamondConfirm::closemenu() {}
