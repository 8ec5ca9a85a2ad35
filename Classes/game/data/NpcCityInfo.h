#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <list>
#include <string>

struct _npccitytroop {
    int64_t troopId = 0;   // "fctl"
    std::string ownerName; // "fctol"
    int32_t armyCount = 0; // "fctal"
};

struct _npccityrank {
    int32_t place = 0; // from 1
    std::string name;  // "fcdn"
    int32_t value = 0; // "fcdd"
};

// The state of one famous city.
class NpcCityInfo : public QV7UserDataBase {
public:
    NpcCityInfo() : QV7UserDataBase(20) {}

    int32_t cell = 0;        // "fcgid"
    int64_t groupId = 0;     // "fcbc": the group that holds it
    std::string groupName;   // "fcbcn"
    int64_t periodStart = 0; // "fcnt", server milliseconds
    std::list<_npccitytroop> troops;
    int32_t troopCount = 0;           // "fctn"
    std::list<_npccityrank> ranking1; // "fccdl"
    std::list<_npccityrank> ranking2; // "fcdl"
};
