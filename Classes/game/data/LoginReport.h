#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <list>
#include <map>

// What happened while the player was away.
class LoginReport : public QV7UserDataBase {
public:
    LoginReport() : QV7UserDataBase(16) {}

    int64_t time = 0;                   // "rtime", milliseconds away
    int64_t crop = 0;                   // "rcrop"
    int64_t steel = 0;                  // "rsteel"
    int64_t metal = 0;                  // "rmetal"
    int64_t oil = 0;                    // "roil"
    int64_t gold = 0;                   // "rgold"
    int64_t population = 0;             // "rpopu"
    int64_t rwCrop = 0;                 // "rwcrop"
    int64_t rwSteel = 0;                // "rwsteel"
    int64_t rwMetal = 0;                // "rwmetal"
    int64_t rwOil = 0;                  // "rwoil"
    int64_t rrwCrop = 0;                // "rrwcrop"
    int64_t rrwSteel = 0;               // "rrwsteel"
    int64_t rrwMetal = 0;               // "rrwmetal"
    int64_t rrwOil = 0;                 // "rrwoil"
    int32_t attacks = 0;                // "attacks"
    int32_t defences = 0;               // "defences"
    std::list<int32_t> techs;           // "rtech"
    std::map<int32_t, int32_t> armies;  // "rarmylist": unit id to count
    std::map<int32_t, int32_t> wounded; // "rwlist": unit id to count
};
