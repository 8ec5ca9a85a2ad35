#pragma once

#include "game/ui/kit/Single.h"

// The older group ranking.
class UI_Rank : public Single<UI_Rank> {
public:
    void onRefreshSelfGroup();
    void closemenu();
};
