#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <list>
#include <map>

// One unit of a troop.
struct TroopArmyInfo {
    int32_t armyId = 0; // "aid"
    int32_t count = 0;  // "anum"
    int32_t state = 1;  // "astat"
};

// A troop out on the map; also the order that the march planner sends.
class UserTroop : public QV7UserDataBase {
public:
    enum State : int32_t { Camping = 1, Stationed, Marching, Fighting, Practising = 6 };

    UserTroop() : QV7UserDataBase(2) {}

    // Unit id to count; of two entries of one id the later counts.
    std::map<int32_t, int32_t> getTroopArmyListMap() const;

    int64_t id = 0;                    // "tid"
    int64_t cityId = 0;                // "cid": home city
    int64_t officer1 = 0;              // "off1": military, 0 for an empty place
    int64_t officer2 = 0;              // "off2": wisdom
    int64_t officer3 = 0;              // "off3": rear
    std::list<TroopArmyInfo> armyList; // "alist"
    std::list<int32_t> til;            // "til"
    std::list<int32_t> gridList;       // "tglist": the route's cells
    int64_t crop = 0;                  // "tc"
    int64_t metal = 0;                 // "tm"
    int64_t steel = 0;                 // "tst"
    int64_t oil = 0;                   // "to"
    int64_t gold = 0;                  // "tg"
    int64_t tcp = 0;                   // "tcp"
    int32_t state = 0;                 // "ts": a State
    int32_t action = 0;                // "tat": what it marches for
    int32_t mapId = 0;                 // "mid"
    int32_t x = 0;                     // "posx"
    int32_t y = 0;                     // "posy"
    int32_t originX = 0;               // "oposx"
    int32_t originY = 0;               // "oposy"

    // Planned by the march screen, never sent.
    int32_t cropCost = 0;
    int32_t oilCost = 0;
    int32_t speed = 0;
};
