#pragma once

#include "game/ui/kit/Single.h"

// The policies of a city and of the player.
class UI_Policy : public Single<UI_Policy> {
public:
    void showmenubytype(int type);
    void onrefreshtimer();
    void DoUseAfterBuy();
    void DoCancelPolicy();
    void update();
    void closemenu();

    int chosenPolicy = 0;
    int currentPolicy = 0; // the one last asked to cancel
    bool usesAfterBuy = false;
};
