/*
 * Declares the singleton that opens, refreshes and closes the overlord missions; refreshes bring
 * finished and rewarded ones as separate lists.
 */
#pragma once

#include "game/ui/kit/Single.h"

#include <vector>

// The overlord missions.
class UI_Overlord : public Single<UI_Overlord> {
public:
    void showmenu();
    void onRefreshOverlord(const std::vector<int>& finished, const std::vector<int>& rewarded);
    void onRefreshOverlordRemind(const std::vector<int>& finished, const std::vector<int>& rewarded);
    void onRewardOverlord();
    void closemenu();
};
