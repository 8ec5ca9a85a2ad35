#pragma once

#include "game/data/QV7UserDataBase.h"
#include "game/data/cells.h"

#include <array>
#include <cstdint>
#include <list>
#include <map>
#include <string>

// In all player records the word in quotes is the key under which the server sends the value.

namespace series {
enum Series : int32_t {
    Government = 101,
    Dwelling,
    Headquarters,
    Club,
    ArmsFactory,
    Quartermaster,
    Laboratory,
    Hospital,
    Embassy,
    Airfield,
    RailDepot,
    Dockyard,
    Wall,
    Warehouse,
    Farm,
    Steelworks,
    Refinery,
    AluminiumWorks
};
}

// One building on the city ground. The city's technology level is kept as a building of series 107.
struct UserBuilding {
    int32_t id = 0;       // "bid": series * 100 + level
    int32_t x = 0;        // "bpx"
    int32_t y = 0;        // "bpy"
    int64_t uniqueId = 0; // "buid"

    int32_t series() const { return id / 100; }
    int32_t level() const { return id % 100; }
};

// A running timer of a city, a player or a group. What the parameters hold depends on the kind.
struct _timer {
    int64_t id = 0;     // "timerid"; of a construction: the building's unique id
    int64_t begin = 0;  // "tbtime", server milliseconds
    int64_t finish = 0; // "tftime", server milliseconds
    int32_t kind = 0;   // "ttype"
    int64_t para1 = 0;  // "tpara1"
    int64_t para2 = 0;  // "tpara2"
    int64_t para3 = 0;  // "tpara3"
    std::string text{}; // "timerstr", kinds 10 and 11 only
};

// Kinds of `_timer` that the client tells apart.
enum TimerKind : int32_t {
    TimerBuild = 1,        // para1 target building id, para2 x, para3 y
    TimerTrain = 3,        // para1 unit id, para2 count, para3 the factory's unique id
    TimerResearch = 4,     // para1 technology id, para2 city id
    TimerDrink = 7,        // para1 drink, para2 how many free ones today; it finished with the last
    TimerMine = 8,         // para1 cell, para3 what was taken; it finished when the count began
    TimerWarDeclared = 10, // para2 the enemy's id, para3 his cell
    TimerState = 11,       // para1 says which: see TimerStateKind
    TimerPolicy = 12,      // para1 says what of it: see PolicyTimer
    TimerMonthCard = 14,
};

// First parameter of a timer of kind TimerState.
enum TimerStateKind : int64_t {
    StateWar = 1, // para2 the enemy's id
    StateNewbie = 2,
    StateGroupCooldown = 3,
    StateCapitalMoved = 9,
    StateCityMoved = 10, // para2 the city's id
};

// First parameter of a policy's timer.
enum PolicyTimer : int64_t {
    PolicyActive = 4,  // para3 policy id
    PolicyCooldown = 5 // para2 policy id
};

// A queued order of a city.
struct _wait {
    int64_t id = 0;    // "timerid"
    int64_t para1 = 0; // "tpara1": unit id
    int64_t para2 = 0; // "tpara2": count
    int64_t para3 = 0; // "tpara3": unique id of the building that will do it
};

// One city of the player.
class UserCity : public QV7UserDataBase {
public:
    UserCity() : QV7UserDataBase(1) {}

    std::list<_timer> getTimerList() const { return timerList; }
    void setTimerList(const std::list<_timer>& list) { timerList = list; }
    void ClearTimerList() { timerList.clear(); }
    std::list<_wait> getWaitList() const { return waitList; }
    void setWaitList(const std::list<_wait>& list) { waitList = list; }
    void ClearWaitList() { waitList.clear(); }
    void ClearWildList() { wildList.clear(); }

    // Works out which of the player's technologies this city can use: those whose first requirement of
    // series 107 its own technology centre meets.
    void ApplyUserTech(const std::list<int32_t>& techIds);
    // Appends a copy of every building to out.
    void getBuildingList(std::list<UserBuilding>& out) const;
    // The first building of the series, or null.
    const UserBuilding* findBuilding(int32_t series) const;
    // The city's cell on the world map.
    int32_t cell() const { return cellAt(x, y); }

    std::list<_timer> timerList; // "tlist"
    std::list<_wait> waitList;   // "wlist"
    int64_t id = 0;              // "cityid"
    std::string name;            // "cname"
    int32_t templateId = 0;      // "tpid": the GameCity it was made from
    int32_t region = 0;          // "cityrid": 0 on the newcomers' map
    int32_t x = 0;               // "cposx"
    int32_t y = 0;               // "cposy"
    int32_t type = 0;            // "ctype": a city::Type

    std::list<int64_t> officerIdList;         // "offilist": officers stationed here
    std::list<int64_t> hireableOfficerIdList; // "wofflist": officers on offer in the club
    int64_t mayorId = 0;                      // "mayorid"
    int64_t mOfficerId = 0;                   // "mofficer": military
    int64_t wOfficerId = 0;                   // "wofficer": wisdom
    int64_t rOfficerId = 0;                   // "rofficer": rear

    std::list<UserBuilding> buildingList;  // "blist"
    std::list<int32_t> usableTechList;     // made by ApplyUserTech
    std::map<int32_t, int32_t> armyMap;    // "armylist": unit id to count
    std::map<int32_t, int32_t> woundedMap; // "woundedlist": unit id to count
    std::list<int64_t> troopIdList;        // troops out that belong here
    std::list<int32_t> wildList;           // cells of the city's wild lands

    int64_t crop = 0;
    int64_t steel = 0;
    int64_t metal = 0;
    int64_t oil = 0;
    int64_t gold = 0;
    int32_t freePopulation = 0; // "pnum": people whom no building employs
    int32_t support = 0;        // "psupport", percent
    int32_t honest = 0;         // "honest": loyalty
    int32_t tax = 0;            // "tax", percent
    int32_t weather = 0;        // "weather": 0, 1 sun, 2 fog, 3 rain, 4 snow

    // Stores and people are those of this moment, in local milliseconds; 0 before the first report. What
    // makes no whole unit yet waits beside them, in their order.
    int64_t counted = 0;
    std::array<double, 6> parts{};
    void countFrom(int64_t now) { counted = now, parts = {}; } // what has just been reported

    int32_t defenceLevel = 0;               // "cclv"
    std::map<int32_t, int32_t> garrisonMap; // "adl": unit id to count
};
