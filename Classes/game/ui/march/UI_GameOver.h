#pragma once

#include "game/ui/kit/Screen.h"

// The notice that this war is over for the player.
class UI_GameOver : public Single<UI_GameOver>, public Screen {
public:
    void showGameOver(int64_t timeMs, const std::string& text);
    void showmenu();
    void closemenu();

private:
    friend class Single<UI_GameOver>;
    UI_GameOver() : Screen("ui_gameover.json", 26000) {}
    void initcontrols() override;

    View panel;
};
