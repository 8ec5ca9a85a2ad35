/*
 * Plays a scripted battle as a round of phases that Run drives by the clock. goNextStep takes the
 * next table row: a dialogue waits for the awaited touch, an order step starts the countdown. When
 * that has run out, setAction and goNewTurn play a turn from the report; after the acting time
 * comes the next step or, when the last turn is over, the victory and then one more step. Exit
 * files the report and adds an entry to the player's intelligence.
 */
#include "game/fight/scene/TutorialFightLayer.h"

#include "base/JsonView.h"
#include "game/data/TableReader.h"
#include "game/data/UserIntelligence.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"
#include "game/ui/tutorial/UI_Guide.h"

using namespace fight;

namespace {

// Caps the battle whatever the report holds: further turns are not played, and missing ones pass
// with an empty list of actions.
constexpr int Turns = 4;
constexpr int OrderTime = 6, ActingTime = 5, VictoryTime = 2; // seconds
constexpr float Margin = 100;

int64_t now() { return FightSysUtil::getNowinSec(); }

} // namespace

void TutorialFightLayer::Start(int faction) {
    if (UI_Guide* guide = UI_Guide::existing()) guide->hideguide(); // this battle has its own adviser
    Initialize(faction);
    layer->setVisible(true);
}

void TutorialFightLayer::Initialize(int faction) {
    buildView();
    report = FightSysUtil::getTutorialReport(faction, 0);
    line.distance = report->distance;
    line.fill(report->startSlots, report->startSlots, false);
    panel.SetBattleDistance(line.distance, Margin);
    panel.tutorial.dialogue["#adviser"].picture(sidePicture("background/adviser"));
    panel.top.attacker.label.text(self().getPlayerNick());
    panel.top.defender.label.text(FightReport().defenderName);
    panel.top.showOfficers(report->officers);
    panel.top.turn.showTurn(turn = 1);
    for (int slot : BattleLine::armiesOf(t_side::Attacker)) armies.image(slot).showCommand(true);
    armies.drawUp(line, t_side::Attacker);

    panel.top.exit.onTap([this] { TouchBackBtn(); }).usable(false);
    for (const View& widget :
         {armies.image(0).view, panel.commands.buttonOf(Advance), panel.tutorial.dialogue})
        widget.onTap([this, widget] { TouchTutorialBtn(widget); });
    // Comes after buildView, because the steps keep the views they highlight. With step at -1,
    // goNextStep then begins with row 0.
    loadOperationSteps();
    step = -1;
    goNextStep();
}

void TutorialFightLayer::Exit() {
    if (report) fileReport();
    removeView();
    UI_Guide* guide = UI_Guide::getInstance();
    guide->finishguide();
    auto entry = IntelSystemUtil::GetFakeReportIntelligence();
    entry->sourceId = entry->winnerId = self().getPlayerID();
    // Read before the move: within one call the entry could be moved from before its id is read.
    const int64_t id = entry->id;
    store().InsertUserIntelByID(id, std::move(entry));
    guide->finishguide();
    guide->finishguide();
    if (IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance()) {
        intelligence->RefreshDraggablePanel();
        guide->showguide(intelligence->panel.menuButton);
    }
}

// The tables know only the armies and what they do.
void TutorialFightLayer::fileReport() {
    report->attackerId = self().getPlayerID();
    report->attackerName = self().getPlayerNick();
    report->startTime = report->endTime = now();
    report->turn = int(report->turns.size());
    report->amounts = {0, 0, 0, 0, 0};
    // The counts left in the line replace those of the table, for as many slots as both lists
    // have.
    for (size_t slot = 0; slot < std::min(report->resultSlots.size(), line.slots.size()); ++slot)
        report->resultSlots[slot].count = line.slots[slot].count;
    report->setDownloadReplay(true); // no server has it
    // The exchange leaves report null, so a second Exit does not file it again.
    LocalReportCache::getInstance()->SaveReport(ReportId, std::exchange(report, nullptr));
}

// -- The steps

void TutorialFightLayer::loadOperationSteps() {
    steps.clear();
    const Json::Value table = readTable("table/TutorialStep.bct");
    for (JsonView row : JsonView(table)) {
        const auto point = [&](const std::string& key) {
            return eng::Point{float(row[(key + "_x").c_str()].integer()),
                              float(row[(key + "_y").c_str()].integer())};
        };
        // Filled by position, so the order must match the fields of TutorialOperationStep.
        // point("dialogpos") reads dialogpos_x and dialogpos_y.
        steps.push_back({row["type"].flag(), selectHighlightWidget(row["highlight"].text()),
                         point("dialogpos"), point("highlightbias"), row["dialog_msg"].text(),
                         row["clickdialog"].flag()});
    }
}

View TutorialFightLayer::selectHighlightWidget(const std::string& name) {
    // Of these, just army, command and dialog have a tap handler that leads to TouchTutorialBtn,
    // so a row that waits for a touch on its highlight has to name one of them. An unknown name
    // gives the root.
    const std::map<std::string, View> widgets = {
        {"army", armies.image(0).view},
        {"action", armies.image(0).commandIcon()},
        {"command", panel.commands.buttonOf(Advance)},
        {"dialog", panel.tutorial.dialogue},
        {"distance", panel.ruler.view},
        {"range", panel.range.left},
        {"cntdown", panel.countdown},
        {"exit", panel.top.exit},
        {"commandername", panel.top.attacker.view},
        {"officer", panel.top.officers[0].view},
        {"turn", panel.top.turn.view},
        {"armylistleft", panel.leftList.view},
        {"armylistright", panel.rightList.view},
        {"armyblock", panel.leftList.buttons[0].view},
    };
    const auto found = widgets.find(name);
    return found == widgets.end() ? panel.root : found->second;
}

// The last step repeats. Without any, only the exit is left.
void TutorialFightLayer::goNextStep() {
    phase = Dialogue;
    if (steps.empty()) return void(panel.top.exit.usable(true));
    step = std::min(step + 1, int(steps.size()) - 1);
    const TutorialOperationStep& next = steps[step];
    panel.tutorial.view.show(next.isDialogue);
    if (next.isDialogue) {
        panel.tutorial.SetDialogue(next.dialoguePosition, next.message, next.clickDialogue);
        panel.tutorial.SetSpaceFor(next.highlight, next.highlightOffset);
        awaited = next.clickDialogue ? panel.tutorial.dialogue : next.highlight;
        return;
    }
    phase = Orders;
    phaseEnd = now() + OrderTime;
    // Sets remaining at once; otherwise Run would still find the 0 of the last countdown and play
    // the turn on its next tick.
    refreshCntDown();
    panel.MoveShowAnimation(armies.image(selected));
    panel.onOperationEnd();
    armies.removeOutlines();
}

void TutorialFightLayer::TouchTutorialBtn(View touched) {
    // A tap on another widget than the awaited one, or outside a dialogue, changes nothing.
    if (phase != Dialogue || touched != awaited) return;
    if (touched == armies.image(0).view) TouchArmyImage(0);
    if (panel.commands.commandOf(touched)) TouchCommandBtn(touched);
    goNextStep();
}

void TutorialFightLayer::TouchArmyImage(int slot) {
    selected = slot;
    armies.preview(slot, line.slots[slot], line.roomOf(slot));
    armies.markPicked(slot);
}

void TutorialFightLayer::TouchCommandBtn(View button) {
    fightArmyinfo& army = line.slots[selected];
    army.command = panel.commands.commandOf(button);
    army.commanded = true;
    armies.previewCommand(selected, army);
}

// -- The turns

void TutorialFightLayer::Run(float) {
    if (!isLoaded()) return;
    if (phase == Orders) {
        // The countdown reaches 0 in one tick and the turn begins in the next. setAction reads
        // turn and fills actions, so it must precede goNewTurn, which plays them and counts turn
        // up.
        if (remaining >= 1) return refreshCntDown();
        panel.top.turn.label.text(battleText("acting"));
        panel.countdown.text("");
        setAction(turn);
        goNewTurn();
    } else if (phase == Acting && now() >= phaseEnd) {
        refreshInformation();
        // turn is already one ahead here. After the fourth turn it is 5: the label stays at 4 and
        // the battle ends.
        panel.top.turn.showTurn(std::min(turn, Turns));
        turn > Turns ? onEnd() : goNextStep();
    } else if (phase == Finished && now() >= phaseEnd) {
        goNextStep();
    }
}

void TutorialFightLayer::refreshCntDown() {
    remaining = int(std::max<int64_t>(phaseEnd - now(), 0));
    panel.countdown.text(battleText("seconds", std::to_string(remaining)));
}

void TutorialFightLayer::setAction(int number) {
    // number counts from 1, the vector from 0; past its end the line gets an empty list.
    actions = line.play(number <= std::ssize(report->turns) ? report->turns[number - 1].actions
                                                            : std::vector<ReplayArmyAction>());
}

void TutorialFightLayer::goNewTurn() {
    playAnimation();
    ++turn;
}

// All at once.
void TutorialFightLayer::playAnimation() {
    for (const ReplayArmyAction& action : actions) {
        // The line has already taken in the whole turn, so two attacks on a beaten target would
        // both find it down. The exchange returns the old alive and clears it: the first action in
        // the list shows the fall, the second does not.
        const bool falls = action.target != NoSlot && !line.slots[action.target].stands() &&
                           std::exchange(line.slots[action.target].alive, false);
        armies.play(action, line, line.slots[action.slot].position, falls);
    }
    phase = Acting;
    phaseEnd = now() + ActingTime;
}

void TutorialFightLayer::onEnd() {
    phase = Finished;
    // Run waits this long before the next step, while the exit can be used from now on.
    phaseEnd = now() + VictoryTime;
    const View victory = panel.root["#victory"].show();
    victory->play(eng::act::fadeIn(0.5f));
    panel.top.exit.usable(true);
}
