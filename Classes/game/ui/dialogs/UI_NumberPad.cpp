/*
 * Edits one number with keys and hands it over when the pad closes. Each key changes value, which
 * is cut to max and displayed at once. Closing runs in steps: closenumberpadlayout locks the keys
 * and fades, callfuncclose applies min and writes the label, and dolabelchanged unloads the pad
 * before it tells the caller. The numbered tutorial is moved along at the opening, by certain keys
 * and at the close.
 */
#include "game/ui/dialogs/UI_NumberPad.h"

#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"

#include <algorithm>

using namespace eng::act;

namespace {

// The keys by their tags; 1 to 9 are the digits.
enum Key { Zero = 10, Delete, Confirm, Most, Clear, Thousand, Million, KeyCount = 16 };

constexpr int KeysStep = 56; // of the numbered tutorial

} // namespace

void UI_NumberPad::initcontrols() {
    pad = ui[10000];
    display = pad["20000/2"];
    closeArea = ui[3];
    closeImage = closeArea[1];
    closeImage->setTouchBeginNeedAE(true);
    closeImage.onTap([this] { closenumberpadlayout(); });
    for (int key = 1; key <= KeyCount; ++key) pad[key]->onTouch(this, &UI_NumberPad::touchbutton);
}

void UI_NumberPad::onclicknumberinputcontrolls(View label, Heard opener, int64_t most, int64_t least) {
    unload(); // one that is still closing
    if (!show()) return;
    target = label;
    caller = std::move(opener);
    max = std::max<int64_t>(most, 0); // a store may be in debt
    value = min = least;
    showValue();
    for (const View& part : {pad, closeArea}) part->setOpacity(0);
    closeArea->play(fadeIn(0.2f));
    pad->setScale(0.7f);
    pad->play(seq(
        {both({scaleTo(0.2f, 1.1f), fadeIn(0.2f)}), scaleTo(0.05f, 1), call([this] { callback_guide(); })}));
}

void UI_NumberPad::showValue() { display.text(value); }

void UI_NumberPad::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    const int key = sender->tag();
    const auto append = [this](int64_t factor, int digit = 0) {
        // Tests before multiplying, so that a long number can't overflow; what wouldn't fit in 64
        // bits becomes max. With max 500, 45 and the key 7 give 457, and one more digit ends at
        // 500.
        value = value > (INT64_MAX - digit) / factor ? max : value * factor + digit;
    };
    switch (key) {
    case Zero: append(10); break;
    case Delete: value /= 10; break;
    // The number is delivered after the fade, so the lines below still find the pad loaded.
    case Confirm: closenumberpadlayout(); break;
    case Most: value = max; break;
    case Clear: value = 0; break;
    case Thousand: append(1000); break;
    case Million: append(1000000); break;
    default: append(10, key);
    }
    value = std::min(value, max);
    showValue();

    UI_Guide* guide = UI_Guide::existing();
    if (!guide || guide->getguideid() != KeysStep) return;
    // The tutorial has the player type 1, then 0, then confirm; other keys don't move its pointer.
    if (key == 1) guide->showguide(pad[Zero]);
    if (key == Zero) {
        guide->finishguide();
        guide->showguide(pad[Confirm]);
    }
}

void UI_NumberPad::closenumberpadlayout() {
    // A second tap during the fade would deliver the number twice, and a digit would still change
    // it.
    for (int key = 1; key <= KeyCount; ++key) pad[key]->setTouch(false);
    closeImage->setTouch(false);
    closeArea->play(fadeOut(0.2f));
    pad->play(both({fadeOut(0.2f), scaleTo(0.2f, 0.7f)}));
    // A little longer than the fade of 0.2 seconds, so that it can finish.
    later(0.25f, [this] { callfuncclose(); });
}

void UI_NumberPad::callfuncclose() {
    ui.hide();
    // The lower bound waits until now because typing passes through smaller numbers: with min 100,
    // 250 begins as 2.
    value = std::max(value, min);
    target.text(value);
    callback_guide();
    dolabelchanged(value);
}

void UI_NumberPad::dolabelchanged(int64_t number) {
    // Taken out first, because closemenu clears caller.
    const Heard heard = std::move(caller);
    closemenu(); // whoever hears of the number may open the pad again
    if (heard) heard(number);
}

void UI_NumberPad::callback_guide() {
    UI_Guide* guide = UI_Guide::existing();
    if (!guide) return;
    if (guide->getguideid() == KeysStep) guide->showguide(pad[1]);
    if (guide->getguideid() == KeysStep + 1) guide->finishguide();
}

void UI_NumberPad::closemenu() {
    unload();
    target = nullptr;
    caller = nullptr;
    value = min = max = 0;
}
