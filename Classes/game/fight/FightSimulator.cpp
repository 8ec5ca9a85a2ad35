/*
 * Plays a battle against the engine on the device instead of the fight server, on the screen of
 * FightLayer. Run drives each turn through its phases: Operation while the countdown runs, Waiting
 * until the orders are out, Received when the engine has answered, then Acting, after which the
 * next turn starts or the result is shown. SetupNewFight must come before the first SetAction,
 * since it creates the record that collects the turns for the result. In the first battle
 * guidePause stops all this while a lesson is open.
 */
#include "game/fight/FightSimulator.h"

#include "game/data/kinds.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/UI_FightResult.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/ReplayReport.h"
#include "game/fight/scene/FightCommandCache.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/steps.h"

using namespace fight;
using enum Local_Fight_Initial_Type;

namespace {

constexpr int OrderTime = 20, ActingTime = 10; // seconds

int64_t now() { return FightSysUtil::getNowinSec(); }
Local_Fight_Center& engine() { return *Local_Fight_Center::getInstance(); }

} // namespace

FightSimulator* FightSimulator::getInstance() {
    // Created at the first call and never deleted, so no destructor runs when the program ends.
    static FightSimulator* const one = new FightSimulator;
    return one;
}

// All local battles have the fight id 0, and none takes over the orders of the last.
void FightSimulator::LoadAndSetup() {
    guidePause = engine().initialType == FirstBattle; // already now: no turn may run out before its lesson
    // It has to be a reference: clearing a copy would leave the last battle's orders in the cache.
    FightCommandCache::Commands& commands = FightCommandCache::getInstance()->getCommands(0);
    commands = {};
    if (engine().initialType == FirstBattle) commands[0] = commands[1] = StandBy;
    FightLayer::LoadAndSetup();
}

void FightSimulator::SetupNewFight(FightReport* opening) {
    if (!opening) return;
    FightLayer::SetupNewFight(opening);
    for (int slot = 0; slot < FieldSlots; ++slot)
        line.slots[slot].moveDistance = engine().battle->at(slot).speed;
    panel.leftRetreat.button.hide();
    panel.rightRetreat.button.hide();
    panel.turnEnd.show();
    panel.top.exit.usable(engine().initialType != FirstBattle);
    record = std::make_shared<ReplayReport>();
    // Copies only the FightReport part; the turns of the new record stay empty until SetAction
    // adds them.
    static_cast<FightReport&>(*record) = *opening;
}

// -- The turn

void FightSimulator::Run(float) {
    if (endState != Running) return;
    const bool reads = engine().initialType == FirstBattle && UI_NewGuide::getInstance()->isSpeaking();
    panel.turnEnd.usable(!guidePause && !reads);
    if (guidePause || reads) {
        // Pushing the end forward with each call holds the countdown at 20, so the player has the
        // full time once the lesson is over. The return keeps every phase from moving on
        // meanwhile.
        operationEnd = now() + OrderTime;
        return refreshCountdown();
    }
    if (phase == Received)
        beginActing();
    else if (phase == Waiting)
        sendCommand();
    else if (phase == Acting)
        act();
    else if (secondsLeft >= 1)
        refreshCountdown();

    // Stands after the refresh, so a countdown that has just reached 0 ends the turn in the same
    // call. The orders go out with the next one, which finds Waiting.
    if (phase == Operation && secondsLeft < 1) {
        onOperationEnd();
        panel.turnEnd.hide();
        phase = Waiting;
    }
    announceActing();
}

void FightSimulator::refreshCountdown() {
    if (phase != Operation) return;
    const int left = int(std::max<int64_t>(operationEnd - now(), 0));
    if (std::exchange(secondsLeft, left) != left) secondsChanged = true;
    // Time beyond the 20 seconds is shown as preparation in the first turn only: 25 left reads 5
    // to get ready there, but a countdown of 20 in later turns.
    panel.countdown.text(left > OrderTime && turn == 1
                             ? battleText("getready", std::to_string(left - OrderTime))
                             : battleText("countdown", std::to_string(std::min(left, OrderTime))));
}

void FightSimulator::OnTouchTurnendBtn() {
    if (phase != Operation || guidePause) return;
    // Zero is enough to end the turn, because Run refreshes the countdown only from 1 upwards.
    // During a pause it would be refreshed all the same and the touch lost, hence the test above.
    secondsLeft = 0;
    secondsChanged = true;
    panel.turnEnd.hide();
}

void FightSimulator::sendCommand() {
    if (engine().initialType == FirstBattle) {
        lesson::touched(armies.image(1).view, step::SecondArmy);
        // The pause that this may start takes hold with the next Run; the orders below still go
        // out.
        teach(step::OrdersAreOut);
    }
    const Orders orders = ownOrders();
    engine().oncommandsent(orders.standBy, orders.advance, orders.retreat, orders.launch);
}

// The engine numbers a turn with the one that follows it.
void FightSimulator::SetAction(Turninfo* answer) {
    // Must come first, as both FightLayer and the record take the lowered number: 3 becomes 2. The
    // caller's own Turninfo changes with it.
    --answer->turn;
    FightLayer::SetAction(answer);
    record->turns.push_back(*answer);
    record->turn = answer->turn;
    // Overwritten with each turn, so the slots of the last one remain for the result.
    record->resultSlots = answer->slots;
}

void FightSimulator::beginActing() {
    panel.countdown.text(battleText("acting"));
    panel.showAllRows();
    playSkillAnimation();
    phase = Acting;
    actingEnd = now() + ActingTime;
}

void FightSimulator::act() {
    // For ten seconds only the actions that are due are played; the fight is judged after that.
    if (now() < actingEnd) return playDueActions();
    refreshInformation();
    examineFightEnd();
    // Run returns at once when endState isn't Running, so the result is opened from here just
    // once.
    if (endState != Running) return showResult();
    nextOperationEnd = now() + OrderTime;
    StartNewTurn();
    panel.top.turn.showTurn(turn);
    panel.turnEnd.show();
    if (engine().initialType == FirstBattle) teach(step::FirstTurnOver);
}

// -- The new player's lessons

void FightSimulator::teach(const char* step) {
    // A lesson already known must not pause the battle, since no step would follow to end the
    // pause.
    if (lesson::isDone(step)) return;
    lesson::show(step);
    guidePause = true;
}

void FightSimulator::DoNewGuide(const std::string& step) {
    if (step == step::TurnAndTime || step == step::TurnSign)
        lesson::pointAt(panel.top.turn.view, step::TurnSign);
    if (step == step::TouchFirstArmy) lesson::touched(panel.top.turn.view, step::TurnSign);
    if (step == step::FirstArmy) lesson::pointAt(armies.image(0).view, step::FirstArmy);
    // Who is said to know the lesson that ends the pause will never be shown it.
    if (step == step::FirstArmy && lesson::isDone(step::TouchSecondArmy)) guidePause = false;
    if (step == step::SecondArmy) {
        lesson::pointAt(armies.image(1).view, step::SecondArmy);
        // Ends the pause that LoadAndSetup or teach began.
        guidePause = false;
    }
}

// -- The end

void FightSimulator::showResult() {
    if (endState == Running) return;
    panel.countdown.text("");
    panel.top.exit.usable(true);
    UI_FightResult* result = UI_FightResult::getInstance();
    result->showmenu(resultKind());
    // The result screen is given the record itself, which exitSystem drops later.
    result->OnDataRefresh(*record);
    if (engine().initialType == Campaign) UI_Battle::getInstance()->finishBattleFight(won());
    if (engine().initialType == FirstBattle) {
        self().addHelpInfo(function::WayIn); // who leaves at this point needn't fight it again
        UI_NewGuide::getInstance()->showNewGuide(step::BattleOver);
    }
}

void FightSimulator::exitSystem() {
    // The first battle can't be left before it is decided.
    if (engine().initialType == FirstBattle && endState == Running) return;
    // Both values are read before the engine is released and its type reset. A forced end counts
    // as no occasion, so neither the campaign nor the new player's start is told of it.
    const Local_Fight_Initial_Type occasion = forcedEnd ? None : engine().initialType;
    const bool victory = won();
    engine().releasememory();
    engine().initialType = None;
    record.reset();
    leaveScreen();
    FightSysManager::Exit();
    if (occasion == Campaign) {
        UI_Battle::getInstance()->finishBattleFight(victory);
        // Comes after all the clearing: a next battle opened from here would otherwise lose its
        // type and its screen.
        if (victory) UI_Battle::getInstance()->showBattleEnding(); // which may open the next battle
    }
    if (occasion == FirstBattle) UI_NewUser::getInstance()->fightEnd();
}
