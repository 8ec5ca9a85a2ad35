#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// Declaring war on a player.
class UI_March_Declare : public Single<UI_March_Declare> {
public:
    void showmenu(int64_t playerId);
    void update();
    void closemenu();
};
