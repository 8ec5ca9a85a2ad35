#pragma once

#include "engine/ui/Label.h"
#include "game/ui/kit/Screen.h"
#include "game/ui/kit/Single.h"

#include <cstdint>

// Types a number into a screen's label.
class UI_NumberPad : public Single<UI_NumberPad>, public Screen {
public:
    // Who opens the pad, and so hears of the number.
    enum Caller {
        ForMap = 0, // nobody hears
        ForMarch,
        ForArmyFactory,
        ForWall,
        ForInviteFight,
        ForTrade = 6,
        ForDonation,
        ForDonationToo, // nobody hears
        ForTax,
        ForTransport,
        ForCapital,
        ForItems = 13, // nobody hears
        ForMarchResources,
        ForGovernment,
        ForAssistant,
        ForSpeedUp
    };

    // The number stays from `min` to `max` and begins at `min`.
    void onclicknumberinputcontrolls(eng::Label* target, int caller, int64_t max, int64_t min);
    void closenumberpadlayout(); // delivers the number
    void closemenu();            // forgets it

private:
    friend class Single<UI_NumberPad>;
    UI_NumberPad() : Screen("ui_numberpad.json", 20000) {}
    void initcontrols() override;
    void touchbutton(eng::Widget* sender, int event);
    void callfuncclose();
    void dolabelchanged(eng::Label* label);
    void callback_guide();
    void showValue();

    eng::Widget *pad = nullptr, *closeArea = nullptr, *closeImage = nullptr;
    eng::Label* display = nullptr;
    eng::Ptr<eng::Label> target;
    int caller = ForMap;
    int64_t value = 0, min = 0, max = 0;
};
