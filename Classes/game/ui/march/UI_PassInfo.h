#pragma once

#include "game/ui/kit/PopUp.h"

// A mountain pass: friends see the units that hold it.
class UI_PassInfo : public PopUp<UI_PassInfo> {
public:
    void ShowMenu(int cell);
    void OnRefreshPassTroop();
    void closemenu();

private:
    friend class Single<UI_PassInfo>;
    UI_PassInfo() : PopUp("ui_aikouinfo.json", 5500) {}
    void initcontrols() override;

    View panel;
    Rows units;
    int cell = 0;
};

// For stationing troops on a pass; it has no controls.
class UI_PassStation : public PopUp<UI_PassStation> {
public:
    void ShowMenu(int cell);
    void closemenu();

private:
    friend class Single<UI_PassStation>;
    UI_PassStation() : PopUp("ui_aikouzhujun.json", 5500) {}
    void initcontrols() override {}
};
