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

#include <algorithm>

using namespace eng::act;

namespace {

constexpr eng::Size Space{2048, 1536}; // in which areas are given; the screen is its lower left part
constexpr char ArrowName[] = "guidearrow";

// A step, or the arrow of one, shows only after another is done.
const std::map<std::string, std::string> needed = {
    {"guide57", "guide20"}, {"guide49", "guide59"}, {"guide52", "guide51"}, {"guide60", "guide61"},
    {"guide6", "guide64"},  {"guide50", "guide69"}, {"guide56", "guide55"}, {"guide40", "guide132"}};
const std::map<std::string, std::string> neededByArrow = {
    {"guide63", "guide3"}, {"guide69", "guide68"}, {"guide62", "guide69"}, {"guide139", "guide138"}};

// What follows a step once the player has read it.
const std::map<std::string, std::string> nextStep = {
    {"guide1", "guide2"},     {"guide2", "guide44"},    {"guide7", "guide8"},     {"guide9", "guide10"},
    {"guide10", "guide11"},   {"guide16", "guide17"},   {"guide21", "guide46"},   {"guide46", "guide23"},
    {"guide27", "guide47"},   {"guide35", "guide36"},   {"guide37", "guide38"},   {"guide38", "guide67"},
    {"guide57", "guide66"},   {"guide5", "guide54"},    {"guide101", "guide102"}, {"guide102", "guide103"},
    {"guide103", "guide104"}, {"guide104", "guide105"}, {"guide105", "guide107"}, {"guide113", "guide114"},
    {"guide115", "guide116"}, {"guide116", "guide117"}, {"guide41", "guide135"}};

// What the simulated first fight does then.
const std::map<std::string, std::string> nextInFight = {{"guide104", "guide106"},
                                                        {"guide105", "guide107"},
                                                        {"guide107", "guide108"},
                                                        {"guide111", "guide112"},
                                                        {"guide118", "guide119"}};

View hudButton(int tag) { return HUD::existing() ? HUD::existing()->control(tag) : View(); }
View reportsPanel(const std::string&) {
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    return reports ? reports->panel.switchButton : View();
}

// The arrow that follows a step, and the widget it points at.
struct Pointer {
    std::string step;
    View (*widget)(const std::string& step);
};
template<int Tag> View onHud(const std::string&) { return hudButton(Tag); }
template<class S> View onScreen(const std::string& step) { return S::getInstance()->guideWidget(step); }
const std::map<std::string, Pointer> nextArrow = {{"guide44", {"guide3", onHud<HUD::Build>}},
                                                  {"guide8", {"guide51", onScreen<UI_Chat>}},
                                                  {"guide13", {"guide14", reportsPanel}},
                                                  {"guide19", {"guide20", onHud<HUD::Mining>}},
                                                  {"guide33", {"guide34", onHud<HUD::Cities>}},
                                                  {"guide24", {"guide68", onScreen<UI_Club>}},
                                                  {"guide45", {"guide4", onHud<HUD::Quests>}},
                                                  {"guide26", {"guide131", onScreen<UI_Government>}},
                                                  {"guide135", {"guide136", onScreen<UI_ArmyFactory>}},
                                                  {"guide138", {"guide139", onScreen<UI_ArmyFactory>}}};

// Areas that stay bright: of steps and, in mode 2, under arrows.
struct Bright {
    int x, y, width, height, mode;
};
const std::map<std::string, Bright> areas = {
    {"guide102", {0, 0, 960, 1080, 1}},   {"guide103", {960, 0, 960, 1080, 1}},
    {"guide104", {0, 0, 1920, 1080, 1}},  {"guide105", {610, 880, 700, 200, 1}},
    {"guide108", {250, 830, 260, 90, 2}}, {"guide109", {965, 30, 140, 90, 2}},
    {"guide110", {1125, 30, 140, 90, 2}}};

int numberOf(const std::string& step) {
    constexpr size_t Word = 5; // "guide"
    return step.size() > Word ? atoi(step.c_str() + Word) : 0;
}

template<class Map> auto* lookUp(const Map& map, const std::string& step) {
    const auto entry = map.find(step);
    return entry == map.end() ? nullptr : &entry->second;
}

} // namespace

eng::UiLayer* UI_NewGuide::stage() const { return hub().boxLayer; }

void UI_NewGuide::initcontrols() {
    ui.show();
    ui->setTouch(false);
    fullScreen = ui[5519];
    textBox = ui[4533];
    frame = textBox[4534];
    area = ui[1000];
    for (int i = 0; i < 8; ++i) pieces[i] = area[1001 + i];
    for (const View& part : {fullScreen, area, textBox}) part.hide();
    for (const View& read : {fullScreen, textBox}) read->onTouch(this, &UI_NewGuide::guidetouch);
    current.clear();
    textBox[5240]->play(forever(seq({moveBy(0.3f, {0, -10}), moveBy(0.3f, {0, 10})})));
}

void UI_NewGuide::closemenu() {
    unload();
    arrows.clear();
    waiting.clear();
}

// -- What is done

bool UI_NewGuide::getMGuideFlag(const std::string& step) const {
    return self().checkHelpInfo(numberOf(step));
}

void UI_NewGuide::setMGuideFlag(const std::string& step) { self().addHelpInfo(numberOf(step)); }

// -- The adviser's words

void UI_NewGuide::teach(const std::string& step) {
    if (isSpeaking() || isAside) {
        if (!getMGuideFlag(step) && !std::ranges::count(waiting, step)) waiting.push_back(step);
        return;
    }
    std::string heard = step;
    for (const std::string* next = &step; next; next = lookUp(nextStep, heard)) {
        if (!getMGuideFlag(*next)) return showNewGuide(heard);
        heard = *next;
    }
    const Pointer* next = lookUp(nextArrow, heard);
    if (!next || getMGuideFlag(next->step)) return;
    arrows.contains(next->step) ? showGuideArrow(next->widget(next->step), next->step) : showNewGuide(heard);
}

void UI_NewGuide::showNewGuide(const std::string& step) {
    constexpr float Delay = 0.3f;
    if (const std::string* before = lookUp(needed, step); before && !getMGuideFlag(*before)) return;
    if (step == "guide19" && !hudButton(HUD::Mining).shown()) return; // it waits for the map
    if (!show()) return;
    current = step;
    ui->setTouch(true);
    area->setTouch(false);
    textBox->stop();
    textBox->play(after(Delay, [this] { showtextin(); }));

    const int side = self().getPlayerFaction();
    textBox.picture(side == 1 ? "ui_hud/al_bar_chat_bg.png" : "ui_hud/ax_bar_chat_bg.png");
    textBox[5239].picture(sidePicture("background/adviser"));
    const Bright* bright = lookUp(areas, step);
    bright && bright->mode == 1 ? showguidearea(bright->x, bright->y, bright->width, bright->height, 1)
                                : showguidearea(0, 0, 0, 0, 3);
    if (step == "guide102") FightSimulator::getInstance()->guidePause = true;
    writeLines(step);
    setMGuideFlag(step);
}

void UI_NewGuide::SetDefaultMap() {
    constexpr int LocalSteps = 72;
    for (int i = 1; i <= LocalSteps; ++i) localFlags["guide" + std::to_string(i)] = false;
}

void UI_NewGuide::LoadAllFlag() {
    SetDefaultMap();
    for (auto& [step, done] : localFlags) done = eng::store::getBool(step.c_str());
}

static bool beginsWithWord(const std::string& run) { return isalnum(uint8_t(run[run.starts_with('$')])); }

// A step's texts flow on, one after the other, each in its colour.
void UI_NewGuide::writeLines(const std::string& step) {
    constexpr eng::Color Plain{223, 223, 223}, Marked{255, 160, 0};
    constexpr float Letters = 34;
    lines.remove();
    auto* styled = StyledTextLabel::create();
    lines = styled;
    lines->setAnchor({0, 1});
    lines->setSize(frame->size());
    lines->setPos(frame->pos());
    lines.hide();
    std::vector<std::string> runs;
    for (int i = 1; i <= 9; ++i)
        if (std::string words = text("guide", step + "-" + std::to_string(i)); words != " ")
            runs.push_back(std::move(words));
    for (size_t i = 0; i < runs.size(); ++i) {
        const bool marked = runs[i].starts_with('$');
        std::string words = runs[i].substr(marked);
        if (i + 1 < runs.size() && beginsWithWord(runs[i + 1]) && !words.ends_with(' ')) words += ' ';
        styled->pushBackElement(
            StyledTextSpan::create(1, marked ? Marked : Plain, 255, words, "Helvetica", Letters));
    }
    textBox->addChild(styled);
}

void UI_NewGuide::hideNewGuide() {
    ui->setTouch(false);
    area->setTouch(false);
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

void UI_NewGuide::guidetouch(eng::Widget*, int event) {
    if (event != eng::Ended || !textBox.shown()) return; // an impatient finger skips nothing unread
    hideNewGuide();
    goOnFrom(std::string(current));
    teachWaiting();
}

void UI_NewGuide::standAside(bool aside) {
    isAside = aside;
    ui.show(!aside);
    if (!aside) teachWaiting();
}

void UI_NewGuide::teachWaiting() {
    while (!isSpeaking() && !waiting.empty()) {
        const std::string step = waiting.front();
        waiting.pop_front();
        teach(step);
    }
}

void UI_NewGuide::goOnFrom(const std::string& step) {
    // The fight goes first: its arrow would take away the shade of the next step.
    if (const std::string* next = lookUp(nextInFight, step)) FightSimulator::getInstance()->DoNewGuide(*next);
    if (const std::string* next = lookUp(nextStep, step)) showNewGuide(*next);
    if (step == "guide114" || step == "guide117") FightSimulator::getInstance()->guidePause = false;
    if (const Pointer* next = lookUp(nextArrow, step); next && !getMGuideFlag(next->step))
        showGuideArrow(next->widget(next->step), next->step);
}

// -- The area that stays bright

void UI_NewGuide::showguidearea(int x, int y, int width, int height, int mode) {
    if (mode == 3) {
        for (const View& piece : pieces) piece.hide();
        fullScreen.show();
        return;
    }
    if (mode == 1 || mode == 2) {
        area->setTouch(mode == 1);
        for (const View& piece : pieces) piece->setOpacity(mode == 1 ? 100 : 0);
    }
    area.show();
    layRound(pieces, {float(x), float(y), float(width), float(height)});
}

void UI_NewGuide::layRound(const View (&pieces)[8], const eng::Rect& hole) {
    const float x[] = {0, hole.x, hole.x + hole.w, Space.w}, y[] = {0, hole.y, hole.y + hole.h, Space.h};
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
    if (!widget) return;
    if (step == "guide65") setMGuideFlag("guide4");
    if (const std::string* before = lookUp(neededByArrow, step); before && !getMGuideFlag(*before)) return;
    if (!isSpeaking()) hideguide();
    if (const Bright* bright = lookUp(areas, step); bright && bright->mode == 2 && show())
        showguidearea(bright->x, bright->y, bright->width, bright->height, 2);

    eng::Ptr<eng::Node>& arrow = arrows[step];
    if (arrow && arrow == widget->child(ArrowName)) return;
    if (arrow) arrow->detach(); // it pointed at another widget
    auto* image = eng::make<eng::ImageView>();
    arrow = image;

    // It stands at the corner that faces the middle of the screen.
    const eng::Point at = widget->worldPos(), anchor = widget->anchor();
    const bool right = at.x >= 1024 && step != "guide55" && step != "guide136";
    // The list of troops, which an earlier step has opened, lies above the mining button.
    const bool upper = at.y >= 758 || step == "guide136" || step == "guide20";
    const int corner = right ? (upper ? 3 : 4) : (upper ? 2 : 1);
    image->load("loading/guidearrow.png");
    image->setRotation(float(corner * 90 - 45));
    // The upper half of a building site's picture is sky, behind which the neighbours stand.
    const float top = step == "guide64" ? 0.5f : 1;
    image->setPos(
        {widget->size().w * ((right ? 0 : 1) - anchor.x), widget->size().h * ((upper ? 0 : top) - anchor.y)});
    const eng::Point away{right ? -14.f : 14.f, upper ? -14.f : 14.f};
    image->play(forever(seq({moveBy(0.3f, away), moveBy(0.3f, away * -1)})));
    image->setName(ArrowName);
    widget->addChild(image);
}

void UI_NewGuide::withdrawGuideArrow(View widget, const std::string& step) {
    const auto recorded = arrows.find(step);
    if (recorded == arrows.end() || !widget || widget->child(ArrowName) != recorded->second) return;
    recorded->second->detach();
    arrows.erase(recorded);
}

void UI_NewGuide::GuideArrowIsClicked(View widget, const std::string& step) {
    const auto recorded = arrows.find(step);
    eng::Node* carried = widget ? widget->child(ArrowName) : nullptr;
    if (recorded == arrows.end() || !carried) return;
    if (carried == recorded->second) carried->detach();
    arrows.erase(recorded);
    setMGuideFlag(step);
}
