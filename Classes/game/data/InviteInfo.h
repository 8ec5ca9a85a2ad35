#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <string>

// A group invitation sent to the player.
class InviteInfo : public QV7UserDataBase {
public:
    InviteInfo() : QV7UserDataBase(11) {}

    int64_t id = 0;          // "inviteid"
    int64_t inviterId = 0;   // "ibeginid"
    int64_t targetId = 0;    // "itargetid"
    int32_t kind = 0;        // "itype": 1 application, 2 invitation, 3 peace, 4 alliance
    std::string text;        // "istring"
    std::string inviterName; // "ibname"
    std::string targetName;  // "itname"
};
