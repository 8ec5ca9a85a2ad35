#pragma once

#include "game/fight/model/FightReport.h"

#include <memory>

class ReplayReport;

// The small rules that the battle screens share.
class FightSysUtil {
public:
    static std::string GetArmyImageFileName1(int army); // in lists
    static std::string GetArmyImageFileName2(int army); // on the line
    static std::string GetArmyImageFileNameGold(int army);

    // Aircraft ride on the carrier of their side.
    static int GetCarrierArmyID(int army); // 0 for those that don't
    static int GetCarriedArmyID(int) { return 0; }
    static bool isCarryableArmy(int army); // whether it is a carrier

    // With the player's technologies and the buildings of the city, when that is his.
    static int CalcArmyMoveDistance(int army, int64_t cityId);
    // command: 2 advance, 3 retreat.
    static int CalcNextPosition(int position, int move, int limit, int command, bool attacker);
    // `people`: of all the attacker's troops.
    static int calcDiamondEndCost(int64_t people) { return int(people / 1000 + 50); }
    static int64_t getNowinSec();

    static ReportOfficerinfo parseUserOfficerInfo(int64_t officerId);
    static std::shared_ptr<FightReport> getCarryExampleFightReport();
    static std::shared_ptr<ReplayReport> getTutorialReport(int faction, int64_t officerId);
};
