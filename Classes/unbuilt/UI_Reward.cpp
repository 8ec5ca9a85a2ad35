/*
 * Shows no rewards: each kind of list is taken and dropped, and nothing is passed on to open().
 */
#include "game/ui/UI_Reward.h"

void UI_Reward::ShowResourceAndEquipReward(const std::vector<RewardInfo>&) {}
void UI_Reward::ShowRewardByInfluence(int) {}
void UI_Reward::ShowRewardByItemMap(const std::map<int, int>&) {}
void UI_Reward::ShowRewardByItemList(const std::vector<int>&) {}
void UI_Reward::ShowFunctionByHelpId(int) {}
void UI_Reward::ShowFunctionReward(const std::vector<FunctionInfo>&) {}
void UI_Reward::CloseMenu() {}
eng::UiLayer* UI_Reward::stage() const { return {}; }
void UI_Reward::initcontrols() {}
// Returns without calling the function it is given, so no entry is made.
void UI_Reward::open(const char*, int, const std::function<eng::Widget*(int i)>&) {}
// Null, as from itemEntry() and copyOf(): check before adding it to a parent.
eng::Widget* UI_Reward::resourceEntry(const RewardInfo&) const { return {}; }
eng::Widget* UI_Reward::itemEntry(const RewardInfo&) const { return {}; }
eng::Widget* UI_Reward::copyOf(int) const { return {}; }
