#pragma once

#include "game/ui/Single.h"

#include <cstdint>
#include <string>

class MenuCityinfo;
namespace eng {
class Widget;
}

// The head-up display, and the owner of the one-second and twenty-second ticks.
class HUD : public Single<HUD> {
public:
    virtual ~HUD() = default;
    void init();
    void Run(float dt);
    void resetdeltatime(int64_t serverMs);
    void onrefreshdata(int flags);
    void refreshresource();
    void refreshresourcebyaward(int crop, int steel, int oil, int metal, int gold, int population,
                                int diamonds);
    void ShowCityInfo(int64_t cityId);
    void ShowCityWhenCurrentCityLost();
    void playerinfoinit(bool unused);
    void onclickcity(int64_t cityId);
    void showcity();
    void showmap();
    void SetTimerList();
    void SetOutcity(const std::string& name, const std::string& yield, const std::string& place,
                    const std::string& group, const std::string& nick);
    void SetCommanderHead(int medal);
    eng::Widget* commanderButton() const;
    void RemindAboutQuest();
    void ShowCityManageButtons();
    void showtools(int mode, eng::Widget* building);
    void hidetools();
    void MoveTools(eng::Widget* building);
    void SetToolsVisibleByBuildingMove(bool visible, eng::Widget* building);
    void CancelBuildMode();
    void DiamondConfirmCallback();
    void ItemAccelerateBuildingCallBack();
    void doinguidemode();
    void doinguidemodecallback();

    int64_t timeOffset = 5; // seconds: the local clock minus the server's
    int64_t currentCity = 0;
    bool isRunning = false;
    bool showsMap = true;    // else the city
    bool updatesCity = true; // the one-second tick renews the city view
    eng::Widget* root = nullptr;
    MenuCityinfo* cityInfo = nullptr;
};
