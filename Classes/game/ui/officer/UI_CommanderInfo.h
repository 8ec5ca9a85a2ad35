#pragma once

#include "game/ui/kit/Screen.h"

// The commander's own page: his standing and wars, and the tabs of his deeds, medals and power.
class UI_CommanderInfo : public Single<UI_CommanderInfo>, public Screen {
public:
    void showmenu();
    void showmenubyid(int64_t playerId); // the medals of somebody else
    void closemenu();

    void showcommanderinfomenu();
    void showinscriptionmenu();
    void showmedalmenu();
    void showtitlemenu();
    void showAbilitymapmenu();

private:
    enum Tab { Standing, Deeds, Medals, Power };

    friend class Single<UI_CommanderInfo>;
    UI_CommanderInfo() : Screen("ui_commanderinfo.json", 5000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();
    void turnTo(int tab); // and from all others
    void turntocommanderinfomenu() { turnTo(Standing); }

    Tabs tabs;
    Rows wars;
    int64_t shownPlayer = 0; // 0: the player himself
};
