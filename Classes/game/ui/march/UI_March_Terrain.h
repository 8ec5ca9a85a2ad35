#pragma once

#include "game/ui/kit/Single.h"

// What stands on a tapped cell.
class UI_March_Terrain : public Single<UI_March_Terrain> {
public:
    void closemenu();
};
