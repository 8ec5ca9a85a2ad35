/*
 * Answers questions about a fight from its two copies of the line: the start slots say who took
 * part, the result slots who is still alive. The searches split the line with sideOf, so slots 30
 * and up count for the defender. parseCarryRelation reads both copies and so must run after they
 * are filled.
 */
#include "game/fight/model/FightReport.h"

#include "game/data/LangTable.h"
#include "game/fight/model/FightSysUtil.h"

#include <algorithm>
#include <span>

using namespace fight;

static std::span<const ReportArmyInfo> sideOf(std::span<const ReportArmyInfo> slots, bool attacker) {
    // first() and subspan() are undefined past the end, so for a line of fewer than 15 slots the
    // border shrinks to its length and the defender gets nothing.
    const size_t border = std::min<size_t>(SideSlots, slots.size());
    return attacker ? slots.first(border) : slots.subspan(border);
}

FightReport::FightReport(Kind kind)
    : ReportBase(kind),
      defenderName(LangTable::getInstance()->getString("intel", "intel_type_marchwarning")) {}

int FightReport::getSlotNum(int army, bool attacker) const {
    for (const ReportArmyInfo& slot : sideOf(startSlots, attacker))
        if (slot.army == army && slot.count > 0) return int(&slot - startSlots.data());
    return NoSlot;
}

bool FightReport::isAvailableFightReport() const {
    auto whole = [](const auto& slots) { return slots.size() == FieldSlots || slots.size() == ReportSlots; };
    auto fights = [&](bool attacker) {
        return std::ranges::any_of(sideOf(resultSlots, attacker), &ReportArmyInfo::alive);
    };
    return whole(startSlots) && whole(resultSlots) && fights(true) && fights(false);
}

bool FightReport::anyLeft(bool attacker) const {
    return std::ranges::any_of(sideOf(resultSlots, attacker), [](auto& slot) { return slot.count > 0; });
}

void FightReport::parseCarryRelation() {
    carried.clear();
    for (int slot = 0; slot < std::ssize(startSlots); ++slot) {
        // A running fight names the states in its result slots alone.
        const bool launched =
            slot < std::ssize(resultSlots) && resultSlots[slot].state != ReportArmyInfo::Carried;
        if (launched || startSlots[slot].state != ReportArmyInfo::Carried) continue;
        // An attacker's army 30702 looks for 31302 among slots 0 to 14.
        const int carrier = FightSysUtil::GetCarrierArmyID(startSlots[slot].army);
        if (const int found = carrier ? getSlotNum(carrier, attacks(slot)) : NoSlot; found > 0)
            carried[found].push_back(slot);
    }
}
