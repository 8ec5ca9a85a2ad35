#pragma once

#include "game/ui/Screen.h"
#include "game/ui/Single.h"

namespace eng {
class Label;
} // namespace eng

// Jumps to a place on the world map whose coordinates the player types.
class UI_Mapmove : public Single<UI_Mapmove>, public Screen {
public:
    void startmapmove();
    void closemenu();

private:
    friend class Single<UI_Mapmove>;
    UI_Mapmove() : Screen("ui_mapmove.json", 5000) {}
    void initcontrols() override;
    void jump();

    eng::Label *x = nullptr, *y = nullptr;
};
