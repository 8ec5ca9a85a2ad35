#pragma once

#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Shows what the player has just received, or which functions of the game have opened. One that is up stays
// until the player closes it; what comes meanwhile isn't shown.
class UI_Reward : public Single<UI_Reward>, public Screen {
public:
    struct RewardInfo {
        enum Kind { Resource = 1, Item, Army };
        int32_t kind = 0;
        int32_t id = 0; // a Good, an item, or an army without the player's side
        int32_t amount = 0;
    };
    enum Good {
        Crop = 1,
        Steel = 2,
        Metal = 4,
        Oil = 8,
        Gold = 16,
        Diamond = 32,
        Honour = 64,
        Favour = 128,
        SkillPoint = 256,
        PolicyHours = 512,
        Population = 1024
    };
    struct FunctionInfo {
        std::string icon, title; // pictures
    };

    static std::string iconOf(int good);

    void ShowResourceAndEquipReward(const std::vector<RewardInfo>& rewards);
    void ShowRewardByInfluence(int influence);
    void ShowRewardByItemMap(const std::map<int, int>& items); // how many of each
    void ShowRewardByItemList(const std::vector<int>& items);
    void ShowFunctionByHelpId(int helpId);
    void ShowFunctionReward(const std::vector<FunctionInfo>& functions);
    void CloseMenu();

private:
    friend class Single<UI_Reward>;
    UI_Reward() : Screen("ui_jiangli.json", 5000) {}
    eng::UiLayer* stage() const override;
    void initcontrols() override { initControls(); }
    void initControls();
    bool start(const char* titlePicture); // false while one is up
    void fill(const std::vector<View>& entries, int firstTag);
    View copyOf(int model) const;
    View rewardEntry(const RewardInfo& reward) const;
    View itemEntry(int item, int amount) const;
    View goodEntry(const std::string& name, const std::string& icon, int amount) const;
    View functionEntry(const FunctionInfo& function) const;

    View panel, title, content, close;
};
