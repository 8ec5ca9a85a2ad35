#pragma once

#include "game/fight/model/Local_Side_Data.h"
#include "game/ui/figures/officer.h"

class InvestResultReport;

namespace InviteFight {

// One side of a practice battle, as the player puts it together.
struct FightData {
    static constexpr int Kinds = 16, FirstDefence = 13, MostKinds = 10, HighestTechnology = 10;

    struct Army {
        int id = 0, count = 0;
    };
    struct Officer {
        Face face{.portrait = "officer01"}; // without a name the place is empty
        int level = 0, skill = 0;
        int military = 0, wisdom = 0, rear = 0;

        // Of a quality from 1 to 3; he has no name yet.
        static Officer custom(int quality, int rank, Ability specialty, int baseSkill);
    };

    explicit FightData(int side = 1);

    bool hasArmy() const;
    bool hasRoomFor(int kind) const; // it is there already, or one more kind fits
    void clearDefences();
    Officer getMaxPara() const; // the highest of each ability
    void takeFrom(const InvestResultReport& spied);
    Local_Side_Data toSide() const;

    int side;
    std::array<Army, Kinds> armies;
    int technology = 0; // level of the technology centre
    std::array<Officer, 3> officers;
};

// All technologies that a centre of this level allows.
std::vector<int> converttechlist(int level);

} // namespace InviteFight
