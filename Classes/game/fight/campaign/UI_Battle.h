#pragma once

#include "game/ui/kit/Single.h"

// The briefing of a campaign battle.
class UI_Battle : public Single<UI_Battle> {
public:
    void beginbattle(int battle);
    void startbattlefight();
    void showDialogue();
    void closebattlelayout();

    bool battlelayoutopen = false;
};
