#pragma once

#include "game/data/formulas/powers.h"
#include "game/ui/kit/Screen.h"
#include "game/ui/officer/UI_PlayerAbilityMapSprite.h"

// The chart of the player's eight powers, and their total.
class UI_PlayerAbilityMap : public Single<UI_PlayerAbilityMap>, public Screen {
public:
    void showmenu();
    void closemenu() { unload(); }
    void showPowers(const formulas::Powers& powers);

    // The outer ring stands for the next ten above the greatest power, 100 at most.
    static UI_PlayerAbilityMapSprite::Octagon cornersOf(const formulas::Powers& powers);

private:
    friend class Single<UI_PlayerAbilityMap>;
    UI_PlayerAbilityMap() : Screen("ui_pingjia.json", 6000) {}
    void initcontrols() override {}
    void countplayerability();
    void SetTotalAbility(float total);
};
