#pragma once

#include "game/ui/Single.h"

#include <cstdint>

namespace eng {
class Label;
}

// Types a number into a screen's label.
class UI_NumberPad : public Single<UI_NumberPad> {
public:
    void onclicknumberinputcontrolls(eng::Label* label, int caller, int64_t max, int64_t min);
    void closemenu();
};
