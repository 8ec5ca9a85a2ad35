#pragma once

#include "game/ui/Single.h"

#include <functional>

struct _timer;

// Speeding up a running timer.
class UI_SpeedUp : public Single<UI_SpeedUp> {
public:
    void ShowMenu(int kind, const _timer& timer, std::function<void()> onCovered, int caller);
    void RefreshItems();
    void OnAccByItem(bool success);
    void OnChoosedItemAmountChanged();
    void Update();
    void CloseMenu();
};
