#pragma once

#include "game/data/QV7UserDataBase.h"
#include "game/data/UserCity.h"
#include "game/data/UserOfficer.h"

#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <utility>

struct _clubmenber {
    int64_t id = 0;                // "cmemberid"
    int64_t contribution = 0;      // "cmembercon"
    int64_t totalContribution = 0; // "cmembertcon"
    int32_t post = 0;              // "cmemberpos": 1 leader ... 7 member
    int32_t honour = 0;            // "cmemberhoner"
    int32_t designation = 0;       // "cmemberdes"
    std::string name{};            // "cmembername"
};

// One battle of the group.
struct _battlereport {
    int64_t id = 0;              // "rid"
    int32_t kind = 0;            // "rtype"
    int64_t time = 0;            // "rtime"
    int32_t cell = 0;            // "rpos"
    std::string attacker{};      // "cran"
    std::string attackerGroup{}; // "cracn"
    std::string defender{};      // "crdn"
    std::string defenderGroup{}; // "crdcn"
    std::string winner{};        // "rwin"
};

// A battle that a member recommends to the others.
struct _sharedbattlereport : _battlereport {
    std::string comment{}; // "rc"
    std::string sender{};  // "sender"
};

// An open invitation or request of the group.
struct _invite {
    int64_t id = 0;            // "inviteid"
    int64_t inviterId = 0;     // "ibeginid"
    int64_t targetId = 0;      // "itargetid"
    int32_t kind = 0;          // "itype": 1 application, 2 invitation, 3 peace, 4 alliance
    int32_t state = 0;         // "istate"
    std::string text{};        // "istring"
    std::string inviterName{}; // "ibname"
    std::string targetName{};  // "itname"
};

// The player's group.
class UserClub : public QV7UserDataBase {
public:
    UserClub() : QV7UserDataBase(12) {}

    void setGroupTech(int32_t series, int32_t level, int32_t exp) { techs[series] = {level, exp}; }
    // Level and experience of a technology series, (0, 0) when it was never begun.
    std::pair<int32_t, int32_t> getGroupTechExp(int32_t series) const;
    // Id of the finished GameGroupTech of a series, 0 for none.
    int32_t getFinishGroupTech(int32_t series) const;
    void ClearSharedBattleReportList() { sharedReports.clear(); }

    bool isKnown = false;     // from its own news: a log-in tells little more than its members
    int64_t id = 0;           // "clubid"
    std::string name;         // "clubname"
    int32_t flag = 0;         // "cflag": picture number
    std::string flagUrl;      // "cflagurl"
    int32_t designation = 0;  // "cdesination": number * 10000 + id
    int64_t honour = 0;       // "chonor"
    int64_t founderId = 0;    // "cfounder"
    int64_t foundingTime = 0; // "cftime"
    std::string leaderName;   // "tpn"
    int32_t rank = 0;         // "rank", from 0
    int32_t memberCount = 0;
    int64_t masterId = 0;    // "cmaster"
    int64_t staffId = 0;     // "cstaff"
    int64_t logisticsId = 0; // "clogitics"
    int64_t commanderId = 0; // "ccommander"

    int64_t crop = 0;    // "ccrop"
    int64_t oil = 0;     // "coil"
    int64_t steel = 0;   // "csteel"
    int64_t metal = 0;   // "cmetal"
    int64_t gold = 0;    // "cgold"
    int64_t nuclear = 0; // "cnuclear"

    std::string bulletin;            // "cbulletin"
    std::string description;         // "cdesc"
    std::list<_timer> timers;        // "ctlist"
    std::list<UserOfficer> officers; // "coffilist"
    std::list<int64_t> warList;      // "cwarlist": groups at war with this one
    std::list<int64_t> allyList;     // "callylist"
    std::list<int32_t> famousCities; // ids of the famous cities it holds
    std::list<_clubmenber> members;  // "cmlist"
    std::list<_invite> invites;
    std::list<_battlereport> reports;                     // "creportlist"
    std::list<_sharedbattlereport> sharedReports;         // "csreportlist"
    std::map<int32_t, std::pair<int32_t, int32_t>> techs; // series to level and experience
    std::map<int32_t, int32_t> finishedTechs;             // series to id of the finished GameGroupTech
    int32_t crct = 0;                                     // "crct": research left for the group
    int32_t cmct = 0;                                     // "cmct": research left for the member
};
