#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// The wall and the defences behind it.
class UI_Wall : public Single<UI_Wall> {
public:
    void showmanagemenu(int64_t buildingId);
    void onrefresharmydata_wall();
    void recounttimeandresources();
    void DoCancel();
    void update();
    void closemenu();
};
