#pragma once

#include "game/ui/kit/Single.h"

// The rankings.
class UI_Rank_Group : public Single<UI_Rank_Group> {
public:
    void showmenu();
    void onRefreshGroup();
    void onRefreshPower();
    void closemenu();
};
