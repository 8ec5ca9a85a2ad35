#pragma once

#include "game/ui/kit/Single.h"

// The shop that sells for gold.
class UI_GoldShop : public Single<UI_GoldShop> {
public:
    void showmenu();
    void OnDataRefresh();
    void refreshGold();
    void closemenu();
};
