#pragma once

#include "game/ui/kit/Single.h"

// The diamond mall.
class UI_Emall : public Single<UI_Emall> {
public:
    void showemallmenu();
    void OnDataRefresh();
    void OnFirstChargeRefresh();
    void closemenu();
};
