/*
 * Steps a finished battle back and forth on the battle screen. SetUp takes the report, lays out
 * both sides and writes the text list; from then on the report keeps the place among its frames,
 * and the buttons move it through TouchReportcommandPanel. A step that finds a frame ends in
 * showFrame, which brings turn, armies and text in line with it. EnterSystem has to run before
 * SetUp, which writes into the panel.
 */
#include "game/fight/scene/FightReplayer.h"

#include "game/fight/FightSysManager.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/HUD.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

using namespace fight;

FightReplayer* FightReplayer::getInstance() {
    // Never deleted, so the tap handlers that loadView gives a plain `this` cannot outlive it.
    static FightReplayer* const one = new FightReplayer;
    return one;
}

void FightReplayer::loadView() {
    FightLayer::loadView();
    phase = NoReport;                 // no orders are taken
    panel.top.exit->setName("close"); // Escape may leave a replay, but no battle
    const CU_ReportCommandpanel& buttons = panel.replayButtons;
    buttons.forward.onTap([this] { TouchReportcommandPanel(&FightReplayer::stepforward); });
    buttons.back.onTap([this] { TouchReportcommandPanel(&FightReplayer::stepbackward); });
    buttons.nextTurn.onTap([this] { TouchReportcommandPanel(&FightReplayer::stepnextturn); });
    buttons.lastTurn.onTap([this] { TouchReportcommandPanel(&FightReplayer::steplastturn); });
    panel.countdown.text(battleText("replay"));
    layer->setVisible(true);
}

void FightReplayer::SetUp(std::shared_ptr<ReplayReport> played) {
    report = replay = std::move(played);
    if (!replay) return;
    fightId = replay->getID();
    turn = 1;
    takeSides(*replay);
    setAttackArmyImgTouchable(false);
    setDefenceArmyImgTouchable(false);
    InitFightInfo(replay->startSlots, replay->startSlots);
    panel.replayButtons.view.show();
    writeLines();
    // Has to come before refreshButtons, which asks the report whether it stands on its first or
    // last frame.
    replay->setToFirstFrame();
    refreshButtons();
}

// The list begins with an empty item of its own height: item k tells of frame k.
void FightReplayer::writeLines() {
    constexpr eng::Color DrawColor{255, 255, 0};
    auto* list = panel.reportText.show()["#lines"].as<eng::ListView>();
    const auto write = [&, model = panel.reportText["#line"]](std::string words, eng::Color color) {
        if (words.ends_with('\n')) words.pop_back();
        // The pieces of a line bring blanks of their own.
        const auto twoBlanks = [](char one, char next) { return one == ' ' && next == ' '; };
        words.erase(std::ranges::unique(words, twoBlanks).begin(), words.end());
        list->push(View(model->clone()).text(words).color(color).show().widget());
    };
    for (size_t k = 1; k < replay->frames.size(); ++k) {
        const ReplayFrame& frame = replay->frames[k];
        const bool idle = isSlot(frame.action.slot) && !frame.action.move && frame.action.target < 0;
        write(idle ? battleText("holds", frame.text) : frame.text,
              attacks(frame.action.slot) ? EnoughColor : ShortColor);
    }
    switch (replay->getResult()) {
    case ReplayReport::DefenderWon: write(text("replay", "def_win"), ShortColor); break;
    case ReplayReport::AttackerWon: write(text("replay", "atk_win"), EnoughColor); break;
    case ReplayReport::Draw: write(text("replay", "draw"), DrawColor); break;
    }
    list->toTop();
}

void FightReplayer::exitSystem() {
    // With replay gone, a late tap on a step button ends at the check in TouchReportcommandPanel.
    replay.reset();
    leaveScreen();
    if (!forcedEnd) {
        if (HUD* hud = HUD::existing()) hud->showcity();
        if (IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance())
            intelligence->SetIntelligenceSystemVisible(true);
    }
    FightSysManager::Exit();
}

// -- Steps

void FightReplayer::TouchReportcommandPanel(void (FightReplayer::*step)()) {
    // The steps use replay without a full check of their own, so this guard must stay in front of
    // them.
    if (!replay || replay->frames.empty()) return;
    (this->*step)();
    refreshButtons();
}

void FightReplayer::refreshButtons() {
    const auto offer = [](View button, bool possible) {
        button.usable(possible)->setOpacity(possible ? 255 : 150);
    };
    panel.top.turn.showTurn(turn);
    offer(panel.replayButtons.forward, !replay->isLastFrame());
    offer(panel.replayButtons.nextTurn, !replay->isLastFrame());
    offer(panel.replayButtons.lastTurn, !replay->isFirstFrame());
}

void FightReplayer::stepforward() {
    const bool moves = !replay->isLastFrame();
    const ReplayFrame& frame = *replay->getNextFrame();
    // A copy, because target and damage are adjusted for the animation while the frame must stay
    // as recorded.
    ReplayArmyAction action = frame.action;
    if (moves && isSlot(action.slot) && action.slot < std::ssize(frame.slots)) {
        if (!isSlot(action.target)) action.target = NoSlot;
        // The line still holds the troops from before this action, which is why showFrame comes
        // last. Damage of 120 against 80 men is cut to 80, equals the troops and plays as the
        // target's fall; a target already at 0 does not fall again.
        const int troops = action.target == NoSlot ? 0 : line.slots[action.target].count;
        action.damage = std::min(action.damage, troops);
        if (!isDefence(action.slot) && line.slots[action.slot].known())
            panel.bringIntoSight(armies.image(action.slot).front().y);
        armies.play(action, line, frame.slots[action.slot].position, troops > 0 && action.damage == troops);
    }
    showFrame(frame);
}

void FightReplayer::stepbackward() {
    if (const ReplayFrame* frame = replay->getBackFrame()) showFrame(*frame);
}

void FightReplayer::stepnextturn() {
    // turn keeps its value until showFrame, so the loop runs to the first frame of another turn,
    // or to the last frame if none follows.
    const ReplayFrame* frame = replay->getNextFrame();
    while (frame->turn == turn && !replay->isLastFrame()) frame = replay->getNextFrame();
    showFrame(*frame);
}

void FightReplayer::steplastturn() {
    const ReplayFrame* frame = replay->getBackFrame();
    if (!frame) return;
    // With frames 0 to 5 in turns 1, 1, 2, 2, 2, 3, a call on frame 5 goes back to 4, runs on to
    // 1, which is one too far, and steps forward to 2. From there the next call ends on frame 0,
    // whose turn still matches, so no step forward follows.
    const int wanted = frame->turn;
    while (frame->turn == wanted && !replay->isFirstFrame()) frame = replay->getBackFrame();
    showFrame(frame->turn == wanted ? *frame : *replay->getNextFrame());
}

void FightReplayer::showFrame(const ReplayFrame& frame) {
    turn = frame.turn;
    setInfo(frame.slots);
    refreshimgpositions();
    scrollToTextIdx(frame.number + replay->isLastFrame()); // the result follows the last action
}

// The item comes to stand on the window's lower edge.
void FightReplayer::scrollToTextIdx(int item) {
    auto* list = panel.reportText["#lines"].as<eng::ListView>();
    // This is how far the list can scroll; if the text fits, nothing moves. A list 900 high in a
    // window of 300 has 600, and an item at height 450 then gives 25 percent.
    const float way = list->innerSize().h - list->size().h;
    if (const eng::Widget* shown = list->item(item); shown && way > 0)
        list->toPercent((1 - shown->pos().y / way) * 100, 0.3f);
}
