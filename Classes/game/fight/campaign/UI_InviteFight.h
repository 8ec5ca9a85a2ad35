#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

namespace eng {
class Label;
}

namespace InviteFight {

// Practice battles.
class UI_InviteFight : public Single<UI_InviteFight> {
public:
    void showMenu();
    void onLabelchanged(eng::Label* label, int value);
    void closeMenu();
    void showSpyReportArmy(int64_t reportId);
};

} // namespace InviteFight
using InviteFight::UI_InviteFight;
