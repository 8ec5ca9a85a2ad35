/*
 * Sets a battle up and answers questions about its slots; the turns themselves are played
 * elsewhere. Armies are first put into free slots with add(), then drawUp() works out their values
 * from the tables, the technologies and the officer, measures the field and places the defender.
 * Orders and embark() build on that, since they need to know who is alive and who can't move.
 * Slots are mostly addressed by their number on the line, where the armies of both sides come
 * before the defences.
 */
#include "game/fight/model/Battle.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/kinds.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/speed.h"

#include <algorithm>
#include <span>

// Army 0 marks a free slot. Defences and armies have separate parts of the array, so one kind can
// be full while the other still has room; false means that nothing was added.
bool Local_Side_Data::add(int army, int count, bool defence) {
    const auto places =
        defence ? std::span(slots).subspan(FirstDefence) : std::span(slots).first(FirstDefence);
    const auto free = std::ranges::find(places, 0, &Local_Slot_Data::army);
    if (free == places.end()) return false;
    *free = {.army = army, .count = count};
    return true;
}

namespace fight {
namespace {

constexpr int NoMansLand = 2000; // beyond the longest range

struct Technology {
    int series;
    int32_t GameInfluence::*effect;
    int Additions::*addition;
};
// Series 207 and 215 read the same effect, isa. Only the series tells whether it goes to the
// general speed or to that of aircraft.
constexpr Technology Technologies[] = {
    {203, &GameInfluence::iaaa, &Additions::attack},  {204, &GameInfluence::iaa, &Additions::armour},
    {205, &GameInfluence::ira, &Additions::range},    {207, &GameInfluence::isa, &Additions::speed},
    {215, &GameInfluence::isa, &Additions::airSpeed}, {216, &GameInfluence::iahp, &Additions::hitPoints},
};

// The fraction is cut off: 15 raised by 10 percent is 16.5 and gives 16.
int raised(int value, int percent) { return int(float(value) * float(100 + percent) / 100.f); }

void equip(const QV7GameDataSys& tables, Local_Side_Data& side, const Additions& added) {
    for (Local_Slot_Data& slot : side.slots) {
        const GameArmy* army = tables.GetGameArmyByID(slot.army);
        // Hit points end up as a divisor in the damage, so a slot without them is cleared here.
        if (!army || raised(army->ahp, added.hitPoints) <= 0) {
            slot = {};
            continue;
        }
        slot.count = std::max(0, slot.count);
        slot.type = army->atype;
        slot.hitPoints = raised(army->ahp, added.hitPoints);
        // The percents of technology and officer are added before they are applied: 100 with 20
        // and 10 becomes 130, not 132.
        slot.attack = raised(army->attack, added.attack + side.officer.attack);
        slot.armour = raised(army->aarmor, added.armour + side.officer.armour);
        slot.range = raised(army->arange, added.range);
        slot.speed = raised(army->aspeed, addedSpeed(added, *army));
        slot.currentSpeed = slot.speed;
    }
}

} // namespace

Additions Additions::of(const QV7GameDataSys& tables, const std::vector<int>& technologies) {
    Additions all;
    for (int id : technologies) {
        // Ids without a building or without an influence add nothing.
        const GameBuilding* level = tables.GetGameBuildingByID(id);
        const GameInfluence* effects = level ? tables.GetGameInfluenceByID(level->iid) : nullptr;
        for (const auto& [series, effect, addition] : Technologies)
            if (effects && level->series == series) all.*addition += effects->*effect;
    }
    return all;
}

bool Battle::anyLeft(bool ofAttacker) const {
    return std::ranges::any_of((ofAttacker ? attacker : defender).slots, &Local_Slot_Data::alive);
}

bool Battle::anyToCommand(bool ofAttacker) const {
    const auto& side = ofAttacker ? attacker : defender;
    return std::ranges::any_of(std::span(side.slots).first(Local_Side_Data::FirstDefence),
                               &Local_Slot_Data::alive);
}

std::vector<ReportArmyInfo> Battle::line() const {
    std::vector<ReportArmyInfo> all;
    for (int number = 0; number < LineSlots; ++number) {
        const Local_Slot_Data& slot = at(number);
        all.push_back({slot.army, slot.count, slot.position, !slot.carried, slot.range});
    }
    return all;
}

// Looks only at the slot's own side and doesn't ask whether the carrier is alive. The turn relies
// on this to find those on board a carrier that has just been destroyed.
int Battle::carrierOf(int slot) const {
    const int carrier = FightSysUtil::GetCarrierArmyID(at(slot).army), first = attacks(slot) ? 0 : SideSlots;
    for (int other = first; carrier && other < first + SideSlots; ++other)
        if (at(other).army == carrier) return other;
    return NoSlot;
}

void Battle::embark() {
    // Overwrites the flag each time, so aircraft whose carrier is dead are taken as flying by
    // themselves. Slots without a carrier are left alone.
    for (int slot = 0; slot < FieldSlots; ++slot)
        if (const int carrier = carrierOf(slot); carrier != NoSlot) at(slot).carried = at(carrier).alive();
}

void Battle::order(int slot, Local_Slot_Data::Order order) {
    if (slot >= 0 && slot < FieldSlots && !at(slot).stationary) at(slot).order = order;
}

Battle campaignBattle(const QV7GameDataSys& tables, const GameCampaignTroop& troops) {
    Battle battle;
    for (auto [side, armies] : {std::pair(&battle.attacker, &troops.myal), {&battle.defender, &troops.eyal}})
        for (const auto& [id, count] : *armies)
            if (const GameArmy* army = tables.GetGameArmyByID(id))
                side->add(id, count, army->atype == unit::Defence);
    return battle;
}

void drawUp(const QV7GameDataSys& tables, Battle& battle, const Additions& attacker,
            const Additions& defender) {
    // An attacker brings no defences. They are removed before the ranges are compared, so they
    // can't lengthen the field.
    std::ranges::fill(std::span(battle.attacker.slots).subspan(Local_Side_Data::FirstDefence),
                      Local_Slot_Data());
    equip(tables, battle.attacker, attacker);
    equip(tables, battle.defender, defender);

    int longestRange = 0;
    for (int slot = 0; slot < LineSlots; ++slot)
        if (battle.at(slot).alive()) longestRange = std::max(longestRange, battle.at(slot).range);
    battle.turn = 0;
    // If the longest range of anyone alive is 1500, the field is 3500 long and nobody can fire
    // across it at the start.
    battle.distance = longestRange + NoMansLand;
    for (Local_Slot_Data& slot : battle.defender.slots) slot.position = battle.distance;
    // Comes last because it overrides speeds that equip() has just set.
    initialspecialstatus(tables, battle);
}

void drawUp(const QV7GameDataSys& tables, Battle& battle) {
    drawUp(tables, battle, Additions::of(tables, battle.attacker.technologies),
           Additions::of(tables, battle.defender.technologies));
}

void initialspecialstatus(const QV7GameDataSys& tables, Battle& battle) {
    for (int number = 0; number < LineSlots; ++number) {
        Local_Slot_Data& slot = battle.at(number);
        const GameArmy* army = tables.GetGameArmyByID(slot.army);
        if (!army) continue;
        if (number >= FieldSlots) {
            slot.speed = 0;
            // Defences never move, but a current speed of 1 still sets them apart from a slot that
            // sits out the turn.
            slot.currentSpeed = 1;
        } else if (slot.follows) {
            const auto& side = (attacks(number) ? battle.attacker : battle.defender).slots;
            // The search finds this slot itself at the latest, so there is always a result to
            // read.
            slot.speed = std::ranges::find(side, slot.army, &Local_Slot_Data::army)->speed;
            // A slot with no current speed gets no turn of its own until a skill gives it some.
            slot.currentSpeed = 0;
        }
        slot.stationary = army->astu || number >= FieldSlots;
        slot.order = slot.stationary ? Local_Slot_Data::Stand : Local_Slot_Data::Advance;
    }
}

} // namespace fight
