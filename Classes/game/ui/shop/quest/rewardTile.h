#pragma once

#include "game/ui/dialogs/UI_Reward.h"

using Reward = UI_Reward::RewardInfo;

// What an influence gives, in the order in which quests and events show it.
std::vector<Reward> rewardsOf(int influence);

// Fills a copy of "ui_reward_tile.json".
void showRewardTile(View tile, const Reward& reward);
void showRewardPicture(View tile, const std::string& picture, int amount);
