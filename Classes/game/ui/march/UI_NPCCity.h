#pragma once

#include "game/ui/kit/Single.h"

// A famous city.
class UI_NPCCity : public Single<UI_NPCCity> {
public:
    void onRefreshTroopDetail();
    void onRefreshNpcCityInfo(int cell);
    void run();
    void closemenu();
    void closeinfomenu();
};
