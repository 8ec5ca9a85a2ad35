#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// Another player's pop-up.
class UI_Playerinfo : public Single<UI_Playerinfo> {
public:
    void showmenu(int kind, int64_t playerId, bool flag = false);
    void onRefreshPlayerData();
    void onRefreshClubData();
    void closemenu();
};
