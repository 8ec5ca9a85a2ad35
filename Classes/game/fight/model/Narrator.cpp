/*
 * Turns one replay frame into text with words from the language table. The constructor looks up
 * the army name for each slot, and tell then joins skill changes, the move, the blow and its
 * outcome in that order. It reads the counts after the blow, so a frame must have its action
 * carried out before it gets here.
 */
#include "game/fight/model/Narrator.h"

#include "game/data/LangTable.h"
#include "game/data/QV7GameDataSys.h"

#include <cstdlib>

namespace fight {

// Pieces are appended from left to right. Numbers need std::to_string first, as += would take an
// int for a single character.
static void add(std::string& text, const auto&... pieces) { ((text += pieces), ...); }

static void addSkills(std::string& text, const char* key, const std::vector<int>& skills) {
    for (int id : skills)
        if (const OfficerSkill* skill = QV7GameDataSys::GetInstance()->GetOfficerSkillByID(id))
            add(text, Narrator::word(key), skill->name, '\n');
}

std::string Narrator::word(const char* key) { return LangTable::getInstance()->getString("replay", key); }

Narrator::Narrator(const std::vector<ReportArmyInfo>& startSlots, Sides sides)
    : attacker(sides == Named ? word("atkside") : ""), defender(sides == Named ? word("defside") : "") {
    for (const ReportArmyInfo& slot : startSlots) {
        const GameArmy* army = QV7GameDataSys::GetInstance()->GetGameArmyByID(slot.army);
        // An army without a record gets an empty name, which keeps the index equal to the slot
        // number.
        armies.push_back(army ? army->aname : "");
    }
}

const std::string& Narrator::nameIn(int slot) const {
    static const std::string nobody;
    return slot < std::ssize(armies) ? armies[slot] : nobody;
}

std::string Narrator::tell(const ReplayFrame& frame) const {
    std::string text;
    text.reserve(128);
    addSkills(text, "atk_skill_activated", frame.attackerSkills.started);
    addSkills(text, "atk_skill_disabled", frame.attackerSkills.ended);
    addSkills(text, "def_skill_activated", frame.defenderSkills.started);
    addSkills(text, "def_skill_disabled", frame.defenderSkills.ended);
    const ReplayArmyAction& action = frame.action;
    if (action.slot < 0) return text + word("no_move") + '\n';

    const std::string& side = attacks(action.slot) ? attacker : defender;
    const std::string& otherSide = attacks(action.slot) ? defender : attacker;
    if (action.drop) add(text, side, ' ', nameIn(action.slot), ' ', word("drop"));
    add(text, side, nameIn(action.slot));
    // A move towards position 0 is negative; only its length is told.
    if (action.move) add(text, ' ', move, std::to_string(std::llabs(action.move)), ' ');
    if (action.target < 0) return text;

    add(text, ' ', action.counter ? counter : attack, ' ', otherSide, nameIn(action.target), ' ');
    add(text, ' ', make, std::to_string(action.damage), damage, '\n');
    // The target may lie beyond the frame's slots, as act leaves such an action undone but keeps
    // it in the frame.
    if (action.target < std::ssize(frame.slots) && frame.slots[action.target].count < 1)
        add(text, otherSide, nameIn(action.target), ' ', eliminated, '\n');
    return text;
}

} // namespace fight
