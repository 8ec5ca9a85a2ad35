/*
 * Keeps the state of a battle slot by slot and carries it from turn to turn. `fill` sets it up
 * from two lists of armies and `board` then puts aircraft on their carriers; after that each turn
 * goes through beginTurn for the orders and `play` for the actions, while setInfo takes over a new
 * state as given. `play` corrects the actions it gets, and the screen should show the ones it
 * answers. The questions at the end read the slots and change nothing. Whether a carrier is loaded
 * follows from its aircraft and is worked out anew after each change.
 */
#include "game/fight/scene/BattleLine.h"

#include "game/data/vocabulary.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/targets.h"

#include <algorithm>
#include <numeric>
#include <utility>

using namespace fight;

namespace {

// Leaves the army's id, name, order and whether it is carried as they are. A slot without an army
// counts as empty even if a count was sent for it.
void take(fightArmyinfo& slot, const ReportArmyInfo& now) {
    slot.count = now.army > 0 ? now.count : 0;
    slot.position = now.position;
    slot.state = now.state;
    slot.range = now.range;
    slot.alive = slot.count > 0;
}

} // namespace

void BattleLine::fill(const std::vector<ReportArmyInfo>& now, const std::vector<ReportArmyInfo>& start,
                      bool withDefences) {
    slots = {};
    onBoard.clear();
    // Slots beyond the shorter list stay empty, so 12 start slots and 10 current ones fill at most
    // 10.
    const size_t given = std::min({now.size(), start.size(), size_t(withDefences ? LineSlots : FieldSlots)});
    for (size_t i = 0; i < given; ++i) {
        fightArmyinfo& slot = slots[i];
        // The id comes from the start, so an army that has been lost since still has its name and
        // type.
        slot.army = start[i].army;
        take(slot, now[i]);
        // Defences stand at the far end whatever was sent, so `distance` has to be set before this
        // runs.
        if (isDefence(int(i))) slot.position = distance;
        if (const GameArmy* record = tables().GetGameArmyByID(slot.army)) {
            slot.name = record->aname;
            slot.type = record->atype;
            slot.moveDistance = record->aspeed;
        }
    }
}

// Runs after `fill`, which sets the states read here and clears `onBoard`; a second call without
// it would enter the aircraft twice. Aircraft that aren't in the state Carried are passed over.
void BattleLine::board(const std::map<int, std::vector<int>>& carriers) {
    for (const auto& [carrier, aircraft] : carriers)
        for (int slot : aircraft) {
            if (!isSlot(carrier) || !isSlot(slot) || slots[slot].state != ReportArmyInfo::Carried) continue;
            slots[slot].carried = true;
            onBoard[carrier].push_back(slot);
        }
    lookOnBoard();
}

void BattleLine::lookOnBoard() {
    for (const auto& [carrier, aircraft] : onBoard) {
        slots[carrier].carrier = std::ranges::any_of(aircraft, [&](int slot) { return slots[slot].carried; });
        // Set again because the load has changed: an empty carrier can't keep the order to launch.
        setCommand(carrier, slots[carrier].command);
    }
}

void BattleLine::setCommand(int slot, int command) {
    // A carrier with nothing on board advances instead of launching.
    slots[slot].command = command == Launch && !slots[slot].carrier ? Advance : command;
}

void BattleLine::setInfo(const std::vector<ReportArmyInfo>& now) {
    // An id of 0 says nothing about the slot, which then keeps its state.
    for (size_t i = 0; i < std::min(now.size(), slots.size()); ++i)
        if (now[i].army != 0) take(slots[i], now[i]);
    // `take` has just overwritten the positions of the defences.
    for (int i = FieldSlots; i < LineSlots; ++i) slots[i].position = distance;
    // Just aircraft that `board` has entered can come back on board here; for others the state
    // alone isn't enough.
    for (const auto& [carrier, aircraft] : onBoard)
        for (int slot : aircraft) slots[slot].carried = slots[slot].state == ReportArmyInfo::Carried;
    lookOnBoard();
}

// -- A turn

void BattleLine::forgetTurn() {
    // The records cover one turn, so `play` clears them before its first action.
    blows = counterBlows = {};
    attackOrders.fill(AttackOrder::None);
}

void BattleLine::beginTurn(const std::vector<int>& standing) {
    // A slot that was given an order keeps it for this turn, and the exchange opens it to the
    // standing orders of the next one. A 0 in the list leaves the order as it is.
    for (size_t i = 0; i < slots.size(); ++i)
        if (!std::exchange(slots[i].commanded, false) && i < standing.size() && standing[i])
            setCommand(int(i), standing[i]);
}

std::vector<ReplayArmyAction> BattleLine::play(const std::vector<ReplayArmyAction>& actions) {
    forgetTurn();
    std::vector<ReplayArmyAction> played;
    // Copied, because the action is corrected on the way and the caller's list must stay as it
    // was.
    for (ReplayArmyAction action : actions) {
        if (!isSlot(action.slot)) continue;
        if (!isSlot(action.target)) action.target = NoSlot;
        // Negative damage would add to the target's count.
        if (action.target == NoSlot || action.damage < 0) action.damage = 0;

        fightArmyinfo& actor = slots[action.slot];
        const int64_t farthest = std::max(distance, 0);
        // Keeps the army on the field: at 90 of 100 a move of 30 ends at 100, and the action then
        // says 10. The sum is made in 64 bits so that a huge move can't overflow.
        const int to = int(std::clamp<int64_t>(int64_t(actor.position) + action.move, 0, farthest));
        action.move = to - actor.position;
        actor.position = to;
        actor.state = action.state;
        // Compares the old `carried` with the new state, so it has to come before the flag is
        // cleared.
        action.drop = actor.carried && action.state == ReportArmyInfo::OnItsOwn;
        if (action.drop) actor.carried = false;
        (action.counter ? counterBlows : blows)[action.slot].move += action.move;
        if (action.damage > 0) {
            // No more can be lost than is left: a blow of 50 on 30 becomes 30 and the count ends
            // at 0.
            action.damage = std::min(action.damage, slots[action.target].count);
            strike(action);
        }
        played.push_back(action);
    }
    // After the last action, so that a carrier whose aircraft have all left loses its order to
    // launch.
    lookOnBoard();
    return played;
}

void BattleLine::strike(const ReplayArmyAction& action) {
    auto& records = action.counter ? counterBlows : blows;
    // Damage adds up over the turn, while for target and striker the last blow counts.
    records[action.slot].target = action.target;
    records[action.target].hitBy = action.slot;
    records[action.target].damage += action.damage;
    if (!action.counter) {
        AttackOrder &own = attackOrders[action.slot], &theirs = attackOrders[action.target];
        // The first part an army plays in the turn stays: one that has attacked and is hit later
        // remains Attacked. Counterblows don't change it.
        if (own == AttackOrder::None) own = AttackOrder::Attacked;
        if (theirs == AttackOrder::None) theirs = AttackOrder::WasAttacked;
    }

    fightArmyinfo& target = slots[action.target];
    target.count -= action.damage;
    if (target.count > 0) return;
    (action.counter ? target.killedByCounter : target.killed) = true;
    // What is still on board is lost with the carrier and in the same way. For a target that
    // carries nothing this adds an empty list, which lookOnBoard reads as not loaded.
    for (int slot : onBoard[action.target]) {
        fightArmyinfo& aircraft = slots[slot];
        if (!aircraft.carried) continue; // it has taken off
        aircraft.count = 0;
        aircraft.killed = target.killed;
        aircraft.killedByCounter = target.killedByCounter;
    }
}

// -- Questions

std::vector<int> BattleLine::armiesOf(t_side side) {
    // Empty slots are included and defences left out, so callers have to check the slots
    // themselves.
    std::vector<int> all(SideSlots);
    std::iota(all.begin(), all.end(), side == t_side::Attacker ? 0 : SideSlots);
    return all;
}

// Lists just the orders given to single slots since the last beginTurn, not the standing ones.
Orders BattleLine::ordersOf(t_side side) const {
    Orders orders;
    for (int i : armiesOf(side)) {
        if (slots[i].army <= 0 || !slots[i].commanded) continue;
        switch (slots[i].command) {
        case StandBy: orders.standBy.push_back(i); break;
        case Advance: orders.advance.push_back(i); break;
        case Retreat: orders.retreat.push_back(i); break;
        case Launch: orders.launch.push_back(i); break;
        }
    }
    return orders;
}

bool BattleLine::troopsAllGone(t_side side) const {
    // Counts the defences too. A defender with just a wall left isn't gone, though anyToCommand
    // answers false for him.
    for (int i = 0; i < LineSlots; ++i)
        if (sideOf(i) == side && slots[i].stands()) return false;
    return true;
}

bool BattleLine::anyToCommand(t_side side) const {
    return std::ranges::any_of(armiesOf(side), [this](int i) { return slots[i].stands(); });
}

int BattleLine::mostFowardAtkArmyPosition() const {
    // Without a living attacker the front is the attackers' own end, so it blocks nobody.
    int front = 0;
    for (int i : armiesOf(t_side::Attacker))
        if (slots[i].army > 0 && slots[i].alive) front = std::max(front, slots[i].position);
    return front;
}

int BattleLine::mostFowardDefArmyPosition() const {
    // The far end plays the same part for the defenders.
    int front = distance;
    for (int i : armiesOf(t_side::Defender))
        if (slots[i].army > 0 && slots[i].alive) front = std::min(front, slots[i].position);
    return front;
}

int64_t BattleLine::curTotalArmy(bool attacker) const {
    int64_t people = 0;
    for (int i = 0; i < LineSlots; ++i)
        if (const GameArmy* record = tables().GetGameArmyByID(slots[i].army);
            record && attacks(i) == attacker)
            people += int64_t(record->bcpopu) * std::max(slots[i].count, 0);
    return people;
}

// `carrier` is an army id and not a slot, so this asks for aircraft of that kind of carrier
// anywhere on the side.
bool BattleLine::existsCarriedArmy(int carrier, bool attacker) const {
    return std::ranges::any_of(armiesOf(attacker ? t_side::Attacker : t_side::Defender), [&](int i) {
        return FightSysUtil::GetCarrierArmyID(slots[i].army) == carrier && slots[i].count > 0 &&
               slots[i].state == ReportArmyInfo::Carried;
    });
}

BattleLine::Room BattleLine::roomOf(int slot) const {
    const int at = slots[slot].position, move = slots[slot].moveDistance;
    Room room{std::min(move, at), std::min(move, distance - at)};
    // With a distance of 100, an attacker at 40 who moves 30 has 30 to each side. If the foremost
    // defender is at 60, just 20 are left on the right and the room is blocked. A front exactly 30
    // away wouldn't block it.
    const int toFront = attacks(slot) ? mostFowardDefArmyPosition() - at : at - mostFowardAtkArmyPosition();
    room.blocked = move > toFront;
    if (room.blocked) (attacks(slot) ? room.right : room.left) = toFront;
    return room;
}

int BattleLine::targetOf(int slot, int command) const {
    if (slots[slot].carried || command == Launch) return NoSlot;
    const Room room = roomOf(slot);
    // True for an attacker's advance and a defender's retreat.
    const bool toTheRight = attacks(slot) == (command == Advance);
    const int move = command == StandBy ? 0 : toTheRight ? room.right : -room.left;
    // Looks from where the order would take the army while the others stay put: from 40 with 20 of
    // room an advance aims from 60.
    return targetFrom(slots[slot].position + move, slot,
                      [this](int number) -> const fightArmyinfo& { return slots[number]; });
}
