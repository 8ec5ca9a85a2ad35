#pragma once

#include "game/ui/Single.h"

// Practice battles against other players.
class UI_InviteFight : public Single<UI_InviteFight> {
public:
    void showMenu();
    void onLabelchanged(int label, int value);
    void closeMenu();
};
