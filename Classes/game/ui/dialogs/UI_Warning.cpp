/*
 * Shows numbered message boxes one after another and, apart from them, a strip for the club.
 * showMessageBox() shows a box at once through warningfunction(), or puts it into pendingBoxes
 * while isUp is set. A touch, the end of a notice or withdraw() leads to fadeOut(), whose last
 * step, AfterWarningFadeOut(), fetches the next waiting box. isUp stays true through the fade-out,
 * so a box raised by a confirmed action queues up behind the one that is closing.
 */
#include "game/ui/dialogs/UI_Warning.h"

#include "base/JsonView.h"
#include "game/data/TableReader.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr float FadeTime = 0.2f, NoticeTime = 3;
constexpr eng::Point ArrowPlace{475, -90};
constexpr int ClubTouchTag = 112;
constexpr int No = 82;

// Lines of a conversation, a failed log-in and the names of lost cities come again under the same number;
// none of them may be lost.
constexpr int repeatable[] = {msg::CampaignTalk, msg::IntroductionTalk, msg::AccountUnreachable,
                              msg::OtherCityLost};

// By side: none, Allies, Axis.
constexpr const char* bodies[] = {"ui_hud/bar_chat_bg.png", "ui_hud/al_bar_chat_bg.png",
                                  "ui_hud/ax_bar_chat_bg.png"};
constexpr const char* buttonGrounds[] = {"ui_hud/bar_chat_bg2.png", "ui_hud/al_bar_chat_bg2.png",
                                         "ui_hud/ax_bar_chat_bg2.png"};

} // namespace

eng::UiLayer* UI_Warning::stage() const { return hub().boxLayer; }

// -- Texts

void UI_Warning::LoadWarning() {
    const Json::Value table = readTable("table/messagebox.bct");
    for (JsonView row : JsonView(table))
        insertwarninglist(row["wid"].integer(),
                          {row["wid"].integer(), row["wdesc"].text(), row["wtype"].integer()});
}

void UI_Warning::insertwarninglist(int number, GameWarning record) { warningMap[number] = std::move(record); }

std::string UI_Warning::getWarningText(int number) const {
    const auto record = warningMap.find(number);
    if (record != warningMap.end()) return record->second.wdesc;
    eng::logLine("no such message: %d", number);
    return "";
}

// -- Widgets

UI_Warning::Box UI_Warning::bindBox(int group) const {
    // Both groups carry the same tags inside, so one function binds either copy.
    Box box;
    box.group = ui[group];
    box.dimming = box.group[4663];
    box.panel = box.group[5218];
    box.body = box.panel[12];
    box.portrait = box.body[13];
    box.speaker = box.body[4815];
    box.text = box.body[11];
    box.arrow = box.body[5219];
    box.buttons = box.body[4816];
    box.panel->setOpacity(0);
    return box;
}

void UI_Warning::initcontrols() {
    ui.show();
    box = bindBox(4111);
    yes = box.buttons[81];
    no = box.buttons[82];
    for (const View& target : targets()) target->onTouch(this, &UI_Warning::touchbutton);
    warningcannottouch();
    box.dimming.hide();

    strip = bindBox(5111);
    strip.group.hide();
    strip.buttons.hide();
    strip.portrait->setTouch(false);
    // The body was found by its tag 12 and gets another only now; touchbuttonclub() knows it by
    // the new one.
    strip.body->setTag(ClubTouchTag);
    strip.body->setTouch(true);
    strip.body->onTouch(this, &UI_Warning::touchbuttonclub);
}

void UI_Warning::closemenu() {
    // pendingBoxes is left alone: those boxes follow once the next one shown has faded out.
    unload();
    isUp = false;
}

void UI_Warning::dress(const Box& box, const std::string& speaker, const std::string& text,
                       const std::string& portrait) const {
    box.speaker.text(speaker);
    box.text.text(text);
    box.portrait.picture(portrait);
    const int side = self().getPlayerFaction();
    // With a side outside 0 to 2 the words are set but the pictures stay as they were. Side 1
    // gives al_bar_chat_bg.png and al_bar_chat_bg2.png.
    if (side < 0 || side >= int(std::size(bodies))) return;
    box.body.picture(bodies[side]);
    box.buttons.picture(buttonGrounds[side]);
}

// -- Showing

void UI_Warning::showMessageBox(int number, int kind, const std::string& text, const std::string& speaker,
                                const std::string& portrait, std::function<void()> onYes) {
    eng::textures::dropUnused();
    ++spoken;
    // `*this` is cut down to its BoxSubject, so the box keeps its own copy and later changes to
    // the parameters don't reach it.
    const WarningInfo info{number, kind, text, speaker, portrait, *this, std::move(onYes)};
    if (!isUp) return warningfunction(info);
    const auto waiting = std::ranges::find(pendingBoxes, number, &WarningInfo::number);
    const bool waits = waiting != pendingBoxes.end();
    if (waits && kind == Question) *waiting = info; // it is about what he touched last
    const bool again =
        std::find(std::begin(repeatable), std::end(repeatable), number) != std::end(repeatable);
    // A number that is on screen, even fading out, or already waiting is dropped unless it is
    // repeatable. With 7 up and 9 waiting, another notice 9 adds nothing, while an 8 is queued.
    if (again || (number != currentId() && !waits)) pendingBoxes.push_back(info);
}

// The caller notes `spoken` before giving the order; an unchanged count means that no box or club
// text has come since.
void UI_Warning::sayRefused(int spokenBefore) {
    if (spoken == spokenBefore) say(msg::Failed);
}

void UI_Warning::warningfunction(const WarningInfo& info) {
    if (!load()) return;
    // An unknown kind doesn't count as up, so AfterWarningFadeOut() goes on to the next box.
    isUp = info.kind >= Information && info.kind <= Question;
    current = info;
    const bool hasWords = info.text.find_first_not_of(' ') != std::string::npos; // older texts lack some
    dress(box, info.speaker, hasWords ? info.text : getWarningText(info.number), info.portrait);

    box.panel->stop();
    box.arrow->stop();
    // Stopped halfway through a relative move, the arrow would stay shifted and bob from there.
    box.arrow->setPos(ArrowPlace);
    box.panel.show();
    box.panel->setOpacity(0);
    box.dimming.show(info.kind == Information || info.kind == Question);
    box.arrow.show(info.kind == Information);
    box.buttons.show(info.kind == Question);

    const auto fadeIn = [] { return fadeTo(FadeTime, 255); };
    switch (info.kind) {
    case Information:
        warningcantouch1();
        box.panel->play(fadeIn());
        box.arrow->play(forever(seq({moveBy(0.3f, {0, -10}), moveBy(0.3f, {0, 10})})));
        break;
    case Notice:
        warningcantouch1();
        // When the time runs out the box just fades; a touch before that also runs the action of
        // its number.
        box.panel->play(seq({fadeIn(), wait(NoticeTime), call([this] { fadeOut(); })}));
        break;
    // Yes and no answer only after the fade-in, so a tap during it decides nothing.
    case Question: box.panel->play(seq({fadeIn(), call([this] { warningcantouch2(); })})); break;
    }
}

void UI_Warning::warningcantouch1() {
    box.body->setTouch(true);
    box.portrait->setTouch(true);
}

void UI_Warning::warningcantouch2() {
    yes->setTouch(true);
    no->setTouch(true);
}

std::array<View, 4> UI_Warning::targets() const { return {box.body, box.portrait, yes, no}; }

void UI_Warning::warningcannottouch() {
    for (const View& target : targets()) target->setTouch(false);
}

// The action runs while the box fades out; what it has to say comes after it.
void UI_Warning::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended || !ui) return;
    eng::logLine("touched!!!!!!!!!!");
    fadeOut();
    sender->tag() == No ? doCancel() : doSure();
}

void UI_Warning::fadeOut() {
    // Touches go off at once, so that a second tap can't run the action again. The stop() below
    // drops a notice's pending close or an earlier fade, which would otherwise call
    // AfterWarningFadeOut() a second time.
    warningcannottouch();
    box.panel->stop();
    box.panel->play(seq({fadeTo(FadeTime, 0), call([this] { AfterWarningFadeOut(); })}));
}

void UI_Warning::withdraw(int number) {
    pendingBoxes.remove_if([=](const WarningInfo& info) { return info.number == number; });
    if (isShowing(number)) fadeOut();
}

void UI_Warning::AfterWarningFadeOut() {
    isUp = false;
    while (!isUp && !pendingBoxes.empty()) {
        // Copied before pop_front(), which destroys the element that warningfunction() would
        // otherwise still be reading.
        const WarningInfo next = pendingBoxes.front();
        pendingBoxes.pop_front();
        warningfunction(next);
    }
    if (isUp) return;
    box.panel.hide();
    box.dimming.hide();
    current = {};
}

// -- What an officer says in the club

void UI_Warning::showMessageBoxClub(const std::string& text, const std::string& speaker,
                                    const std::string& portrait) {
    // There is no queue here: a new text takes the place of the one on the strip.
    ++spoken;
    if (!load()) return;
    dress(strip, speaker, text, portrait);
    strip.buttons.hide();
    strip.group.show();
    strip.panel.show();
    strip.panel->stop();
    strip.panel->play(eng::act::fadeIn(FadeTime));
}

void UI_Warning::touchbuttonclub(eng::Widget* sender, int event) {
    if (event != eng::Ended || sender->tag() != ClubTouchTag) return;
    // Back to invisible, so that the next text fades in from nothing.
    strip.panel->setOpacity(0);
    strip.group.hide();
}
