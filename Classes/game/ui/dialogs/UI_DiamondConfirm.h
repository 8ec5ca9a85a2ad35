#pragma once

#include "game/ui/kit/PopUp.h"

#include <functional>

// Asks before diamonds are spent.
class UI_DiamondConfirm : public PopUp<UI_DiamondConfirm> {
public:
    // Runs the call when the player agrees; at once when the player has switched the question off. Too few
    // diamonds: a message says so and nothing runs.
    void showConfirm(std::function<void()> onYes, int cost);
    void showmenu();
    void closemenu();

private:
    friend class Single<UI_DiamondConfirm>;
    UI_DiamondConfirm() : PopUp("ui_diamondsure.json", 20000) {}
    void initcontrols() override;
    void touchcheckbox(bool askNoMore);

    std::function<void()> onYes;
};
