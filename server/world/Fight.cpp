/*
 * Carries a running battle into the world file and back. Both directions go through StoredBattle,
 * a flat form with field lists, and what it doesn't name isn't kept.
 */
#include "server/world/Fight.h"

#include <algorithm>

namespace server {
namespace {

// A battle as the world file has it.
struct StoredSlot : Local_Slot_Data {
    FIELDS(army, count, losses, type, hitPoints, attack, armour, range, speed, currentSpeed, order, position,
           stationary, carried)
};

struct StoredBattle {
    int32_t turn = 0, distance = 0;
    std::vector<int32_t> attackerSkills{}, defenderSkills{};
    std::vector<StoredSlot> slots{};

    FIELDS(turn, distance, attackerSkills, defenderSkills, slots)
};

} // namespace

std::vector<ReportArmyInfo> Fight::startLine() const {
    std::vector<ReportArmyInfo> line;
    // Losses are added back to what is left: 70 men with 30 lost set out as 100.
    for (int slot = 0; slot < fight::LineSlots; ++slot)
        line.push_back({battle.at(slot).army, battle.at(slot).count + battle.at(slot).losses});
    return line;
}

} // namespace server

Json::Value fight::toJson(const Battle& battle) {
    const auto &ours = battle.attacker.officer.skills, &theirs = battle.defender.officer.skills;
    server::StoredBattle stored{
        battle.turn, battle.distance, {ours.begin(), ours.end()}, {theirs.begin(), theirs.end()}};
    for (int slot = 0; slot < LineSlots; ++slot) stored.slots.push_back({battle.at(slot)});
    return server::toJson(stored);
}

void fight::fromJson(JsonView in, Battle& battle) {
    server::StoredBattle stored;
    server::fromJson(in, stored);
    // Everything that StoredBattle doesn't hold falls back to its default here.
    battle = {.turn = stored.turn, .distance = stored.distance};
    for (auto [skills, side] :
         {std::pair(&stored.attackerSkills, &battle.attacker), {&stored.defenderSkills, &battle.defender}}) {
        // The officer has room for a set number of skills. A longer list would be copied past
        // their end; a shorter one is filled up with 0.
        skills->resize(side->officer.skills.size());
        std::ranges::copy(*skills, side->officer.skills.begin());
    }
    // A file with fewer slots gets empty ones, so the loop can count on LineSlots.
    stored.slots.resize(LineSlots);
    for (int slot = 0; slot < LineSlots; ++slot) battle.at(slot) = stored.slots[slot];
}
