/*
 * Plays a local battle on one Battle value and talks to FightSysManager in reports and turns. The
 * sides are set first; initiallocalfight then draws them up and opens the fight with a report.
 * After that each call of oncommandsent gives the orders, plays one turn on the same Battle and
 * sends the outcome back. Without a battle, opening and orders do nothing; fightType and
 * initialType stay as they were when it is released.
 */
#include "game/fight/Local_Fight_Center.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/model/FightSysUtil.h"

using namespace fight;

void Local_Fight_Center::setSide(bool attacker, Local_Side_Data side) {
    // A battle that is already there keeps its turn and its other side; setSides replaces the
    // whole of it.
    if (!battle) battle = Battle{};
    (attacker ? battle->attacker : battle->defender) = std::move(side);
}

void Local_Fight_Center::setSides(Local_Side_Data attacker, Local_Side_Data defender) {
    battle = {.attacker = std::move(attacker), .defender = std::move(defender)};
}

void Local_Fight_Center::initiallocalfight(Local_Fight_Type type, Local_Fight_Initial_Type occasion,
                                           int weather) {
    if (!battle) return;
    fightType = type;
    initialType = occasion;
    // Needs fightType, set just above. The defence slots are emptied before the armies are drawn
    // up, so defences left in a side take no part in a field battle.
    if (!withDefences())
        for (int slot = FieldSlots; slot < LineSlots; ++slot) battle->at(slot) = {};
    drawUp(*QV7GameDataSys::GetInstance(), *battle);
    if (occasion == Local_Fight_Initial_Type::FirstBattle) // they wait for the lesson on orders
        for (int slot : {0, 1}) battle->order(slot, Local_Slot_Data::Stand);
    openfightsys(weather);
}

void Local_Fight_Center::openfightsys(int weather) {
    const std::shared_ptr<FightReport> report = buildfightreport();
    report->weather = weather;
    FightSysManager::StartSimulateFight(report);
}

std::shared_ptr<FightReport> Local_Fight_Center::buildfightreport() const {
    auto report = std::make_shared<FightReport>();
    const UserSelfInfo& player = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    report->attackerId = player.getPlayerID();
    report->attackerName = player.getPlayerNick();
    report->defenderId = 1;
    // The player was written in as the attacker, against an opponent 1 without a name. If player
    // 77 defends, the swap makes 1 the attacker and 77 the defender.
    if (fightType == Local_Fight_Type::Defend || fightType == Local_Fight_Type::DefendCity) {
        std::swap(report->attackerId, report->defenderId);
        std::swap(report->attackerName, report->defenderName);
    }
    report->battleType = withDefences() ? FightReport::Siege : FightReport::Raid;
    report->distance = battle->distance;
    report->turn = 1;
    report->startTime = report->endTime = FightSysUtil::getNowinSec();
    // In the field the line ends after the armies' slots; in a siege the defences follow, with
    // position and order 0 whatever their slots hold.
    for (int number = 0; number < (withDefences() ? LineSlots : FieldSlots); ++number) {
        const Local_Slot_Data& slot = battle->at(number);
        const bool army = number < FieldSlots;
        report->startSlots.push_back(
            {slot.army, slot.count, army ? slot.position : 0, army ? slot.order : 0, slot.range});
    }
    // Nobody has fallen yet, so the result starts as a copy of the opening line.
    report->resultSlots = report->startSlots;
    return report;
}

void Local_Fight_Center::oncommandsent(const std::vector<int>& standby, const std::vector<int>& advance,
                                       const std::vector<int>& back, const std::vector<int>& launch) {
    if (!battle) return;
    auto give = [&](const std::vector<int>& slots, Local_Slot_Data::Order order) {
        for (int slot : slots) {
            // This leaves only the list in hand: {3, 5, -1, 7} gives orders to 3 and 5, and the
            // next list is still read.
            if (slot < 0) return;
            battle->order(slot, order);
        }
    };
    give(standby, Local_Slot_Data::Stand);
    give(advance, Local_Slot_Data::Advance);
    give(back, Local_Slot_Data::Back);
    give(launch, Local_Slot_Data::Launch);
    startnextturn();
}

void Local_Fight_Center::startnextturn() {
    // After the last turn the orders get no answer: the battle is dropped before another turn is
    // played.
    if (battle->turn >= LastTurn) return releasememory();
    sendActions(playTurn(*QV7GameDataSys::GetInstance(), *battle));
}

// It bears the number of the turn that begins.
void Local_Fight_Center::sendActions(Turninfo turn) {
    ++turn.turn;
    // Everything but army and count goes back to its default. The turn is this function's own
    // copy, so the address passed below is good only during the call.
    for (ReportArmyInfo& slot : turn.slots) slot = {.army = slot.army, .count = slot.count};
    FightSysManager::HandleFinishFightStepResponse(&turn);
}

void Local_Fight_Center::settestdata() {
    Local_Side_Data attacker, defender;
    for (int i = 0; i < 12; ++i) {
        // Twelve armies of 1000 on each side: 30101 to 31201 attack, 30102 to 31202 defend.
        attacker.add(30101 + 100 * i, 1000);
        defender.add(30102 + 100 * i, 1000);
    }
    setSides(attacker, defender);
    initiallocalfight(Local_Fight_Type::Attack, Local_Fight_Initial_Type::Practice);
}
