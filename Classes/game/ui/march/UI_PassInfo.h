#pragma once

#include "game/ui/kit/Screen.h"

// A mountain pass: friends see the units that hold it.
class UI_PassInfo : public Single<UI_PassInfo>, public Screen {
public:
    void ShowMenu(int cell);
    void OnRefreshPassTroop();
    void CloseMenu();

private:
    friend class Single<UI_PassInfo>;
    UI_PassInfo() : Screen("ui_aikouinfo.json", 5500) {}
    void initcontrols() override;

    View panel;
    Rows units;
    int cell = 0;
};

// For stationing troops on a pass; it has no controls.
class UI_PassStation : public Single<UI_PassStation>, public Screen {
public:
    void ShowMenu(int cell);
    void CloseMenu();

private:
    friend class Single<UI_PassStation>;
    UI_PassStation() : Screen("ui_aikouzhujun.json", 5500) {}
    void initcontrols() override {}
};
