#pragma once

#include "game/ui/kit/Single.h"

// The briefing of a campaign battle.
class UI_Battle : public Single<UI_Battle> {
public:
    void beginbattle(int battle);
    void startbattlefight();
    void showDialogue();
    void closebattlelayout();
    void finishBattleFight(bool won);
    void showBattleEnding();
    void wingame();
    void refresh();

    bool battlelayoutopen = false;
};
