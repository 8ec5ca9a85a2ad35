#pragma once

#include "game/ui/Single.h"

#include <functional>

// Asks before diamonds are spent.
class UI_DiamondConfirm : public Single<UI_DiamondConfirm> {
public:
    void showConfirm(std::function<void()> onYes, int cost);
    void closemenu();
};
