#include "game/ui/UI_Reward.h"

void UI_Reward::ShowFunctionByHelpId(int) {}
void UI_Reward::ShowResourceAndEquipReward(const std::vector<RewardInfo>&) {}
void UI_Reward::ShowRewardByItemList(const std::vector<int>&) {}
void UI_Reward::ShowRewardByInfluence(int) {}
