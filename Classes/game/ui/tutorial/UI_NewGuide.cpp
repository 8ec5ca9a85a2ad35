/*
 * Runs the lessons as chains of rows in the step table. A screen calls teach, which shows a step's
 * words at once or puts it in the waiting queue while the adviser is busy. The player's touch
 * closes the box, and goOnFrom looks up the row that comes after: it either speaks again or puts
 * an arrow on a widget of another screen. Words count as done as soon as they are shown, an arrow
 * when its widget is touched. Whether ui takes touches doubles as the sign that the adviser is
 * speaking, so showing and hiding must keep it right.
 */
#include "game/ui/tutorial/UI_NewGuide.h"

#include "game/fight/FightSimulator.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/StyledTextLabel.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>
#include <string_view>

using namespace eng::act;

namespace {

// The upper and right edges up to which layRound stretches its outer pieces.
constexpr eng::Size Space{2048, 1536}; // in which areas are given; the screen is its lower left part
// An arrow is found again on its widget by this name. Comparing that child with the one kept in
// arrows tells whether the widget carries the arrow of a given step.
constexpr char ArrowName[] = "guidearrow";

// Asks for the HUD without creating it. While there is none the View is empty, and showGuideArrow
// then does nothing.
View hudButton(int tag) { return HUD::existing() ? HUD::existing()->control(tag) : View(); }

// The number is the key in the player's help information: "guide44" gives 44. A word of five
// letters or fewer gives 0, and so does one without digits after the fifth. The first five letters
// themselves aren't compared.
int numberOf(const std::string& step) {
    constexpr size_t Word = 5; // "guide"
    return step.size() > Word ? atoi(step.c_str() + Word) : 0;
}

} // namespace

namespace step {
namespace {

// following passes over the rows by Battle, and goOnFrom hands the fight the rows that aren't by
// Adviser. A row by Both therefore reaches both.
enum Speaker { Adviser, Battle, Both };
// Within: the upper half of a building site's picture is sky, behind which the neighbours stand.
enum Corner { Right = 1, Below = 2, Within = 4 };
using Widget = View (*)(const std::string& step);

// A row of the table. The designators in STEPS must keep the order of these fields, or the rows
// don't compile. Text that a row leaves out is "" and not null, so it can be compared and its
// first letter read without a check.
struct Step {
    // The key of the row, unique in the table.
    const char* word = "";
    // after links the chains that run by themselves. needs only holds a step back: while it isn't
    // done the step is neither shown nor marked, so a later try can succeed.
    const char *after = "", *needs = "";
    // Called at the moment of pointing, as the widget may not exist before. Null means that the
    // step following by itself is spoken.
    Widget at = nullptr;
    Speaker by = Adviser;
    Widget back = nullptr;
    // The span in which pointBack leads back to the step. The step's own completion ends it too,
    // so until is needed only where another step ends it earlier.
    const char *begun = "", *until = "";
    // Corner bits joined with |, 0 for the corner worked out from the widget's place.
    int stands = 0;
    // Measured in Space from the lower left. A width of 0 means that the step has no bright area.
    struct Area {
        int x, y, width, height;
    } bright{};
};

// The tag is a template argument so that a row can hold a plain function pointer, which a
// constexpr table allows.
template<int Tag> View onHud(const std::string&) { return hudButton(Tag); }
// The screen picks the widget by the step's word, so one screen can serve several rows, as
// UI_ArmyFactory does for FirstUnit and HasteButton.
template<class S> View inside(const std::string& step) { return S::getInstance()->guideWidget(step); }
View reportsButton(const std::string&) {
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    return reports ? reports->panel.switchButton : View();
}

// Drops the name and keeps the word with the designators. STEP(WhatBuildingsDo, "guide2", .after =
// Welcome) becomes {.word = "guide2", .after = Welcome}, where Welcome is the constant from
// steps.h. The commas inside a .bright list split the macro's arguments, but __VA_ARGS__ joins
// them again.
#define ROW(name, id, ...) {.word = id, __VA_ARGS__},
constexpr Step rows[] = {STEPS(ROW)};
#undef ROW

// Goes through string_view to compare the letters; two pointers to equal words could differ.
constexpr bool isAlone(const Step& row) {
    return std::ranges::count(rows, std::string_view(row.word), &Step::word) == 1;
}
// Two steps with one word would share their record, so that doing one would finish the other. The
// build stops instead.
static_assert(std::ranges::all_of(rows, isAlone), "a step has the word of another");

// A word that isn't in the table gets an empty row: nothing needed, no bright area. The row is
// static because the callers keep a reference to it.
const Step& rowOf(const std::string& word) {
    static constexpr Step unknown{};
    const Step* row = std::ranges::find(rows, word, &Step::word);
    return row == std::end(rows) ? unknown : *row;
}

// What the adviser says or points at by himself when the player has read a step.
const Step* following(const std::string& word) {
    // The first fitting row in the order of the table wins. After BothAct come TurnAndTime and
    // TurnSign; TurnSign is by Battle, so TurnAndTime is the answer.
    const Step* next =
        std::ranges::find_if(rows, [&](const Step& row) { return row.after == word && row.by != Battle; });
    return next == std::end(rows) ? nullptr : next;
}

} // namespace
} // namespace step

eng::UiLayer* UI_NewGuide::stage() const { return hub().boxLayer; }

// Leaves the screen loaded but silent: the box and both shades are hidden until showNewGuide or
// showGuideArrow needs them.
void UI_NewGuide::initcontrols() {
    ui.show();
    // isSpeaking reads this. Left on, it would make teach queue its steps with no box to touch
    // that could release them.
    ui->setTouch(false);
    fullScreen = ui[5519];
    textBox = ui[4533];
    frame = textBox[4534];
    area = ui[1000];
    // The tags 1001 to 1008 must follow the order in which layRound deals out the places: column
    // by column from the left, each from the bottom, without the middle.
    for (int i = 0; i < 8; ++i) pieces[i] = area[1001 + i];
    for (const View& part : {fullScreen, area, textBox}) part.hide();
    for (const View& read : {fullScreen, area, textBox}) read->onTouch(this, &UI_NewGuide::guidetouch);
    current.clear();
    // Down and up by the same 10, so that the mark doesn't drift however long it plays.
    textBox[5240]->play(forever(seq({moveBy(0.3f, {0, -10}), moveBy(0.3f, {0, 10})})));
}

// Steps still waiting are dropped without being marked, so a screen can teach them again later.
void UI_NewGuide::closemenu() {
    unload();
    arrows.clear();
    waiting.clear();
}

// -- What is done

bool UI_NewGuide::getMGuideFlag(const std::string& step) const {
    // The answer comes from the player's record; localFlags has no say in it.
    return self().checkHelpInfo(numberOf(step));
}

bool UI_NewGuide::isMet(const std::string& need) const { return need.empty() || getMGuideFlag(need); }

void UI_NewGuide::setMGuideFlag(const std::string& step) { self().addHelpInfo(numberOf(step)); }

// -- The adviser's words

void UI_NewGuide::teach(const std::string& step) {
    // Only a step that is neither done nor queued is added, so the queue holds no step twice. It
    // is checked again when its turn comes, as it may have been done meanwhile.
    if (isSpeaking() || isAside) {
        if (!getMGuideFlag(step) && !std::ranges::count(waiting, step)) waiting.push_back(step);
        return;
    }
    if (!getMGuideFlag(step)) return showNewGuide(step);
    std::string heard = step;
    // Walks along the chain to the last words already heard. With guide1, guide2 and guide44 done
    // and the arrow guide3 not, teaching guide1 moves on to guide44 and stops, because guide3 has
    // a widget to point at.
    const step::Step* next = step::following(heard);
    for (; next && !next->at && getMGuideFlag(next->word); next = step::following(heard)) heard = next->word;
    // The chain has ended, or its arrow has been followed: nothing is left to repeat.
    if (!next || getMGuideFlag(next->word)) return;
    // An arrow that was put up before is only set right on its widget. Otherwise the last words
    // heard are shown again, and the touch that closes them leads on to the next step.
    arrows.contains(next->word) ? showGuideArrow(next->at(next->word), next->word) : showNewGuide(heard);
}

void UI_NewGuide::showNewGuide(const std::string& step) {
    constexpr float Delay = 0.3f;
    const step::Step& row = step::rowOf(step);
    // This return and the two below come before the step is marked, so it remains to be learned.
    if (!isMet(row.needs)) return;
    if (step == step::GoodsToFetch && !hudButton(HUD::Mining).shown()) return; // it waits for the map
    if (!show()) return;
    current = step;
    // From here on isSpeaking is true, and what other screens teach goes into the queue.
    ui->setTouch(true);
    area->setTouch(false);
    // Removes a delayed call from an earlier step, so that the words come in once and at the right
    // time.
    textBox->stop();
    textBox->play(after(Delay, [this] { showtextin(); }));

    const int side = self().getPlayerFaction();
    textBox.picture(side == 1 ? "ui_hud/al_bar_chat_bg.png" : "ui_hud/ax_bar_chat_bg.png");
    textBox[5239].picture(sidePicture("background/adviser"));
    const auto& [x, y, width, height] = row.bright;
    // A row without an area takes the touches of the whole screen. OwnSide has {0, 0, 960, 1080},
    // so it goes by mode 1: the left 960 stay bright and the rest is darkened.
    showguidearea(x, y, width, height, width ? 1 : 3);
    // The fight stands still while the adviser explains it; goOnFrom lets it run again after
    // WatchThem and after LeadThemOn.
    if (step == step::OwnSide) FightSimulator::getInstance()->guidePause = true;
    writeLines(step);
    // Marked when shown, not when touched away. Who leaves in between is helped by teach, which
    // repeats the last words heard of an unfinished chain.
    setMGuideFlag(step);
}

// Creates the keys guide1 to guide72. Steps with higher numbers have no local flag.
void UI_NewGuide::SetDefaultMap() {
    constexpr int LocalSteps = 72;
    for (int i = 1; i <= LocalSteps; ++i) localFlags["guide" + std::to_string(i)] = false;
}

void UI_NewGuide::LoadAllFlag() {
    // Must come first: the loop below reads only the settings whose keys are in the map.
    SetDefaultMap();
    for (auto& [step, done] : localFlags) done = eng::store::getBool(step.c_str());
}

// The comparison gives 0 or 1 and so steps over a leading $. A run of nothing but $ reads the
// closing zero, which is no word. The cast is needed because isalnum is undefined for negative
// values, which the bytes of UTF-8 text can have as char.
static bool beginsWithWord(const std::string& run) { return isalnum(uint8_t(run[run.starts_with('$')])); }

// A step's texts flow on, one after the other, each in its colour.
void UI_NewGuide::writeLines(const std::string& step) {
    constexpr eng::Color Plain{223, 223, 223}, Marked{255, 160, 0};
    constexpr float Letters = 34;
    // The label of the step before would otherwise stay under the new one.
    lines.remove();
    auto* styled = StyledTextLabel::create();
    lines = styled;
    lines->setAnchor({0, 1});
    // The label takes its size and place from frame, so moving the frame in the layout moves the
    // text.
    lines->setSize(frame->size());
    lines->setPos(frame->pos());
    // Hidden until showtextin brings it in together with the box.
    lines.hide();
    std::vector<std::string> runs;
    // Looks up guide1-1 to guide1-9 for guide1. A text of one space counts as absent and is passed
    // over, so a gap in the numbers doesn't cut off the later texts.
    for (int i = 1; i <= 9; ++i)
        if (std::string words = text("guide", step + "-" + std::to_string(i)); words != " ")
            runs.push_back(std::move(words));
    for (size_t i = 0; i < runs.size(); ++i) {
        const bool marked = runs[i].starts_with('$');
        // marked counts as 1 here, which cuts off the $ sign.
        std::string words = runs[i].substr(marked);
        // Puts a space between two runs only where the next begins with a letter or digit.
        // "Touch", "$Build" and "." become "Touch Build.": the first gets a space, the second none
        // before the full stop, and the last never gets one.
        if (i + 1 < runs.size() && beginsWithWord(runs[i + 1]) && !words.ends_with(' ')) words += ' ';
        styled->pushBackElement(
            StyledTextSpan::create(1, marked ? Marked : Plain, 255, words, "Helvetica", Letters));
    }
    textBox->addChild(styled);
}

// Ends the speaking but doesn't go on to another step; guidetouch does that.
void UI_NewGuide::hideNewGuide() {
    ui->setTouch(false);
    area->setTouch(false);
    // Stops words that are still delayed, which would otherwise open the box again after it was
    // closed.
    textBox->stop();
    showtextout();
    hideguide();
}

void UI_NewGuide::showtextin() {
    area->setTouch(true);
    textBox.show();
    lines.show();
}

void UI_NewGuide::showtextout() {
    textBox.hide();
    lines.hide();
}

// The order matters. Hiding first ends the speaking, without which teachWaiting would do nothing.
// The step's own chain then goes on before the queue, so a lesson isn't broken up by others.
void UI_NewGuide::guidetouch(eng::Widget*, int event) {
    if (event != eng::Ended || !textBox.shown()) return; // an impatient finger skips nothing unread
    hideNewGuide();
    // A copy, because showing another step overwrites current while goOnFrom still holds a
    // reference to its argument.
    goOnFrom(std::string(current));
    teachWaiting();
}

void UI_NewGuide::standAside(bool aside) {
    // Set before teachWaiting runs, since teach queues everything while this is true.
    isAside = aside;
    // A step that is being read is hidden, not closed, and is there again when the adviser
    // returns.
    ui.show(!aside);
    if (!aside) teachWaiting();
}

// Goes on past steps that show nothing, such as those done meanwhile, and stops at the first that
// speaks. It must run only while the adviser isn't standing aside: teach would put an unread step
// back, and the loop would not end.
void UI_NewGuide::teachWaiting() {
    while (!isSpeaking() && !waiting.empty()) {
        // Copied, as pop_front destroys the element.
        const std::string step = waiting.front();
        waiting.pop_front();
        teach(step);
    }
}

// Words that follow are shown even if they were heard before, so a repeated chain runs through to
// its end. An arrow comes only while its step isn't done.
void UI_NewGuide::goOnFrom(const std::string& step) {
    // The fight goes first: its arrow would take away the shade of the next step.
    for (const step::Step& row : step::rows)
        if (row.after == step && row.by != step::Adviser) FightSimulator::getInstance()->DoNewGuide(row.word);
    // The player has read the last words before the armies move, so the pause set at OwnSide or
    // later by the fight ends here.
    if (step == step::WatchThem || step == step::LeadThemOn)
        FightSimulator::getInstance()->guidePause = false;
    const step::Step* next = step::following(step);
    if (!next) return;
    if (!next->at) return showNewGuide(next->word);
    if (!getMGuideFlag(next->word)) showGuideArrow(next->at(next->word), next->word);
}

// -- The area that stays bright

void UI_NewGuide::showguidearea(int x, int y, int width, int height, int mode) {
    if (mode == 3) {
        area.hide(); // an arrow may have left it open: it would swallow the touch
        fullScreen.show();
        return;
    }
    if (mode == 1 || mode == 2) {
        area->setTouch(mode == 1);
        // In mode 2 the pieces keep their places but can't be seen.
        for (const View& piece : pieces) piece->setOpacity(mode == 1 ? 100 : 0);
    }
    area.show();
    layRound(pieces, {float(x), float(y), float(width), float(height)});
}

// The edges cut the space into three columns and three rows, and the pieces fill the fields round
// the middle one. For the hole {250, 830, 260, 90} x is 0, 250, 510, 2048 and y is 0, 830, 920,
// 1536. Piece 3, in column 1 and row 0, lies at (250, 0) with the size 260 by 830, just below the
// hole. A hole at the left edge gives the first three pieces no width.
void UI_NewGuide::layRound(const View (&pieces)[8], const eng::Rect& hole) {
    const float x[] = {0, hole.x, hole.x + hole.w, Space.w}, y[] = {0, hole.y, hole.y + hole.h, Space.h};
    // Read in pairs, column and row of a piece. The pair 1, 1 is left out, as it is the hole.
    static constexpr int columns[] = {0, 0, 0, 1, 1, 2, 2, 2}, rows[] = {0, 1, 2, 0, 2, 0, 1, 2};
    for (int i = 0; i < 8; ++i) {
        const int column = columns[i], row = rows[i];
        pieces[i].show();
        pieces[i]->setPos({x[column], y[row]});
        pieces[i]->setSize({x[column + 1] - x[column], y[row + 1] - y[row]});
    }
}

void UI_NewGuide::hideguide() {
    area.hide();
    fullScreen.hide();
}

// -- Arrows

void UI_NewGuide::showGuideArrow(View widget, const std::string& step) {
    // The widget's screen isn't there. Nothing is recorded, so a later call can still place the
    // arrow.
    if (!widget) return;
    // Both steps point at the same button. QuestsAgain goes on from where QuestsButton is done,
    // and pointBack tests just that.
    if (step == step::QuestsAgain) setMGuideFlag(step::QuestsButton);
    const step::Step& row = step::rowOf(step);
    if (!isMet(row.needs)) return;
    // While the adviser speaks the shade belongs to his words and must stay. Otherwise what an
    // earlier step left is cleared.
    if (!isSpeaking()) hideguide();
    const auto& [x, y, width, height] = row.bright;
    if (width && !isSpeaking() && show()) showguidearea(x, y, width, height, 2);

    eng::Ptr<eng::Node>& arrow = arrows[step];
    // An arrow that already plays on this widget isn't made anew, which would start its movement
    // over.
    if (arrow && arrow == widget->child(ArrowName)) return;
    if (arrow) arrow->detach(); // it pointed at another widget
    auto* image = eng::make<eng::ImageView>();
    arrow = image;

    // It stands at the corner that faces the middle of the screen.
    const eng::Point at = widget->worldPos(), anchor = widget->anchor();
    // In the right half of the space the arrow goes to the widget's left edge, and the other way
    // round. The Right bit forces the right edge.
    const bool right = at.x >= 1024 && !(row.stands & step::Right);
    // A widget high on the screen gets its arrow at the lower edge, as does one with the Below
    // bit.
    const bool upper = at.y >= 758 || row.stands & step::Below;
    // Counts the widget's corners clockwise: 1 is the upper right, 2 the lower right, 3 the lower
    // left, 4 the upper left. The rotation below follows from it: 45, 135, 225 and 315 degrees.
    const int corner = right ? (upper ? 3 : 4) : (upper ? 2 : 1);
    image->load("loading/guidearrow.png");
    image->setRotation(float(corner * 90 - 45));
    // Half the height in place of the top edge. It has no effect when the arrow stands at the
    // lower edge.
    const float top = row.stands & step::Within ? 0.5f : 1;
    // Measured from the widget's anchor. With a width of 200 and an anchor of 0.5, the right edge
    // is at 200 * (1 - 0.5) = 100 and the left one at -100.
    image->setPos(
        {widget->size().w * ((right ? 0 : 1) - anchor.x), widget->size().h * ((upper ? 0 : top) - anchor.y)});
    // Points outward from the chosen corner, so the arrow swings away from the widget and back.
    const eng::Point away{right ? -14.f : 14.f, upper ? -14.f : 14.f};
    image->play(forever(seq({moveBy(0.3f, away), moveBy(0.3f, away * -1)})));
    image->setName(ArrowName);
    widget->addChild(image);
}

void UI_NewGuide::pointBack() {
    for (const step::Step& row : step::rows) {
        // The first of the three that is given. FirstHouse says only .needs and so begins with
        // BuildButton; ReportsButton has only .after and begins with TroopSetsOut.
        const char* begun = *row.begun ? row.begun : *row.needs ? row.needs : row.after;
        // Passes over steps without a button to lead back, lessons not yet begun, and steps
        // already done.
        if (!row.back || !getMGuideFlag(begun) || getMGuideFlag(row.word)) continue;
        if (*row.until && getMGuideFlag(row.until)) continue;
        const View button = row.back(row.word);
        showGuideArrow(button, row.word);
        // A button on the manage panel needs the panel's buttons brought out, or its arrow would
        // not be in view.
        if (button && button.parent() == hudButton(HUD::ManagePanel))
            HUD::getInstance()->ShowCityManageButtons();
    }
}

void UI_NewGuide::withdrawGuideArrow(View widget, const std::string& step) {
    const auto recorded = arrows.find(step);
    // Takes away just the arrow recorded for this step. If the widget carries that of another
    // step, both the arrow and the records stay.
    if (recorded == arrows.end() || !widget || widget->child(ArrowName) != recorded->second) return;
    recorded->second->detach();
    arrows.erase(recorded);
}

// Screens may call this at any touch of the widget. Without a record of the step, or without an
// arrow on the widget, the touch teaches nothing and the step stays open.
void UI_NewGuide::GuideArrowIsClicked(View widget, const std::string& step) {
    const auto recorded = arrows.find(step);
    eng::Node* carried = widget ? widget->child(ArrowName) : nullptr;
    if (recorded == arrows.end() || !carried) return;
    // The arrow on the widget can belong to another step that points at it too. It then stays for
    // that step, while this one is still recorded as done.
    if (carried == recorded->second) carried->detach();
    arrows.erase(recorded);
    setMGuideFlag(step);
}
