#pragma once

#include "game/ui/kit/Screen.h"

// Blocks the player's input while a request runs: the whole screen, or one area of it. A spinner shows when
// the answer takes longer than a moment.
class UI_Mask : public Single<UI_Mask>, public Screen {
public:
    void showbigmask();
    // `closeType`: the screen that the close button closes, see closeanymenu.
    void showsmallmask(int closeType = 0, bool = false);
    void showsmallmask(int closeType, View area, View button = {});
    void showreconmask() {} // the mask that is up stays as it is
    void showfightmask() {}
    // 1 after a big mask, 2 after a small one, 3 from a battle; 4 keeps the mask and connects anew.
    void hidemask(int kind);
    void closeanymenu(int type);
    void onreconnection(bool success);

    int failures = 0; // of the reconnect watchdog

private:
    friend class Single<UI_Mask>;
    UI_Mask() : Screen("ui_mask.json", 100000) {}
    void initcontrols() override;
    void touchbutton(eng::Widget* sender, int event);
    void showSpinner(eng::Point at);
    void ShowLoadingCallBack();

    View bigMask, smallMask, close, spinner;
    int closeType = 0;
    eng::Size smallSize; // as the layout has them
    eng::Point smallPlace, closePlace;
};
