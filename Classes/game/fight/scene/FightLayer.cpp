/*
 * Moves a battle through its phases on a polled clock. Run sends the orders shortly before the
 * time for them is up and then waits; SetAction, called between ticks, stores the answer and plays
 * it into the line at once. Later ticks show that turn and either open the next one or bring up
 * the result. The phase, the end state and a few wall-clock deadlines are all that ties these
 * steps together, so whatever changes one of them steers the next tick.
 */
#include "game/fight/scene/FightLayer.h"

#include "game/fight/UI_FightResult.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"

using namespace fight;

namespace {

// Seconds. A turn lasts from one answer to the end of the next orders; the last of them are the server's.
constexpr int TurnTime = 28, OrderTime = 20, Travel = 2;
// Serves two waits: how long an answer may be overdue before the fight is opened again, and how
// long a paid end may stay unanswered.
constexpr int Patience = 8;
constexpr int FightMask = 3;

int64_t now() { return FightSysUtil::getNowinSec(); }

} // namespace

// One object serves battle after battle and is never deleted, so its fields keep their old values
// until StartNewFight, loadView or the setup resets them.
FightLayer* FightLayer::getInstance() {
    static FightLayer* const one = new FightLayer;
    return one;
}

void FightLayer::StartNewFight(int64_t id) {
    fightId = id;
    phase = NoReport;
    lastTurn = {};
    hub().DoFightOpen(id);
}

void FightLayer::StartNewCampaignFight(int index) {
    phase = NoReport;
    hub().DoFightCampaignOpen(index);
}

// -- The cycle

void FightLayer::Run(float) {
    // Stands before the check of the end state, because a requested end has already taken that out
    // of Running. Zero means that no answer is awaited.
    if (diamondEndDue && now() > diamondEndDue) giveUpDiamondEnd();
    if (endState != Running) return;
    if (secondsLeft < 1) {
        refreshCountdownNoUI();
        if (phase == Waiting) reopenIfOverdue();
    } else {
        refreshCountdown();
    }
    // beginActing moves on to Acting, so the first action can play in this same tick.
    if (phase == Received) beginActing();
    if (phase == Acting) now() < actingEnd ? playDueActions() : endActing();

    if (phase == Operation) panel.top.turn.showTurn(turn);
    panel.turnEnd.show(phase == Operation && !hasTwoCommanders() && secondsLeft > Travel);
    // With operationEnd at 100 the orders leave at 98. Waiting keeps the following ticks from
    // sending them again.
    if (phase == Operation && secondsLeft <= Travel) {
        onOperationEnd();
        sendCommand();
        phase = Waiting;
    }
    announceActing();
}

void FightLayer::refreshCountdownNoUI() {
    // Clamped while still 64 bits wide, so that a far-off deadline can't overflow the int.
    secondsLeft = int(std::clamp<int64_t>(operationEnd - now(), INT_MIN, INT_MAX));
}

void FightLayer::refreshCountdown() {
    const int before = secondsLeft;
    refreshCountdownNoUI();
    if (secondsLeft != before) secondsChanged = true;
    if (phase == Acting) return;
    // On the first turn 25 seconds left read as 3 to get ready. Otherwise the travel time is
    // hidden: 10 left show as 8, and 2 or fewer show as 0.
    if (secondsLeft > OrderTime + Travel && turn <= 1)
        panel.countdown.text(battleText("getready", std::to_string(secondsLeft - OrderTime - Travel)));
    else
        panel.countdown.text(battleText(
            "countdown", std::to_string(std::clamp(secondsLeft, Travel, OrderTime + Travel) - Travel)));
}

void FightLayer::announceActing() {
    // The flag is taken only once the time is up. After that Run refreshes without setting it, so
    // the announcement comes once a turn.
    if (secondsLeft > 0 || !std::exchange(secondsChanged, false)) return;
    panel.ShowActingBg();
    panel.top.flashTurn();
}

void FightLayer::sendCommand() {
    const Orders orders = ownOrders();
    // The early end is told once; if the same turn's orders are sent again, they go without it.
    hub().DoFinishFightStep(fightId, orders.standBy, orders.advance, orders.retreat, orders.launch,
                            std::exchange(endedEarly, false));
}

// The orders go out once more behind the request: the line may have swallowed them.
void FightLayer::reopenIfOverdue() {
    UI_Mask::getInstance()->showfightmask();
    if (secondsLeft > -Patience || now() < reopenFrom) return;
    UI_Mask::getInstance()->hidemask(FightMask);
    panel.countdown.text(battleText("wainnet"));
    // Until the game server answers, the fight server might not know him.
    if (hub().game && !hub().game->isAnswered()) return;
    reopenFrom = now() + Patience;
    hub().DoFightOpen(fightId);
    // Back in Operation with the time already up, so the check further down in Run sends the
    // orders in this very tick and returns to Waiting.
    phase = Operation;
}

// The order matters: the leftovers of the turn before are cleared first, then line.play takes the
// line to the end of this turn, and the skills are compared last. An answer to turn 3 makes turn 4
// the one for orders.
void FightLayer::SetAction(Turninfo* answer) {
    initializeReceived();
    if (!report) return;
    turn = answer->turn + 1;
    nextOperationEnd = now() + TurnTime;
    lastTurn = *answer;
    lastTurn.actions = line.play(answer->actions);
    nextAction = 0;
    stepTimer = 0;
    takeSkills(attacking() ? answer->attackerSkills : answer->defenderSkills);
    phase = Received;
}

void FightLayer::beginActing() {
    UI_Mask::getInstance()->hidemask(FightMask);
    onOperationEnd(); // the answer may come before the time for orders is up
    panel.countdown.text(battleText("acting"));
    panel.showAllRows();
    playSkillAnimation();
    phase = Acting;
    // An answer at 100 puts the next end of orders at 128 and the end of acting at 106, which
    // leaves 22 seconds for orders and their travel. In a decided battle acting may last until
    // 128, but playAnimation shortens that.
    actingEnd =
        isDecided() ? nextOperationEnd : nextOperationEnd - OrderTime - Travel; // no orders follow the end
}

void FightLayer::endActing() {
    // Finishes the actions first, so that the end is judged and shown on a settled field.
    refreshInformation();
    examineFightEnd();
    if (endState == Running) return StartNewTurn();
    panel.countdown.text(battleText("wainnet")); // until the result covers it
    showResult();
}

// The new deadline and phase must be set before refreshCountdown, which reads the one and leaves
// the label alone while Acting. The line begins its turn before the cost and the trails are drawn
// from it.
void FightLayer::StartNewTurn() {
    operationEnd = nextOperationEnd;
    stepTimer = 0;
    phase = Operation;
    refreshCountdown();
    line.beginTurn(lastTurn.standing);
    refreshDiamondendCost();
    panel.top.flashTurn();
    panel.ShowTurningBg(turn);
    MoveShowNewTurn();
}

// -- The end

bool FightLayer::examineFightEnd() {
    // The attacker is looked at first, so if both sides are gone the defender has won. Reaching
    // the last turn sets the end state too, yet returns false.
    if (line.troopsAllGone(t_side::Attacker))
        endState = AttackerGone;
    else if (line.troopsAllGone(t_side::Defender))
        endState = DefenderGone;
    else if (turn >= LastTurn)
        endState = TurnLimit;
    return endState == AttackerGone || endState == DefenderGone;
}

bool FightLayer::isOver() const {
    // endState changes only after the acting, so the line and the turn are asked as well; they
    // know the outcome as soon as the answer is in.
    return phase != NoReport && (endState != Running || isDecided() || turn >= LastTurn);
}

int FightLayer::resultKind() const {
    if (endState != AttackerGone && endState != DefenderGone) return UI_FightResult::Drawn;
    return won() ? UI_FightResult::Won : UI_FightResult::Lost;
}

void FightLayer::showResult() {
    UI_FightResult* result = UI_FightResult::getInstance();
    // Lets this be called again without a second request or a second result.
    if (!result->waitingReport() || result->isShown()) return;
    hub().DoFightEnd(fightId);
    // Troops that are gone outrank an end that was paid for, since this overwrites endState.
    examineFightEnd();
    onOperationEnd();
    panel.countdown.text("");
    result->showmenu(resultKind());
}

void FightLayer::refreshDiamondendCost() {
    diamondEndCost = betweenPlayers() ? FightSysUtil::calcDiamondEndCost(line.curTotalArmy(true)) : 0;
    panel.SetDiamondEndCost(diamondEndCost);
}

void FightLayer::TouchDiamondEndBtn(View button) {
    if (phase != Operation) return;
    // A retreat button just opens the question; the confirm button is the one that pays.
    if (button != panel.diamondConfirm) return panel.ShowDiamondEndConfirm();
    if (!rules().UnbindMoneyCheck(diamondEndCost)) return;
    hub().DoFightDiamondEnd(fightId, self().getPlayerID(), diamondEndCost);
    diamondEndDue = now() + Patience;
    phase = Waiting;
    // Anything but Running stops the turn cycle, so from here the server's answer or
    // giveUpDiamondEnd has to move the battle on.
    endState = attacking() ? EndedByPlayer : EndedByEnemy; // until the server says who has paid
    secondsLeft = -1;
    panel.top.turn.label.text(battleText("wainnet"));
    onOperationEnd();
}

// Nobody has paid, as far as is known: the battle goes on.
void FightLayer::giveUpDiamondEnd() {
    diamondEndDue = 0;
    if (UI_FightResult::getInstance()->isShown()) return;
    sayNoAnswer(true);
    endState = Running;
    // An answer that came meanwhile has set Received and is left to be played. Run goes on in the
    // same tick and sends the orders if their time has passed.
    if (phase == Waiting) phase = Operation;
}

void FightLayer::ReceiveDiamondend(int64_t payerId) {
    diamondEndDue = 0;
    endState = payerId == self().getPlayerID() ? EndedByPlayer : EndedByEnemy;
    UI_Mask::getInstance()->hidemask(FightMask);
    UI_FightResult::getInstance()->SetDelayShowReportID(fightId);
    panel.top.turn.showTurn(turn);
    showResult();
}
