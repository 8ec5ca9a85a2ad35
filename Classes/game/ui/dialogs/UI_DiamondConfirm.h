#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/Single.h"

#include <functional>

namespace eng {
class Label;
}

// Asks before diamonds are spent.
class UI_DiamondConfirm : public Single<UI_DiamondConfirm>, public Screen {
public:
    // Runs the call when the player agrees; at once when the player has switched the question off. Too few
    // diamonds: a message says so and nothing runs.
    void showConfirm(std::function<void()> onYes, int cost);
    void showmenu();
    void closemenu();

private:
    friend class Single<UI_DiamondConfirm>;
    UI_DiamondConfirm() : Screen("ui_diamondsure.json", 20000) {}
    void initcontrols() override;
    void touchcheckbox(eng::Widget* sender, int event);

    std::function<void()> onYes;
    eng::Label *bound = nullptr, *others = nullptr;
};
