#pragma once

#include "game/ui/kit/PopUp.h"

#include <cstdint>

// Types a number into a screen's label.
class UI_NumberPad : public PopUp<UI_NumberPad> {
public:
    using Heard = std::function<void(int64_t number)>;

    // The number stays from `min` to `max` and begins at `min`. When the pad closes it is written into
    // `target`, which may be nothing, and then the caller hears of it.
    void onclicknumberinputcontrolls(View target, Heard caller, int64_t max, int64_t min);
    void closenumberpadlayout(); // delivers the number
    void closemenu();            // forgets it

private:
    friend class Single<UI_NumberPad>;
    UI_NumberPad() : PopUp("ui_numberpad.json", 20000) {}
    void initcontrols() override;
    void touchbutton(eng::Widget* sender, int event);
    void callfuncclose();
    void dolabelchanged(int64_t number);
    void callback_guide();
    void showValue();

    View pad, closeArea, closeImage, display, target;
    Heard caller;
    int64_t value = 0, min = 0, max = 0;
};
