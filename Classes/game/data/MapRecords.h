#pragma once

#include "game/data/QV7GameDataBase.h"

// What a city founded on one kind of ground by one side starts as.
struct GameCity : QV7GameDataBase {
    GameCity() : QV7GameDataBase(4) {}

    int32_t cityid{};
    int32_t citytype{}; // 2, 3: a dockyard can be built
    std::string cityname;
    int32_t appe{}; // tile drawn at its cell
    int32_t cityLv{}, faction{};
};

struct GameWild : QV7GameDataBase {
    GameWild() : QV7GameDataBase(13) {}

    int32_t tcid{}, ttype{}, tlv{};
    IdCounts ttc;
};

// A kind of ground.
struct GameGridInfo : QV7GameDataBase {
    GameGridInfo() : QV7GameDataBase(13) {}

    int32_t grtype{};
    std::string grname;
    int32_t gotype{};           // resource it yields
    int32_t gobase{}, goaddi{}; // yield an hour: gobase + goaddi x 1.3^level
    float goilwt{}, gspwt{};    // oil and time that a march spends on a cell
    std::string gotname;
    IdCounts goitem;
};

// A region of the group map.
struct GameGroupMap : QV7GameDataBase {
    GameGroupMap() : QV7GameDataBase(38) {}

    int32_t id{};
    int32_t posx{}, posy{}; // of its picture
    int32_t regionid{};
    int32_t open{}; // 0: never tinted
    std::string name;
};

// A city that the map itself owns until a group takes it.
struct GameNpcCity : QV7GameDataBase {
    GameNpcCity() : QV7GameDataBase(48) {}

    int32_t bid{};     // its middle cell
    std::string cname; // text id in the language table "cityname"
    int32_t iid{};     // what holding it gives: GameInfluence
    IdList itemid;     // rewards
    int32_t stype{};
};
