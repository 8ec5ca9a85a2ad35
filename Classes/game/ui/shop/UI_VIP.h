#pragma once

#include "game/ui/kit/Screen.h"

// The player's standing with the house, shown with the recharge screen. Nobody has risen in it yet.
class UI_VIP : public Single<UI_VIP>, public Screen {
public:
    void showvipinfo(); // loads it; it shows once it is filled
    void ondatarefresh();
    void closemenu();

private:
    friend class Single<UI_VIP>;
    UI_VIP() : Screen("ui_vip.json", 6000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();
    void showvipdesc() const;
    void hidevipdesc() const;
};
