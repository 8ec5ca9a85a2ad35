#pragma once

#include "game/ui/kit/PopUp.h"

#include <cstdint>
#include <string>

struct _timer;

// Tells how long the protection of newcomers lasts. A touch closes it.
class UI_Newbie : public PopUp<UI_Newbie> {
public:
    void showmenu();
    void update();
    void closemenu();

    static bool isProtection(const _timer& timer);
    static int64_t secondsLeft();                 // of the own protection, 0 or less when it is over
    static std::string timeText(int64_t seconds); // whole days, or the clock on the last one

private:
    friend class Single<UI_Newbie>;
    UI_Newbie() : PopUp("ui_newprotect.json", 6000) {}
    void initcontrols() override;
    void touchwidget(eng::Widget* sender, int event);
};
