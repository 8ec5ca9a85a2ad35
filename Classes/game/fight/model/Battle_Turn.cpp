/*
 * Plays one turn on the battle in place and records it as a list of actions. The turn number goes
 * up first, because it decides which skills are in force; then the slots act one after another, by
 * current speed. Each one moves as far as the enemy lets it and strikes until a target survives or
 * none is left, and losses count at once for those who act later. An action is pushed before its
 * blow is worked out, and strike() completes whichever is last in the list.
 */
#include "game/data/QV7GameDataSys.h"
#include "game/fight/model/Battle.h"
#include "game/fight/model/targets.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace fight {
namespace {

constexpr int FirstCounterSkill = 1120, LastCounterSkill = 1129;

// Armies only: the defences have numbers from FieldSlots on and are in neither range.
auto armiesOf(bool attacker) {
    return attacker ? std::views::iota(0, SideSlots) : std::views::iota(SideSlots, FieldSlots);
}
bool onTheField(const Local_Slot_Data& slot) { return slot.alive() && !slot.carried; }

// A skill that names no armies is for all.
bool isFor(const OfficerSkill& skill, int army) {
    return skill.targets.empty() || std::ranges::count(skill.targets, army) > 0;
}

class Turn {
public:
    Turn(const QV7GameDataSys& tables, Battle& battle) : tables(tables), battle(battle) {}

    Turninfo play() {
        Turninfo played;
        played.turn = ++battle.turn;
        played.attackerSkills = reeffectskills(battle.attacker.officer);
        played.defenderSkills = reeffectskills(battle.defender.officer);
        for (int slot : reorderslotsbyattackspeed()) recountslotstatus(slot);
        played.actions = std::move(actions);
        played.slots = battle.line();
        return played;
    }

private:
    const Local_Officer_Data& officerOf(int slot) const {
        return (attacks(slot) ? battle.attacker : battle.defender).officer;
    }

    // A skill works for the first skmt turns of each period of skid. With 5 and 2 it is in force
    // on turns 1, 2, 6 and 7. Without a period it never is, which also avoids dividing by zero.
    bool inForce(const OfficerSkill* skill) const {
        const int age = skill && skill->skid ? battle.turn % skill->skid : 0;
        return age != 0 && age <= skill->skmt;
    }

    std::vector<int> reeffectskills(const Local_Officer_Data& officer) const {
        std::vector<int> skills;
        for (int id : officer.skills)
            if (inForce(tables.GetOfficerSkillByID(id))) skills.push_back(id);
        return skills;
    }

    // 100, and what the skills of its side add for an army.
    float percentBySkills(int slot, int32_t GameInfluence::*effect) const {
        // Skills add up and don't multiply: 10 and 20 give 130.
        int percent = 100;
        for (int id : officerOf(slot).skills) {
            const OfficerSkill* skill = tables.GetOfficerSkillByID(id);
            if (!inForce(skill) || !isFor(*skill, battle.at(slot).army)) continue;
            if (const GameInfluence* effects = tables.GetGameInfluenceByID(skill->iid))
                percent += effects->*effect;
        }
        return float(percent);
    }

    // Speed from skills piles up for as long as they are in force.
    void hasten(int slot) {
        Local_Slot_Data& army = battle.at(slot);
        for (int id : officerOf(slot).skills) {
            const OfficerSkill* skill = tables.GetOfficerSkillByID(id);
            const GameInfluence* effects = skill ? tables.GetGameInfluenceByID(skill->iid) : nullptr;
            if (!effects || !effects->isa || !isFor(*skill, army.army)) continue;
            // With speed 100 and a skill of 20 that lasts two turns out of five, current speed is
            // 120, then 140, and 100 again on turn 3. It only settles who acts first; the distance
            // covered comes from speed.
            army.currentSpeed = inForce(skill) ? army.currentSpeed + effects->isa : army.speed;
        }
    }

    // The fastest first, of equals the lower slot; the defences last.
    std::vector<int> reorderslotsbyattackspeed() {
        std::vector<int> order;
        for (int slot = 0; slot < FieldSlots; ++slot) {
            hasten(slot);
            if (battle.at(slot).currentSpeed > 0) order.push_back(slot);
        }
        // The sort has to be stable: the slots go in by number, and equals must keep that order.
        std::ranges::stable_sort(order, std::greater(),
                                 [&](int slot) { return battle.at(slot).currentSpeed; });
        for (int slot = FieldSlots; slot < LineSlots; ++slot) order.push_back(slot);
        return order;
    }

    void recountslotstatus(int slot) {
        Local_Slot_Data& actor = battle.at(slot);
        // Asked only when the slot's turn comes, as it may have been destroyed earlier in the same
        // turn.
        if (!onTheField(actor)) return;
        // Launching takes the carrier's whole turn: it neither moves nor strikes.
        if (actor.order == Local_Slot_Data::Launch) return launch(slot);
        const int move = slot < FieldSlots ? countposition(slot) - actor.position : 0;
        actor.position += move;
        // Those on board move along and are recorded first. The carrier's own action has to be the
        // last one, since strike() fills in the last.
        for (int rider : onBoard(slot)) {
            battle.at(rider).position = actor.position;
            if (move) actions.push_back({.slot = rider, .move = move, .state = ReportArmyInfo::Carried});
        }
        actions.push_back({.slot = slot, .move = move});
        simulateattackprocess(slot);
    }

    std::vector<int> onBoard(int carrier) const {
        std::vector<int> riders;
        for (int slot : armiesOf(attacks(carrier)))
            if (battle.at(slot).carried && battle.at(slot).alive() && battle.carrierOf(slot) == carrier)
                riders.push_back(slot);
        return riders;
    }

    void launch(int carrier) {
        actions.push_back({.slot = carrier});
        for (int rider : onBoard(carrier)) {
            // Aircraft that come later in the order can still act this turn; those whose place has
            // passed wait for the next.
            battle.at(rider).carried = false;
            actions.push_back({.slot = rider});
        }
    }

    int buff(const Local_Slot_Data& from, const Local_Slot_Data& to) const {
        return tables.GetArmyBuffPercent(classOf(from.army), classOf(to.army));
    }

    // The nearest enemy on its way stops an army, unless neither can hurt the other.
    int countposition(int slot) const {
        const Local_Slot_Data& actor = battle.at(slot);
        int goal = actor.position + forward(slot) * actor.speed * actor.order;
        // Every enemy in the way pulls the goal back, so the nearest one wins whatever the slot
        // order. An attacker bound for 1500 with enemies at 1400 and 1200 stops at 1200. Defences
        // don't block the way.
        for (int other : armiesOf(!attacks(slot))) {
            const Local_Slot_Data& enemy = battle.at(other);
            const bool inTheWay = onTheField(enemy) && (enemy.position - goal) * forward(slot) <= 0;
            if (inTheWay && (buff(actor, enemy) || buff(enemy, actor))) goal = enemy.position;
        }
        return std::clamp(goal, 0, battle.distance);
    }

    int targetOf(int slot) const {
        const auto at = [this](int number) -> const Local_Slot_Data& { return battle.at(number); };
        return targetFrom(at(slot).position, slot, at);
    }

    bool strikesBack(int slot) const {
        // The first counter skill in the officer's list decides; further ones are not looked at.
        for (int id : officerOf(slot).skills)
            if (id >= FirstCounterSkill && id <= LastCounterSkill)
                return inForce(tables.GetOfficerSkillByID(id));
        return false;
    }

    // Who destroys his target strikes again; a target that survives may strike back, however far.
    void simulateattackprocess(int slot) {
        // The target is chosen anew after each kill. The loop goes on only when a target has
        // fallen, so it ends when none is left in range.
        for (int target = targetOf(slot); target != NoSlot; target = targetOf(slot)) {
            strike(target);
            if (battle.at(target).alive()) {
                if (!strikesBack(target)) return;
                // Pushed before the blow, because strike() reads from the last action who is
                // striking. A counter is not answered in turn.
                actions.push_back({.slot = target, .counter = true});
                return strike(slot);
            }
            // Opens the action for the next blow. If no target is found, it stays in the record
            // without one.
            actions.push_back({.slot = slot});
        }
    }

    // The blow of the last action. A carrier takes those on board down with it.
    void strike(int target) {
        // A copy and not a reference: the pushes below may move the list's storage. The damage is
        // recorded in full, even when it exceeds the units that are left.
        ReplayArmyAction blow = actions.back();
        blow.target = target;
        blow.damage = countdamage(blow.slot, target);
        actions.back() = blow;
        lose(target, blow.damage);
        if (battle.at(target).alive()) return;
        // The target is already dead here, and onBoard() still finds its riders. Each is lost with
        // its whole count.
        for (int rider : onBoard(target)) {
            actions.push_back({.slot = blow.slot,
                               .target = rider,
                               .damage = battle.at(rider).count,
                               .counter = blow.counter});
            lose(rider, actions.back().damage);
        }
    }

    void lose(int slot, int units) {
        Local_Slot_Data& army = battle.at(slot);
        // Capped, so a count never drops below zero and the losses match what was really there.
        const int fallen = std::min(army.count, units);
        army.count -= fallen;
        army.losses += fallen;
    }

    // Single precision and this order are part of the rule: they decide what is rounded up.
    int countdamage(int slot, int targetSlot) const {
        // For example, 100 units with attack 10 and a buff of 150 have a force of 1500. Against 50
        // hit points and armour 20 the toughness is 100, so 15 fall, or 30 when both stand at the
        // same position.
        const Local_Slot_Data &actor = battle.at(slot), &target = battle.at(targetSlot);
        float force = float(actor.attack) * float(actor.count);
        force *= float(buff(actor, target)) / 100;
        force *= percentBySkills(slot, &GameInfluence::iaaa) / 100;
        force *= actor.position == target.position ? 2 : 1;
        float toughness = float(target.hitPoints) * (float(target.armour) / 20 + 1);
        toughness *= percentBySkills(targetSlot, &GameInfluence::iaa) / 100;
        // Checked first, so that an army without force does nothing even to a target without
        // toughness. Any force above zero fells at least one unit, because the result is rounded
        // up.
        if (force <= 0) return 0;
        // The limit is applied in double, which holds INT32_MAX exactly; a float would round it up
        // beyond what an int can take. A target without toughness is lost whole.
        return toughness > 0 ? int(std::min<double>(std::ceil(force / toughness), INT32_MAX)) : target.count;
    }

    const QV7GameDataSys& tables;
    Battle& battle;
    std::vector<ReplayArmyAction> actions;
};

} // namespace

Turninfo playTurn(const QV7GameDataSys& tables, Battle& battle) { return Turn(tables, battle).play(); }

} // namespace fight
