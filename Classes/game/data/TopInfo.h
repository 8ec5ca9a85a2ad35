#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <string>

// One entry of a ranking list; of a group the values in brackets.
class TopInfo : public QV7UserDataBase {
public:
    TopInfo() : QV7UserDataBase(10) {}

    int32_t type = 0;       // "ttype": 1 groups, 8 player power
    int64_t value = 0;      // "tc" (honour)
    int64_t value1 = 0;     // "tec1" (designation code)
    int64_t value2 = 0;     // "tec2" (member count)
    std::string text;       // "tec3" (description)
    std::string name;       // "tn"
    std::string secondName; // "tpn" (leader)
    int64_t rankedId = 0;   // "tcid"
};
