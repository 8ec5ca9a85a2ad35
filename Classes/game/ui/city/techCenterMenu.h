#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// The technology centre.
class techCenterMenu : public Single<techCenterMenu> {
public:
    void showmanagemenu(int64_t buildingId);
    void onrefreshtechdata();
    void DoCancel();
    void update();
    void closemenu();
};
