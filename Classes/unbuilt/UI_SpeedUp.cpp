/*
 * Returns without keeping or calling the function it is given; the other calls do nothing.
 */
#include "game/ui/city/UI_SpeedUp.h"

void UI_SpeedUp::ShowMenu(int, const _timer&, std::function<void()>, int) {}
void UI_SpeedUp::RefreshItems() {}
void UI_SpeedUp::OnAccByItem(bool) {}
void UI_SpeedUp::OnChoosedItemAmountChanged() {}
void UI_SpeedUp::Update() {}
void UI_SpeedUp::CloseMenu() {}
