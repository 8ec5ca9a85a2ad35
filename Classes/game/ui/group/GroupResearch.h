#pragma once

#include "game/data/TitleRecords.h"

#include <string>
#include <vector>

// How far the player's group has come with one series of its technologies.
struct GroupResearch {
    const GameGroupTech* first;   // its first level
    const GameGroupTech* current; // the highest that is finished; the first while none is
    int level = 0, experience = 0;
    bool locked = false; // the group's title is too low
    bool waits = false;  // for a higher title, with its next level

    bool operator==(const GroupResearch&) const = default;

    static std::vector<GroupResearch> all();

    int target() const { return level ? current->nextcb : first->needcb; }
    bool finished() const { return level && !current->nextcb; }
    int nextId() const { return level ? current->id + 1 : first->id; }
    std::string levelText() const {
        return "Lv" + std::to_string(level) + "/Lv" + std::to_string(first->tlv);
    }
};
