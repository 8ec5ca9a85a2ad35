/*
 * Works out a battle on a single line, with the attacker's slots at one end and the defender's at
 * the other. drawUp turns the units of both sides into slots and sets the length of the line; each
 * playTurn then lets a Turn walk through the living slots once, moving and striking with them, and
 * files the result in the fight. The Fight holds all state between turns, so drawUp must come
 * first. Losses count at once: a slot that acts late strikes with what is left of it.
 */
#include "server/world/Battle.h"

#include <algorithm>
#include <cmath>

namespace server {
namespace {

bool attacks(int slot) { return slot < Fight::Side; }

int highestTech(const Rules& rules, const Player* player, int series, Rules::Effect effect) {
    // Each match replaces the one before, so the last of the series in the order of techs decides,
    // and percentages aren't added up. Without a player or a match it stays 0.
    int value = 0;
    if (player)
        for (int32_t tech : player->techs)
            if (const GameBuilding* record = rules.tables.GetGameBuildingByID(tech);
                record && record->series == series)
                value = rules.effects(record->iid).*effect;
    return value;
}

// Units of one side with what its technologies make of them.
void place(const Rules& rules, Fight& fight, int first, int last, const Army& side, const Counts& units) {
    using I = GameInfluence;
    auto tech = [&](int series, Rules::Effect effect) {
        return highestTech(rules, side.player, series, effect);
    };
    // Whole numbers, rounded down: 50 raised by 15 percent is 57.
    auto raised = [](int value, int percent) { return value * (100 + percent) / 100; };
    int slot = first;
    for (const auto& [unit, count] : units) {
        const GameArmy* record = rules.tables.GetGameArmyByID(unit);
        // Unknown units and empty counts take no slot, and whatever no longer fits before last
        // stays out of the fight.
        if (!record || count <= 0 || slot > last) continue;
        const bool air = record->atype == 2, wall = record->atype == 4;
        Slot& placed = fight.slots[slot++];
        placed.unit = unit;
        placed.start = placed.count = count;
        placed.attack = raised(record->attack, tech(203, &I::iaaa));
        placed.armour = raised(record->aarmor, tech(204, &I::iaa));
        placed.range = raised(record->arange, tech(205, &I::ira));
        // At least 1, because strike divides by it.
        placed.hits = std::max(1, raised(record->ahp, tech(216, &I::iahp)));
        placed.speed = wall ? 0 : raised(record->aspeed, tech(207, &I::isa) + (air ? tech(215, &I::isa) : 0));
        placed.fixed = wall || record->astu;
        // The unit's number without its last two digits: 30301 is of kind 303.
        const int kind = unit / 100;
        placed.order = placed.fixed || kind == 303 || kind == 307 ? Slot::Stand : Slot::Advance;
        fight.distance = std::max(fight.distance, placed.range);
    }
}

class Turn {
public:
    Turn(const Rules& rules, Fight& fight) : rules(rules), fight(fight) {}

    Json::Value play() {
        for (int slot : order()) {
            Slot& actor = fight.slots[slot];
            if (!actor.alive()) continue;
            Json::Value& action = act(slot);
            // A launching slot is listed with its action, but it neither moves nor strikes.
            if (actor.order == Slot::Launch) continue;
            const int target = moved(slot);
            action["frmove"] = target - actor.position;
            actor.position = target;
            strike(slot);
        }
        return actions;
    }

private:
    Json::Value& act(int slot) {
        Json::Value& action = actions.append(Json::objectValue);
        action["frslot"] = slot;
        action["frmove"] = 0;
        action["frtar"] = -1;
        action["frdam"] = 0;
        action["festa"] = 1;
        action["frab"] = false;
        return action;
    }

    // The fastest first, the attacker before the defender; the wall's units last.
    std::vector<int> order() const {
        std::vector<int> slots;
        // A field slot without speed gets no action at all. Wall units are placed with speed 0, so
        // their slots are added below without this test.
        for (int slot = 0; slot < Fight::Field; ++slot)
            if (fight.slots[slot].speed > 0) slots.push_back(slot);
        // The sort has to be stable: at equal speed the lower slot, which is the attacker's, stays
        // in front.
        std::ranges::stable_sort(slots, std::greater(), [&](int slot) { return fight.slots[slot].speed; });
        for (int slot = Fight::Field; slot < int(fight.slots.size()); ++slot) slots.push_back(slot);
        return slots;
    }

    // Whoever stands in the way stops a move, unless neither can hurt the other.
    int moved(int slot) const {
        const Slot& actor = fight.slots[slot];
        if (actor.fixed) return actor.position;
        const int direction = attacks(slot) ? 1 : -1;
        int target = actor.position + direction * actor.speed * actor.order;
        const int first = attacks(slot) ? Fight::Side : 0;
        for (int i = first; i < first + Fight::Side; ++i) {
            const Slot& other = fight.slots[i];
            // An attacker who would reach 500 stops at 400 if an enemy stands there, while one at
            // 600 is no hindrance. Every stop shortens the way for the rest of the loop.
            if (!other.alive() || (other.position - target) * direction > 0) continue;
            if (rules.hits(actor.unit, other.unit) || rules.hits(other.unit, actor.unit))
                target = other.position;
        }
        return std::clamp(target, 0, fight.distance);
    }

    // One's own kind first, then the nearest, then the smaller number.
    int target(int slot) const {
        const Slot& actor = fight.slots[slot];
        const bool attacker = attacks(slot);
        auto choose = [&](int first, int last) {
            int best = -1;
            for (int i = first; i < last; ++i) {
                const Slot& other = fight.slots[i];
                // Negative once the two have passed each other, which still counts as in range.
                const int gap = attacker ? other.position - actor.position : actor.position - other.position;
                if (!other.alive() || gap > actor.range) continue;
                if (other.unit / 100 == actor.unit / 100) return i;
                auto rank = [&](const Slot& s) {
                    return std::pair(attacker ? s.position : -s.position, s.unit);
                };
                if (best < 0 || rank(other) < rank(fight.slots[best])) best = i;
            }
            return best;
        };
        if (!attacker) return choose(0, Fight::Side);
        // The wall is a target only while no field slot is in range.
        const int found = choose(Fight::Side, Fight::Field);
        return found >= 0 ? found : choose(Fight::Field, int(fight.slots.size()));
    }

    // A side that wipes out its target strikes again.
    void strike(int slot) {
        // The loop ends because a slot that was wiped out is no longer alive and can't be chosen
        // again.
        for (int other = target(slot); other >= 0; other = target(slot)) {
            const Slot& actor = fight.slots[slot];
            Slot& hit = fight.slots[other];
            const double force = double(actor.attack) * actor.count * rules.hits(actor.unit, hit.unit) / 100 *
                                 (actor.position == hit.position ? 2 : 1);
            // 100 men with attack 50 and a hit rate of 100 have a force of 5000. Against 100 hit
            // points and armour 20 the divisor is 200, so 25 fall, or 50 when both stand on the
            // same spot. Rounding up lets even the weakest hit kill one.
            const double loss = std::ceil(force / (hit.hits * (hit.armour / 20.0 + 1)));
            hit.count = int(std::max(0.0, hit.count - loss));
            Json::Value& action = actions[actions.size() - 1];
            action["frtar"] = other;
            // Capped so that it fits an int.
            action["frdam"] = int(std::min(loss, 2e9));
            if (hit.count > 0) return;
            // Opens the next action, which keeps its target of -1 if nobody else is in range.
            act(slot);
        }
    }

    const Rules& rules;
    Fight& fight;
    Json::Value actions = Json::arrayValue;
};

} // namespace

void drawUp(const Rules& rules, Fight& fight, const Army& attacker, const Army& defender) {
    fight.slots.assign(fight.btype & Fight::Siege ? Fight::Wall : Fight::Field, {});
    place(rules, fight, 0, Fight::Side - 1, attacker, attacker.units);
    place(rules, fight, Fight::Side, Fight::Field - 1, defender, defender.units);
    if (fight.btype & Fight::Siege)
        place(rules, fight, Fight::Field, Fight::Wall - 1, defender, defender.wall);
    // Only now are all ranges known. A longest range of 1500 gives a line of 3500, so nobody
    // reaches the far end without a move. The defenders are set there last, since the length must
    // be final.
    fight.distance += 2000;
    for (size_t slot = Fight::Side; slot < fight.slots.size(); ++slot)
        fight.slots[slot].position = fight.distance;
}

Json::Value playTurn(const Rules& rules, Fight& fight) {
    Json::Value turn;
    turn["alist"] = Turn(rules, fight).play();
    turn["frturn"] = ++fight.turn;
    turn["aslist"] = turn["dslist"] = Json::arrayValue;
    // Called after the moves and strikes, so the lists show how the turn ended.
    putSlots(fight, turn);
    return fight.turns.append(turn)["alist"];
}

void putSlots(const Fight& fight, Json::Value& out) {
    for (const char* key : {"caslot", "cnslot", "cpslot", "csslot", "crslot"}) out[key] = Json::arrayValue;
    // Empty slots are written too: the place in each list is the slot number that frslot and frtar
    // name.
    for (const Slot& slot : fight.slots) {
        out["caslot"].append(slot.unit);
        out["cnslot"].append(slot.count);
        out["cpslot"].append(slot.position);
        out["csslot"].append(slot.state);
        out["crslot"].append(slot.range);
    }
}

} // namespace server
