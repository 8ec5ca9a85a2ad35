#pragma once

#include "game/ui/kit/Single.h"

namespace eng {
class Label;
}

// Practice battles against other players.
class UI_InviteFight : public Single<UI_InviteFight> {
public:
    void showMenu();
    void onLabelchanged(eng::Label* label, int value);
    void closeMenu();
};
