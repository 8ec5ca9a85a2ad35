#pragma once

#include "game/ui/Single.h"

// The strategy map.
class UI_StrategyMap : public Single<UI_StrategyMap> {
public:
    void showstrategymap();
    void closemenu();
    void update();
};
