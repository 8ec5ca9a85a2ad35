/*
 * Builds the battle's view, fills it from the server's report and takes it down again. loadView
 * resets what an earlier battle left in the shared object and connects the buttons; SetupNewFight
 * then settles sides, times, line and orders, in that order, because each step reads what the one
 * before has set. A report that comes in mid-battle goes through much of the same path but keeps
 * the orders given this turn. On leaving, a running battle sends and stores its orders before
 * anything is cleared.
 */
#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/UI_FightResult.h"
#include "game/fight/model/Battle.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/scene/FightCommandCache.h"
#include "game/fight/scene/FightLayer.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

using namespace fight;

namespace {

constexpr int ServersTurn = 30; // seconds
constexpr int BattleMusic = 2, SmallMask = 2, FightMask = 3;

// What an army does with no order from anyone: carriers launch, those that wait for an order stand
// by, and the rest advance.
int firstCommand(const fightArmyinfo& army) {
    return army.carrier ? Launch : waitsForAnOrder(army.army) ? StandBy : Advance;
}

bool isAboutACity(int64_t fightId) {
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isFight() && entry->subjectId == fightId) {
            // The first matching entry decides. An unknown cell counts as no city, and so does a
            // fight without an entry.
            const UserGrid* grid = store().GetUserGridByID(entry->targetCell);
            return grid && (grid->type == ground::City || grid->type == ground::Base);
        }
    return false;
}

} // namespace

// -- Building

void FightLayer::LoadAndSetup() {
    EnterSystem();
    // The view must exist by now, since the setup writes into its panels. Without a report the
    // setup does nothing and the empty view stays.
    SetupNewFight(report.get());
}

void FightLayer::EnterSystem() {
    loadView();
    layer->setVisible(false); // until the loading screen goes
    UI_Mask::getInstance()->hidemask(SmallMask);
    UIMarch::getInstance()->closemarchtools();
}

void FightLayer::loadView() {
    // Comes first, because the handlers below are attached to what it builds.
    buildView();
    side = t_side::Attacker;
    forcedEnd = endedEarly = secondsChanged = false;
    // A stand-by deadline an hour off, so that the time doesn't run out while the report is
    // awaited; takeTimes sets the real one.
    operationEnd = FightSysUtil::getNowinSec() + 3600;
    secondsLeft = -1;
    reopenFrom = 0;
    selected = NoSlot;
    lastTurn = {};
    // Skills of the last battle would otherwise count as active and be shown as expired in the
    // first turn.
    activeSkills = {};
    initializeReceived();
    UI_FightResult::getInstance()->SetDelayShowReportID(0);

    // One handler serves both; it tells them apart by the sender.
    for (const View& ground : {panel.root, panel.commands.confirm})
        ground->onTouch(this, &FightLayer::TouchMainPanel);
    panel.top.exit.onTap([this] { TouchPanelButton(); });
    panel.turnEnd.onTap([this] { OnTouchTurnendBtn(); });
    // The button is captured by value: the list it comes from is gone after the loop, and the
    // handler compares it with the confirm button.
    for (const View& button : {panel.leftRetreat.button, panel.rightRetreat.button, panel.diamondConfirm})
        button.onTap([this, button] { TouchDiamondEndBtn(button); });
    for (const int command : {StandBy, Advance, Retreat, Launch}) {
        const View button = panel.commands.buttonOf(command);
        button.onTap([this, button] { TouchCommandPanel(button); });
    }
    for (int slot = 0; slot < FieldSlots; ++slot)
        armies.image(slot).view.onTap([this, slot] { TouchArmyImage(slot); });
    for (int row = 0; row < SideSlots; ++row) {
        panel.leftList.buttons[row].view.onTap([this, row] { TouchLeftArmyButton(row); });
        panel.rightList.buttons[row].view.onTap([this, row] { TouchRightArmyButton(row); });
    }
    UI_Setting::getInstance()->ChangeBGM(BattleMusic);
}

void FightLayer::SetupNewFight(FightReport* opening) {
    if (!opening) return;
    UI_Mask::getInstance()->hidemask(FightMask);
    // First of all, because attacking() decides below which side's signs are shown and which can
    // be touched.
    takeSides(*opening);
    setAtkCommandVisible(attacking());
    setAttackArmyImgTouchable(attacking());
    setDefCommandVisible(!attacking());
    setDefenceArmyImgTouchable(!attacking());

    takeTimes(*opening);
    InitFightInfo(opening->resultSlots, opening->startSlots);
    // After the line is filled, since the price is worked out from the armies in it.
    offerDiamondEnd();
    MoveShowNewTurn();
    // Set last, so that touches and Run act on a battle that is wholly set up.
    phase = Operation;
    endState = Running;
}

void FightLayer::takeSides(const FightReport& opening) {
    withDefences = opening.battleType & FightReport::Siege;
    attackerId = opening.attackerId;
    defenderId = opening.defenderId;
    const int64_t me = self().getPlayerID();
    // The player defends only if he is the defender and not the attacker too. Anyone who is
    // neither sees the battle from the attacker's side.
    side = me == defenderId && me != attackerId ? t_side::Defender : t_side::Attacker;
    solo = opening.solo;
    weather = opening.weather;
    line.distance = opening.distance;
    panel.top.attacker.label.text(opening.attackerName);
    // An empty name gives way to the one that a fresh report starts with.
    panel.top.defender.label.text(opening.defenderName.empty() ? FightReport().defenderName
                                                               : opening.defenderName);
    panel.top.showOfficers(opening.officers);
}

void FightLayer::takeTimes(const FightReport& opening) {
    turn = opening.turn;
    // Turn 3 of a battle that started at 1000 ends at 1090. Both deadlines are set, so that no old
    // one is left over.
    operationEnd = nextOperationEnd = opening.startTime + int64_t(ServersTurn) * turn;
    refreshCountdownNoUI();
}

void FightLayer::offerDiamondEnd() {
    const View own = attacking() ? panel.leftRetreat.button : panel.rightRetreat.button;
    const bool possible = isAboutACity(fightId);
    // The button stays visible but dimmed where the fight is not about a city.
    own.show().usable(possible)->setOpacity(possible ? 255 : 120);
    refreshDiamondendCost();
}

// -- The line

// The signs show the orders that stand, as the server tells them or else as the player left them. An army
// that has had none advances; only one that doesn't begin so is told.
void FightLayer::fillLine(const std::vector<ReportArmyInfo>& now, const std::vector<ReportArmyInfo>& start) {
    panel.top.turn.showTurn(turn);
    line.fill(now, start, withDefences);
    // Read from the member and not from the arguments, so the report must be set before the line
    // is filled.
    line.board(report->carried);
    const FightCommandCache::Commands& commands = FightCommandCache::getInstance()->getCommands(fightId);
    for (int slot = 0; slot < FieldSlots; ++slot) {
        fightArmyinfo& army = line.slots[slot];
        if (!army.known()) continue;
        // A zero means no order. If the server has none but the player left a Retreat, Retreat
        // stands; if neither has one, firstCommand fills in.
        const int standing = now[slot].command ? now[slot].command : commands[slot];
        // A carrier without any order gets Launch and counts as commanded, while an army that
        // simply advances doesn't.
        army.commanded = !standing && firstCommand(army) != Advance;
        line.setCommand(slot, standing ? standing : firstCommand(army));
        // An army's reach depends on the city of its own side, hence the choice by slot.
        army.moveDistance = FightSysUtil::CalcArmyMoveDistance(
            army.army, attacks(slot) ? report->attackerCityId : report->defenderCityId);
    }
}

// Also where no player's city is at stake: defences that fire must be seen.
bool FightLayer::showsWall() const {
    if (!withDefences) return false;
    // The slots from FieldSlots on hold the defences.
    return (defenderId && rules().CheckIsCityConquerFight(fightId)) ||
           std::any_of(line.slots.begin() + FieldSlots, line.slots.end(),
                       std::mem_fn(&fightArmyinfo::stands));
}

void FightLayer::InitFightInfo(const std::vector<ReportArmyInfo>& now,
                               const std::vector<ReportArmyInfo>& start) {
    // Before the drawing below, which reads the line and its distance.
    fillLine(now, start);
    panel.ground.dress(weather);
    panel.wall.view.show(showsWall());
    panel.SetBattleDistance(line.distance, Margin);
    armies.drawUp(line, side);
}

// This turn's orders stay, and go out again: the server may never have had them.
void FightLayer::InitFightInfoNoUI(const std::vector<ReportArmyInfo>& now,
                                   const std::vector<ReportArmyInfo>& start) {
    // A copy, because fillLine overwrites the orders that are put back below.
    const auto before = line.slots;
    fillLine(now, start);
    for (int slot : BattleLine::armiesOf(side)) {
        // If the server says Advance and the player has chosen Retreat, Retreat stays. If he has
        // chosen nothing, the server's Advance holds; where the server has no order, the earlier
        // one is restored.
        if (!line.slots[slot].known() || (now[slot].command && !before[slot].commanded)) continue;
        line.setCommand(slot, before[slot].command);
        line.slots[slot].commanded = before[slot].commanded;
    }
    armies.refresh(line, 0.3f);
}

void FightLayer::refreshInformationNotExpectly() {
    // A battle that has ended, or is waiting for a paid end, is not set running again by a late
    // report.
    if (!report || endState != Running) return;
    takeSides(*report);
    takeTimes(*report);
    panel.SetBattleDistance(line.distance, Margin);
    lastTurn.actions.clear(); // the report has them all
    InitFightInfoNoUI(report->resultSlots, report->startSlots);
    refreshDiamondendCost();
    MoveShowNewTurn();
    // Any wait for an answer is dropped here. If the new deadline is already close, the next tick
    // sends the restored orders.
    phase = Operation;
}

void FightLayer::setAttackArmyImgTouchable(bool touchable) {
    for (int slot : BattleLine::armiesOf(t_side::Attacker)) armies.image(slot).view->setTouch(touchable);
}
void FightLayer::setDefenceArmyImgTouchable(bool touchable) {
    for (int slot : BattleLine::armiesOf(t_side::Defender)) armies.image(slot).view->setTouch(touchable);
}
void FightLayer::setAtkCommandVisible(bool visible) {
    for (int slot : BattleLine::armiesOf(t_side::Attacker)) armies.image(slot).showCommand(visible);
}
void FightLayer::setDefCommandVisible(bool visible) {
    for (int slot : BattleLine::armiesOf(t_side::Defender)) armies.image(slot).showCommand(visible);
}

// -- Leaving

void FightLayer::saveCurrentCommands() const {
    // Kept under the fight's id, where fillLine finds them when the battle is entered again. It
    // must run before setToInitialState clears both the id and the line.
    FightCommandCache::Commands& commands = FightCommandCache::getInstance()->getCommands(fightId);
    for (int slot = 0; slot < FieldSlots; ++slot) commands[slot] = line.slots[slot].command;
}

void FightLayer::setToInitialState() {
    fightId = 0;
    phase = NoReport;
    line = {};
    panel.leftList.CleanButtons();
    panel.rightList.CleanButtons();
    panel.top.showOfficers({});
}

// The result screen leaves the battle when it closes, unless the layer is hidden by then.
void FightLayer::leaveScreen() {
    report.reset();
    setToInitialState();
    // The view goes before the result is closed, so that closing it doesn't leave the battle a
    // second time.
    removeView();
    UI_FightResult::getInstance()->closemenu();
}

void FightLayer::exitSystem() {
    // Before leaveScreen, which wipes the id and the orders that are needed here. A battle that
    // never got its report has nothing to send.
    if (endState == Running && phase != NoReport) {
        sendCommand();
        saveCurrentCommands();
    }
    // Otherwise a later tick would report a missing answer and set endState back to Running.
    diamondEndDue = 0;
    leaveScreen();
    UI_Mask::getInstance()->hidemask(FightMask);
    // After a forced end the game's data are gone, so neither the list nor the city is refreshed.
    if (IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance(); intelligence && !forcedEnd)
        intelligence->RefreshList();
    FightSysManager::Exit();
    if (!forcedEnd) refreshCity(section::WildLands); // there may be a new one to explain
    // Ends the first battle's special rules, which inFirstBattle reads from this.
    Local_Fight_Center::getInstance()->initialType = Local_Fight_Initial_Type::None;
}
