#pragma once

#include "game/ui/kit/Screen.h"

#include <vector>

// Fourteen missions along a road, collected one after the other. The server knows which are done.
class UI_Overlord : public Single<UI_Overlord>, public Screen {
public:
    void showmenu();
    void closemenu();

    static constexpr int Untold = -1;
    // Both lists ascend. `progress` is that of the mission under way, which not every server tells.
    void onRefreshOverlord(const std::vector<int>& finished, const std::vector<int>& rewarded, int progress);
    void onRefreshOverlordRemind(const std::vector<int>& finished, const std::vector<int>& rewarded);
    void onRewardOverlord();

private:
    friend class Single<UI_Overlord>;
    UI_Overlord() : Screen("ui_bawang.json", 5000) {}
    void initcontrols() override;
    void take(const std::vector<int>& finished, const std::vector<int>& rewarded);
    bool rewardWaits() const;
    void showdetail(int mission);

    eng::Node* landmark(int mission) const; // null while it isn't drawn
    void setCompleteProgress();
    void showChest(bool shown);
    void playNormalAnimate(int mission);
    void stopNormalAnimate();
    void playCompleteAnimate(int mission);
    void startLoadingbarAnimate(int mission);

    std::vector<int> completed;
    int progress = Untold;
    int current = 1;   // the first that isn't collected
    bool busy = false; // while a mission lights up
    eng::Weak<eng::Node> marker;
};
