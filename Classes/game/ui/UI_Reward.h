#pragma once

#include "game/ui/Single.h"

#include <cstdint>
#include <vector>

// What a reward gives: a kind, an id or resource, and an amount.
struct RewardInfo {
    int kind = 0;
    int id = 0;
    int64_t amount = 0;
};

// The reward pop-up.
class UI_Reward : public Single<UI_Reward> {
public:
    void ShowFunctionByHelpId(int helpId);
    void ShowResourceAndEquipReward(const std::vector<RewardInfo>& rewards);
    void ShowRewardByItemList(const std::vector<int>& items);
    void ShowRewardByInfluence(int influence);
};
