/*
 * Finds the protection among the player's timers and shows the time left in a small box. While the
 * box is open the adviser stands aside, and closing it lets him go on with the steps that have
 * waited, so showmenu and closemenu must stay paired.
 */
#include "game/ui/tutorial/UI_Newbie.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_NewGuide.h"

// The kind alone isn't enough, since a timer of a state names the state in para1.
bool UI_Newbie::isProtection(const _timer& timer) {
    return timer.kind == TimerState && timer.para1 == StateNewbie;
}

int64_t UI_Newbie::secondsLeft() {
    // The first timer that fits decides. Without one the answer is 0, the same as for a protection
    // that has run out.
    for (const _timer& timer : self().timerList)
        if (isProtection(timer)) return UI_DataSimulate::remainingSeconds(timer.finish);
    return 0;
}

// Days are rounded down: 172799 seconds are 1 day, though one second short of 2. From 86399
// downwards the clock is shown.
std::string UI_Newbie::timeText(int64_t seconds) {
    constexpr int64_t Day = 86400;
    if (seconds < Day) return durationText(seconds);
    return std::to_string(seconds / Day) + " " + text("officer", "day");
}

void UI_Newbie::initcontrols() {
    // The ui is among them, so a touch beside the panel closes the box as well.
    for (const View& closer : {ui, ui["30000/7000"], ui["30000/5000"]}) {
        closer->setTouch(true);
        closer->onTouch(this, &UI_Newbie::touchwidget);
    }
}

void UI_Newbie::touchwidget(eng::Widget*, int event) {
    if (event == eng::Ended) closemenu();
}

void UI_Newbie::showmenu() {
    if (!load()) return;
    // Fills in the time before anything is shown.
    update();
    const View panel = ui[30000];
    CommmonOp::ShowSmallLayoutCommon(panel);
    UI_Commonbg::show3rdmenubg(ui)->setTouch(false); // the ui takes them
    ui.show();
    // Comes only after loading has succeeded. Otherwise the adviser would stand aside for a box
    // that isn't there to be closed.
    UI_NewGuide::getInstance()->standAside(true);
}

void UI_Newbie::update() {
    // When no time is left the text stays as it was.
    if (const int64_t left = secondsLeft(); left > 0) ui["30000/20000"].text(timeText(left));
}

void UI_Newbie::closemenu() {
    // A second call must not reach standAside(false), which would bring the adviser back while
    // something else keeps him aside.
    if (!isLoaded()) return;
    unload();
    UI_NewGuide::getInstance()->standAside(false);
}
