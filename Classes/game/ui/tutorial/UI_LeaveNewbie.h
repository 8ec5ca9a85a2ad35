#pragma once

#include "game/ui/kit/Screen.h"

// Offers to leave the newcomers' island by a transfer order, before the protection ends.
class UI_LeaveNewbie : public Single<UI_LeaveNewbie>, public Screen {
public:
    void showmenu();
    void update();
    void closemenu();

private:
    friend class Single<UI_LeaveNewbie>;
    UI_LeaveNewbie() : Screen("ui_transferorder.json", 26000) {}
    void initcontrols() override;
};
