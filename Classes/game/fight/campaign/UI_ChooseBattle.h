#pragma once

#include "game/ui/kit/Screen.h"

// The campaign of the player's side: its chapters, their battles, and what one of them is about.
class UI_ChooseBattle : public Single<UI_ChooseBattle>, public Screen {
public:
    void showmenu();
    void closemenu();

private:
    friend class Single<UI_ChooseBattle>;
    UI_ChooseBattle() : Screen("ui_zhanyi.json", 5000) {}
    void initcontrols() override;

    void setBattleList();
    void showChapter(View panel, int firstBattle);
    void showStage(View row, int battle);
    void touchbattle(int battle);
    void setBattleDetail();

    Rows chapters, rewards;
    int chosenBattle = 0;
};
