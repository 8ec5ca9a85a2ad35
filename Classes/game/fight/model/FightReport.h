#pragma once

#include "game/fight/model/ReportBase.h"
#include "game/fight/model/Turninfo.h"

#include <map>
#include <string>

struct ReportOfficerinfo {
    int firstName = 0, secondName = 0, lastName = 0; // GameOfficer, as the picture
    int picture = 0;
    int level = 0; // GameOfficerRank
    int star = 1;
    bool attacker = true;
};

// One fight: who against whom and where, and the line at its start and now.
class FightReport : public ReportBase {
public:
    enum Type { Raid = 8, Siege = 16, Campaign = 32 }; // bits of battleType; a siege has the city's defences

    FightReport() : FightReport(Battle) {}

    // The first slot of a side in which this army started, or fight::NoSlot.
    int getSlotNum(int army, bool attacker) const;
    bool existsArmy(int army, bool attacker) const { return getSlotNum(army, attacker) != fight::NoSlot; }
    // Whether a server's fight can be played: a whole line, and somebody alive on both sides.
    bool isAvailableFightReport() const;
    // Finds who rides on which carrier. Not for local battles, where state 0 means that an army stands.
    void parseCarryRelation();

    bool anyLeft(bool attacker) const; // in the result slots

    int64_t fightId = 0;
    int battleType = 0;
    int turn = 0;
    int distance = 0; // may be 0
    int weather = 0;
    int64_t startTime = 0, endTime = 0; // seconds
    int x = 0, y = 0;
    int gridType = 2;

    int64_t attackerId = 0, defenderId = 0; // players, 0 for nobody
    bool solo = false;                      // only one of them gives orders
    int64_t attackerCityId = 0, defenderCityId = 0;
    std::string attackerName = "--", defenderName;
    std::string attackerCityName, defenderCityName;
    std::vector<ReportOfficerinfo> officers; // of both sides

    std::vector<ReportArmyInfo> startSlots, resultSlots;
    std::map<int, std::vector<int>> carried; // by the carrier's slot, the slots on board

    int outcome = 1; // for the attacker: 1 won, 0 drawn, -1 lost
    int supportBefore = 100, supportAfter = 100;
    std::map<int, int> items; // won, and how many

protected:
    explicit FightReport(Kind kind);
};
