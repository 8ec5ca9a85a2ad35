#pragma once

#include <cstdint>
#include <vector>

// The battle line: slots 0 to 14 are the attacker's, 15 to 29 the defender's, 30 to 32 the defences of his
// city. The attacker starts at position 0, the defender at the battle's distance.
namespace fight {
constexpr int SideSlots = 15, FieldSlots = 30, LineSlots = 33;
constexpr int ReportSlots = 34; // servers and replays keep one more, always empty
constexpr int NoSlot = -1;
constexpr int LastTurn = 40;

constexpr bool attacks(int slot) { return slot < SideSlots; }
constexpr int classOf(int army) { return army / 100; }

enum Command { StandBy = 1, Advance, Retreat, Launch };
} // namespace fight

// One slot of the line.
struct ReportArmyInfo {
    enum State { Carried, OnItsOwn };

    int army = 0; // GameArmy, 0 in an empty slot
    int count = 0;
    int position = 0;
    int state = Carried;
    int range = 0;
    int command = 0; // that stands, of the player's own armies, if the server tells it

    bool alive() const { return army > 0 && count > 0; }
    bool operator==(const ReportArmyInfo&) const = default;
};

// One move and one blow. The slots come from outside: check them before they index anything.
struct ReplayArmyAction {
    int slot = fight::NoSlot;
    int move = 0; // added to the position
    int target = fight::NoSlot;
    int damage = 0; // may be more than the target has
    int state = ReportArmyInfo::OnItsOwn;
    bool counter = false;
    bool drop = false; // leaves its carrier; only replay frames know

    bool operator==(const ReplayArmyAction&) const = default;
};

// One turn of a battle.
struct Turninfo {
    int64_t fightId = 0;
    int turn = 0;
    int64_t time = 0;                                // seconds on the server's clock
    std::vector<int> attackerSkills, defenderSkills; // in force
    std::vector<ReplayArmyAction> actions;           // in the order in which they happen
    std::vector<ReportArmyInfo> slots;               // afterwards; empty while a server's battle runs
    std::vector<int> standing; // commands of the player's own armies afterwards, if the server tells them
};
