#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <vector>

// The technology centre.
class techCenterMenu : public Single<techCenterMenu> {
public:
    void showmanagemenu(int64_t buildingId);
    void showmanagemenuforintelligence(const std::vector<int32_t>& known, int32_t centreId);
    void onrefreshtechdata();
    void DoCancel();
    void update();
    void closemenu();
};
