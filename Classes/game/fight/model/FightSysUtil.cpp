/*
 * Works out small facts about armies from their ids and the game tables, and builds a sample
 * report. The carrier rules and the sample both rely on an id being its class times 100 plus a
 * remainder. Nothing is kept between calls; cities and officers are looked up in the player's data
 * each time.
 */
#include "game/fight/model/FightSysUtil.h"

#include "engine/core/clock.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserCity.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserSelfInfo.h"
#include "game/fight/model/speed.h"

#include <algorithm>

using namespace fight;

constexpr int FirstAircraft = 307, LastAircraft = 310, Carrier = 313; // classes

std::string FightSysUtil::GetArmyImageFileName1(int army) { return std::to_string(army) + "-1.png"; }

std::string FightSysUtil::GetArmyImageFileName2(int army) {
    return "battlefield/" + std::to_string(army) + "-2.png";
}

std::string FightSysUtil::GetArmyImageFileNameGold(int army) {
    return "battlefield/" + std::to_string(army) + "-2g.png";
}

// The last digit carries over to the carrier's id: 30702 gives 31302, while 30602 is no aircraft
// and gives 0.
int FightSysUtil::GetCarrierArmyID(int army) {
    return classOf(army) >= FirstAircraft && classOf(army) <= LastAircraft ? Carrier * 100 + army % 10 : 0;
}

bool FightSysUtil::isCarryableArmy(int army) { return classOf(army) == Carrier; }

int FightSysUtil::CalcArmyMoveDistance(int army, int64_t cityId) {
    const QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
    const GameArmy* record = tables.GetGameArmyByID(army);
    if (!record) return 0;
    const UserCity* city = QV7UserDataSys::GetInstance()->GetUserCityByID(cityId);
    // Without the city the plain speed is returned, and the technologies don't count either.
    if (!city) return record->aspeed;
    const auto& known = QV7UserDataSys::GetInstance()->GetSelfInfo()->techList;
    // The percentages are added up, not multiplied: 100, 20 from technologies and 10 from one
    // building make 130, which turns a speed of 50 into 65.
    int percent = 100 + addedSpeed(Additions::of(tables, {known.begin(), known.end()}), *record);
    for (const UserBuilding& standing : city->buildingList)
        if (const GameBuilding* building = tables.GetGameBuildingByID(standing.id))
            if (const GameInfluence* effects = tables.GetGameInfluenceByID(building->iid))
                percent += effects->isa;
    return percent * record->aspeed / 100;
}

int FightSysUtil::CalcNextPosition(int position, int move, int limit, int command, bool attacker) {
    constexpr int Advance = 2, Retreat = 3;
    if (command != Advance && command != Retreat) return position;
    // The sides face each other, so a defender's advance lowers the position. With a move of 300
    // and a limit of 2000, a defender at 2000 advances to 1700, and his retreat is held at 2000.
    const int next = (command == Advance) == attacker ? position + move : position - move;
    return std::max(0, std::min(next, limit));
}

int64_t FightSysUtil::getNowinSec() { return eng::clk::sec(); }

ReportOfficerinfo FightSysUtil::parseUserOfficerInfo(int64_t officerId) {
    const UserOfficer* officer = QV7UserDataSys::GetInstance()->GetUserOfficerByID(officerId);
    if (!officer) return {};
    return {.lastName = officer->lastName, .picture = officer->picture, .star = officer->star};
}

std::shared_ptr<FightReport> FightSysUtil::getCarryExampleFightReport() {
    auto report = std::make_shared<FightReport>();
    report->setID(1111);
    report->distance = 2000;
    report->attackerName = "1111";
    report->defenderName = "2222";
    report->battleType = 12;
    report->endTime = getNowinSec();
    report->startSlots.resize(FieldSlots);
    for (int first : {0, SideSlots}) {
        const int position = attacks(first) ? 0 : report->distance;
        for (int i = 0; i < 10; ++i) {
            const int army = 30101 + 100 * i;
            report->startSlots[first + i] = {army, 1000, position, GetCarrierArmyID(army) == 0};
        }
        // Slots 12 and 27 hold the carriers 31301, so parseCarryRelation puts slots 6 to 9 on the
        // first and 21 to 24 on the second.
        report->startSlots[first + 12] = {Carrier * 100 + 1, 1000, position, ReportArmyInfo::OnItsOwn, 100};
    }
    report->resultSlots = report->startSlots;
    report->resultSlots[5].position = 500;
    report->resultSlots[16].position = 550;
    report->parseCarryRelation();
    return report;
}
