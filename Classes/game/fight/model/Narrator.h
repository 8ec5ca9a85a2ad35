/*
 * Names and common words are looked up once per narrator, so that it can tell many frames from the
 * same start slots.
 */
#pragma once

#include "game/fight/model/Replay.h"

namespace fight {

// Puts the frames of one battle into words.
class Narrator {
public:
    enum Sides { Named, Unnamed };
    Narrator(const std::vector<ReportArmyInfo>& startSlots, Sides sides);

    std::string tell(const ReplayFrame& frame) const;

    static std::string word(const char* key);

private:
    // Takes no negative slot; tell checks for that first.
    const std::string& nameIn(int slot) const;

    std::vector<std::string> armies; // by slot
    const std::string attacker, defender;
    const std::string move = word("move"), attack = word("attack"), counter = word("counter"),
                      make = word("make"), damage = word("damage"), eliminated = word("eliminated");
};

} // namespace fight
