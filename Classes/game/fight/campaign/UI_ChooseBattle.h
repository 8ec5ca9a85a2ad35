#pragma once

#include "game/ui/kit/Single.h"

// The list of campaign battles.
class UI_ChooseBattle : public Single<UI_ChooseBattle> {
public:
    void showmenu();
    void closemenu();
};
