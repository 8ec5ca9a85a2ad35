#pragma once

#include "game/data/LoginReport.h"
#include "game/data/TopInfo.h"
#include "game/data/UserCity.h"
#include "game/data/UserClub.h"
#include "game/data/UserPlayerInfo.h"

#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <set>
#include <string>

// One entry of the list of own cities.
struct _citydata {
    int64_t id = 0;         // "cityid"
    int32_t x = 0;          // "cposx"
    int32_t y = 0;          // "cposy"
    int32_t population = 0; // "pnum"
};

// A record the player holds in something ("purecord").
struct _userrecord {
    int64_t value = 0;       // "revalue"
    int64_t secondValue = 0; // "rpvalue"
};

// The own player: what everybody may know and what only the player has.
class UserSelfInfo : public UserPlayerInfo {
public:
    std::list<_timer> getTechTimerList() const { return techTimerList; }
    void setTechTimerList(const std::list<_timer>& list) { techTimerList = list; }

    // Remembers a help page or tutorial step as shown and, but for 101 to 119, tells the server.
    void addHelpInfo(int32_t id);
    bool checkHelpInfo(int32_t id) const { return helpInfo.count(id) != 0; }
    // What the server remembers as shown, unless the player has seen something since.
    void takeHelpInfo(const std::set<int32_t>& ids) {
        if (helpInfo.empty()) helpInfo = ids;
    }
    // Keeps the list of own cities right after a city changed hands.
    void fixSelfCityList(int64_t cityId, int64_t playerId);
    // Keeps a copy of another group's ranking entry.
    void AddClubTopInfo(int64_t groupId, const TopInfo& entry) { clubInfos[groupId] = entry; }
    const TopInfo* getClubInfo(int64_t groupId) const;
    void ReplaceHeldClub(std::unique_ptr<UserClub> club) { heldClub = std::move(club); }
    // State of a campaign battle: 1 locked, 2 open, 3 passed.
    int32_t getBattleState(int32_t battleId) const;
    void setBattleState(int32_t battleId, int32_t state) { battleStates[battleId] = state; }

    int64_t currentCityId = 0;                    // the city the player is looking at
    int32_t capitalRegion = 0;                    // "cityrid" of the capital: 0 on the newcomers' map
    std::list<_citydata> cityList;                // "cl"
    std::list<_timer> timerList;                  // "ptlist"
    std::list<int32_t> wildGridList;              // "wildlist": cells of the wild lands
    std::list<int32_t> wildGridListByType;        // those of grid type 4, 5, 6 or 16, which yield resources
    std::list<int64_t> troopIdList;               // "trooplist"
    std::list<int32_t> techList;                  // "techlist": finished technologies
    std::list<int64_t> warList;                   // "warlist": players at war with this one
    std::unique_ptr<UserClub> heldClub;           // the own group, null until an answer brings it
    std::unique_ptr<LoginReport> loginReport;     // null until an answer brings one
    std::string reportedGroupName;                // "cname" of the last answer about a player
    std::map<int32_t, int32_t> itemCounts;        // "itemlist"
    std::map<int32_t, int32_t> upMap;             // "up": policy type to hours
    std::map<int32_t, int32_t> umpMap;            // "ump": policy type to hours
    std::map<int32_t, int64_t> dayTaskTimes;      // "pdtask": task to the time it was last done
    std::map<int32_t, _userrecord> userRecords;   // "purecord", by "rtype"
    std::map<int32_t, int32_t> eventTaskProgress; // event task to count
    std::list<int32_t> eventTaskList;             // running event tasks, ids from 10000
    std::map<int32_t, bool> firstCharge;          // "psl": diamond amount to "first bonus taken"
    int32_t loginStreak = 0;                      // "plstreak"

private:
    std::list<_timer> techTimerList;
    std::set<int32_t> helpInfo;
    std::map<int64_t, TopInfo> clubInfos;
    std::map<int32_t, int32_t> battleStates;
};
