#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <string>

// What the client knows of one cell of the world map.
class UserGrid : public QV7UserDataBase {
public:
    UserGrid() : QV7UserDataBase(7) {}

    int32_t id = 0;        // "gid": x + y * 600
    int32_t level = 0;     // from the map file
    int32_t areaId = 0;    // from the map file
    bool flag = false;     // from the map file: blocked
    int32_t type = 0;      // "gt": 1 city, 19 military base ...; at first the cell's terrain
    int64_t ownerId = 0;   // "gwid": the player, on type 31 the group ("clubid")
    std::string ownerName; // "oname"
    int64_t groupId = 0;   // the owner's group
    std::string groupName;
    int64_t cityId = 0;     // "cityid"
    std::string cityName;   // "cname"
    int32_t belong = 0;     // "belong": cell of the city that holds it, 0 for none
    int64_t troopId = 0;    // "troopid", 0 for none
    int32_t colour = 0;     // "ccolor": 0 nobody, 1 own, 2 group or ally, 3 enemy
    int64_t time = 0;       // "gut"
    int32_t policy = -1;    // "cd": -1 until sent, 14 neutral
    int32_t tile = 0;       // "oid": tile to repaint the cell with
    bool abandoned = false; // "abc"
};
