/*
 * Leads the player through the numbered steps of the tutorial. Other screens hand showguide the
 * widget of the current step; it lays eight pieces round that widget and puts a speech box beside
 * it. finishguide moves on to the next step and saves it, so it has to come before the showguide
 * of that step. Some steps are finished by a touch anywhere, which guidetouch receives, others by
 * the widget itself.
 */
#include "game/ui/tutorial/UI_Guide.h"

#include "game/intel/IntelligenceSystem.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/tutorial/UI_NewGuide.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr int LastStep = 88;
constexpr float SpaceWidth = 2048, SpaceHeight = 1536;
constexpr eng::Point HandPlace{0, 270};

} // namespace

// A tutorial that was left half done isn't taken up again.
UI_Guide::UI_Guide() : Screen("ui_guide.json", 90000) {
    step = UI_Setting::getInstance()->loadguardid();
    if (step == 1) {
        // Only a tutorial still at its first step gets its screen loaded.
        load();
    } else if (step != 0) {
        abandoned = true;
        step = 0;
        UI_Setting::getInstance()->saveguardid(step);
    }
}

void UI_Guide::initcontrols() {
    area = ui[1000];
    area->onTouch(this, &UI_Guide::guidetouch);
    for (int i = 0; i < 8; ++i) pieces[i] = area[1001 + i];
    const auto bind = [this](int box, int hand, int text) {
        const View image = area[box];
        return Speech{image, image[hand], image[text]};
    };
    left = bind(1011, 1010, 1012);
    right = bind(1021, 1020, 1022);
}

// Not a mere question: as long as setguidemodeflag hasn't been called, asking sets the step to 0
// and saves that.
bool UI_Guide::isguiding() {
    if (guiding) return step != 0;
    step = 0;
    UI_Setting::getInstance()->saveguardid(step);
    return false;
}

void UI_Guide::showguide(View widget) {
    const GameGuide* record = tables().GetGameGuideByID(step);
    if (!step || !guiding || !ui || !widget || !record) return;
    ui.show();
    area.show();

    const eng::Size size = widget->size();
    // The lower left corner, whatever the anchor: a widget of 200 by 100 at (500, 400) with its
    // anchor in the middle gives (400, 350).
    const eng::Point corner =
        widget->worldPos() - eng::Point{size.w * widget->anchor().x, size.h * widget->anchor().y};
    UI_NewGuide::layRound(pieces, {corner.x, corner.y, size.w, size.h});

    const bool overAll = step == 67 || step == 70 || step == 77;
    // The box goes where there is more room. With that widget 400 are free on the left and 1448 on
    // the right, so it stands on the right, at x 870.
    const bool onLeft = overAll || corner.x > SpaceWidth - corner.x - size.w;
    const Speech &speech = onLeft ? left : right, &other = onLeft ? right : left;
    other.box.hide();
    const float middle = corner.y + size.h / 2;
    speak(speech,
          overAll  ? eng::Point{1024, 768}
          : onLeft ? eng::Point{corner.x - 270, middle}
                   : eng::Point{corner.x + size.w + 270, middle},
          record->text, !overAll && record->finish == 1);

    const bool anywhere = record->finish == 0; // else only the widget itself answers
    area->setTouch(anywhere);
    // The pieces catch touches around the widget while the area lets them through, or the other
    // way round.
    for (const View& piece : pieces) piece->setTouch(!anywhere);
}

// The boxes stand on their side, so that "up" leads from them to the widget.
void UI_Guide::speak(const Speech& speech, eng::Point at, const std::string& text, bool withHand) {
    // Measured in bytes, not letters. A text of 100 bytes gets 230, which keeps the middle of the
    // box between y 125 and 955.
    const float height = text.size() <= 81 ? 130 : text.size() <= 120 ? 230 : 330;
    speech.box->setSize({height, 330});
    speech.box->setPos({std::clamp(at.x, 175.f, 1745.f),
                        std::clamp(at.y, height / 2 + 10, 1070 - height / 2)}); // on the screen
    speech.box.show();
    speech.text->setSize({300, height - 30});
    speech.text.text(text);
    // The bobbing is relative, so a second one on top of the first would add to it.
    speech.hand->stop();
    speech.hand.show(withHand);
    speech.hand->play(forever(seq({moveBy(0.5f, {0, 15}), moveBy(0.5f, {0, -15})})));
}

void UI_Guide::hideguide() {
    // An empty hole in the far corner; piece 0 is the one that isn't hidden.
    UI_NewGuide::layRound(pieces, {SpaceWidth, SpaceHeight, 0, 0});
    for (int i = 1; i < 8; ++i) pieces[i].hide();
    left.box.hide();
    right.box.hide();
}

void UI_Guide::finishguide() {
    if (!step) return;
    // The bobbing may have been cut off midway, so the hands go back to their place.
    for (const Speech* speech : {&left, &right}) speech->hand->setPos(HandPlace);
    if (step == LastStep) ui.hide();
    step = step == LastStep ? 0 : step + 1;
    UI_Setting::getInstance()->saveguardid(step);
    if (!step) say(msg::TutorialComplete, Information);
}

void UI_Guide::guidetouch(eng::Widget*, int event) {
    if (event != eng::Ended) return;
    // The widget is looked up before finishguide runs: at step 39 it is found under "39" and then
    // shown with the text of step 40.
    const auto goOnAt = [this](View widget) {
        finishguide();
        showguide(widget);
    };
    switch (step) {
    case 5:
    case 64: return UI_Quest::getInstance()->guidemode();
    case 39: return goOnAt(UI_Club::getInstance()->guideWidget("39"));
    case 43: return goOnAt(silingbuMenu::getInstance()->guideWidget("43"));
    case 45: return finishguide();
    case 47:
        finishguide();
        // The next step isn't shown here; its widget is only made touchable.
        View(silingbuMenu::getInstance()->guideWidget("47"))->setTouch(true);
        return;
    case 67: return UIMarch::getInstance()->callback_guide();
    case 77:
        if (IntelligenceSystem* reports = IntelligenceSystem::GetInstance()) reports->onTutorialFinal();
    }
}
