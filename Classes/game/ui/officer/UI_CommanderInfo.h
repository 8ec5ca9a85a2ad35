#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// The player's own page.
class UI_CommanderInfo : public Single<UI_CommanderInfo> {
public:
    void showmenu();
    void showmedalmenu();
    void showmenubyid(int64_t playerId);
    void closemenu();
};
