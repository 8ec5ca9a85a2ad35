/*
 * Turns touches into orders. Picking an army selects it and offers its commands, a command button
 * writes the order into the line, and the field or the confirm button ends the picking. Nothing is
 * sent by choosing a command; sendCommand later reads the orders off the line. The selected slot
 * is shared by these steps and is given up by onOperationEnd. In the first battle the same touches
 * also move the tutorial's lessons on.
 */
#include "game/fight/FightSysManager.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/scene/FightLayer.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/steps.h"

using namespace fight;

namespace {

bool inFirstBattle() {
    return FightSysManager::curmode == FightSysManager::Simulated &&
           Local_Fight_Center::getInstance()->initialType == Local_Fight_Initial_Type::FirstBattle;
}

} // namespace

// -- Picking an army

void FightLayer::TouchArmyImage(int slot) {
    const fightArmyinfo& army = line.slots[slot];
    // Orders can be given in Operation only, and a fallen army takes none.
    if (phase != Operation || !army.stands()) return;
    if (inFirstBattle() && slot != 0 && !lesson::isDone(step::FirstArmy)) return; // the arrow is at the first
    // Draws the trail of the army picked before, so it must run while `selected` still names that
    // one.
    showPickedTrail();
    selected = slot;
    panel.commands.offerLaunch(army.carrier);
    // A carried army gets no preview of its way; its present command is lit instead.
    if (army.carried) {
        panel.commands.SetHighLight(panel.commands.buttonOf(army.command));
    } else {
        const BattleLine::Room room = line.roomOf(slot);
        armies.preview(slot, army, room);
        panel.bringIntoSight(armies.image(slot).front().y);
        if (room.blocked) lesson::show(step::FrontLine);
    }
    markPicked();

    if (!inFirstBattle()) return;
    if (lesson::isDone(step::FirstArmy)) return lesson::touched(armies.image(1).view, step::SecondArmy);
    lesson::touched(armies.image(0).view, step::FirstArmy);
    lesson::pointAt(panel.commands.right, step::AdvanceButton);
}

void FightLayer::TouchLeftArmyButton(int row) {
    // Rows of the other side's list do nothing, since the player commands just his own.
    if (const int slot = armies.slotOfRow(t_side::Attacker, row); slot != NoSlot && attacking())
        TouchArmyImage(slot);
}

void FightLayer::TouchRightArmyButton(int row) {
    if (const int slot = armies.slotOfRow(t_side::Defender, row); slot != NoSlot && !attacking())
        TouchArmyImage(slot);
}

void FightLayer::markPicked() {
    // The old outlines go first, or those of the earlier pick and its target would stay.
    RemoveAllMutableBG();
    SetMutableBG(selected, true);
    GetAttackTargetSlot(selected, line.slots[selected].command);
}

void FightLayer::GetAttackTargetSlot(int slot, int command) {
    // An order without a target, such as one that reaches nobody, outlines no enemy.
    if (const int target = line.targetOf(slot, command); target != NoSlot) SetMutableBG(target, false);
}

void FightLayer::showPickedTrail() {
    // The check for NoSlot must come first, as it is no index into the slots.
    if (selected == NoSlot || line.slots[selected].carried) return;
    ArmyImage& picked = armies.image(selected);
    if (line.slots[selected].command == Launch) return picked.hideTrail();
    panel.MoveShowAnimation(picked);
}

// -- Its order

void FightLayer::TouchCommandPanel(View button) {
    if (phase != Operation || selected == NoSlot) return;
    fightArmyinfo& army = line.slots[selected];
    army.command = panel.commands.commandOf(button);
    // Marks the order as the player's own, which lets it win over the server's when
    // InitFightInfoNoUI fills the line again.
    army.commanded = true;
    armies.previewCommand(selected, army);
    markPicked();

    if (inFirstBattle() && army.command == Advance && !lesson::isDone(step::AdvanceButton)) {
        lesson::touched(button, step::AdvanceButton);
        lesson::pointAt(panel.commands.confirm, step::ConfirmButton);
    }
}

// The field itself, or the button that confirms an order.
void FightLayer::TouchMainPanel(eng::Widget* sender, int event) {
    const bool confirms = sender == panel.commands.confirm.widget();
    const float dragged = sender->touchNow().y - sender->touchStart().y;
    if (event == eng::Began) dragFrom = panel.field->pos().y;
    if (event == eng::Moved && !confirms && !inFirstBattle()) panel.dragField(dragFrom + dragged);
    if (event != eng::Ended || phase != Operation) return;

    // The field is where it was when the touch began, so this was a tap and not a drag.
    if (confirms || panel.field->pos().y == dragFrom) panel.showAllRows();
    // The phase stays Operation, so orders may still change; Run sends them again when the time is
    // up.
    if (confirms && FightSysManager::curmode != FightSysManager::Simulated) sendCommand();
    // Before onOperationEnd, which forgets the army whose trail this draws.
    showPickedTrail();
    onOperationEnd();
    if (inFirstBattle() && (confirms || lesson::isDone(step::AdvanceButton))) {
        lesson::touched(panel.commands.confirm, step::ConfirmButton);
        lesson::show(step::TouchSecondArmy);
    }
}

void FightLayer::OnTouchTurnendBtn() {
    if (phase != Operation) return;
    // Leaves no seconds, so the Run below finds the time up and sends the orders at once instead
    // of at the next tick. endedEarly must be set before that, because sendCommand takes it along.
    operationEnd = FightSysUtil::getNowinSec();
    endedEarly = true;
    panel.turnEnd.hide();
    Run(Tick);
}

// Each army shows the way that its standing order will take it.
void FightLayer::MoveShowNewTurn() {
    // Borrows `selected` for each army in turn, since showPickedTrail works on that;
    // onOperationEnd resets it afterwards. The line must be filled by now.
    for (int slot : BattleLine::armiesOf(side)) {
        const fightArmyinfo& army = line.slots[slot];
        if (!army.stands() || !army.known() || army.carried) continue;
        selected = slot;
        armies.preview(slot, army, line.roomOf(slot));
        showPickedTrail();
    }
    onOperationEnd();
}

void FightLayer::onOperationEnd() {
    panel.onOperationEnd();
    RemoveAllMutableBG();
    selected = NoSlot;
}
