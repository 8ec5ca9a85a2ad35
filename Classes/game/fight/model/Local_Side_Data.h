#pragma once

#include "game/fight/model/Turninfo.h"

#include <array>
#include <string>

// One army or city defence on the line. Whoever brings it names the army and the count; the rest is filled in
// when the battle is drawn up.
struct Local_Slot_Data {
    enum Order { Back = -1, Stand, Advance, Launch }; // the first three are the factor on its speed

    int army = 0;
    int count = 0;
    int losses = 0;
    int type = 0;
    int hitPoints = 0, attack = 0, armour = 0, range = 0; // of one unit
    int speed = 0;                                        // the length of a move
    int currentSpeed = 0;                                 // the fastest act first
    int order = Advance;                                  // stands until it is changed
    int position = 0;
    bool stationary = false;
    bool follows = false; // has the speed of the first army like it, and never acts
    bool carried = false; // on its side's carrier, until that launches

    bool alive() const { return count > 0; }
};

// The officers of a side, as one.
struct Local_Officer_Data {
    std::array<std::string, 3> names{};
    int attack = 0, armour = 0; // percent added
    int rear = 0;
    std::array<int, 3> skills{}; // OfficerSkill, 0 for none
};

// One side of a battle.
struct Local_Side_Data {
    static constexpr int FirstDefence = fight::SideSlots, Slots = FirstDefence + 3;

    // Into the next free slot of the armies or of the defences. False when there is none.
    bool add(int army, int count, bool defence = false);

    std::vector<int> technologies{}; // GameBuilding
    Local_Officer_Data officer{};
    std::array<Local_Slot_Data, Slots> slots{}; // only a defender's defences fight
};
