#pragma once

#include "game/ui/kit/Screen.h"

// The screen that a small mask lies over, which its close button closes.
enum CloseUIType {
    CloseNothing = 0,
    CloseClub = 1,
    CloseWall = 2,
    CloseIntelligence = 12,
    CloseTechCenter = 16,
    CloseArmyFactory = 17,
    CloseMining = 18
};

// Blocks the player's input while a request runs: the whole screen, or one area of it. A spinner shows when
// the answer takes longer than a moment.
class UI_Mask : public Single<UI_Mask>, public Screen {
public:
    void showbigmask();
    void showsmallmask(CloseUIType type = CloseNothing, bool = false);
    void showsmallmask(CloseUIType type, View area, View button = {});
    void showreconmask() {} // the mask that is up stays as it is
    void showfightmask() {}
    // 1 after a big mask, 2 after a small one, 3 from a battle; 4 keeps the mask and connects anew.
    void hidemask(int kind);
    void closeanymenu(int type);
    void onreconnection(bool success);

    float waited = 0;     // seconds since it went up or the last answer came
    int failures = 0;     // of the reconnect watchdog
    bool staysUp = false; // while an answer is read and an order still waits for its own

private:
    friend class Single<UI_Mask>;
    UI_Mask() : Screen("ui_mask.json", 100000) {}
    void initcontrols() override;
    void touchbutton(eng::Widget* sender, int event);
    void showSpinner(eng::Point at);
    void ShowLoadingCallBack();

    View bigMask, smallMask, close, spinner;
    CloseUIType closeType = CloseNothing;
    eng::Size smallSize; // as the layout has them
    eng::Point smallPlace, closePlace;
};
