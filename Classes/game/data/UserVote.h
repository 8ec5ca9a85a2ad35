#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <string>

// One topic of the players' vote board.
class UserVote : public QV7UserDataBase {
public:
    UserVote() : QV7UserDataBase(17) {}

    int64_t id = 0;        // "fid"
    std::string title;     // "tt"
    std::string content;   // "ssn"
    int64_t time = 0;      // "btime"
    std::string sender;    // "send"
    int32_t agrees = 0;    // "agrees"
    int32_t disagrees = 0; // "disas"
    bool voted = true;     // the player has given his vote
};
