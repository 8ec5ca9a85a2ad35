#pragma once

#include "game/fight/model/Turninfo.h"

#include <utility>

namespace fight {

constexpr int forward(int slot) { return attacks(slot) ? 1 : -1; } // the way that its side advances

// Whom an army strikes from a position: of those in reach one of its own class, or else the nearest, then the
// lower army id. Only attackers who reach no army turn to the city's defences. `at` answers the slot of a
// number.
template<class SlotAt> int targetFrom(int position, int slot, SlotAt at) {
    const auto& actor = at(slot);
    const auto rank = [&](int other) {
        return std::pair((at(other).position - position) * forward(slot), at(other).army);
    };
    const auto chooseAmong = [&](int first, int end) {
        int best = NoSlot;
        for (int other = first; other < end; ++other) {
            const auto& enemy = at(other);
            if (enemy.count <= 0 || enemy.carried || rank(other).first > actor.range) continue;
            if (classOf(enemy.army) == classOf(actor.army)) return other;
            if (best == NoSlot || rank(other) < rank(best)) best = other;
        }
        return best;
    };
    if (!attacks(slot)) return chooseAmong(0, SideSlots);
    const int army = chooseAmong(SideSlots, FieldSlots);
    return army == NoSlot ? chooseAmong(FieldSlots, LineSlots) : army;
}

} // namespace fight
