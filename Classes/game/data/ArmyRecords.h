#pragma once

#include "game/data/QV7GameDataBase.h"

struct GameArmy : QV7GameDataBase {
    GameArmy() : QV7GameDataBase(7) {}

    int32_t aid{}; // class x 100 + side
    std::string aname, fname, adesc;
    int32_t atype{}; // 1 land, 2 air, 3 navy, 4 city defence
    bool astu{};     // never moves in a battle

    // One unit costs
    int32_t bccrop{}, bcsteel{}, bcoil{}, bcmetal{}, bcnec{};
    int32_t bcpopu{}; // people
    int32_t ahdef{};  // defence space
    int32_t ttime{};  // seconds of training
    int32_t ahcost{}; // gold to heal it
    IdList adep;      // buildings and technologies it needs

    // In battle
    int32_t ahp{}, attack{}, aarmor{}, arange{}, aspeed{};
    int32_t aexp{};        // experience for destroying one
    IdList abuff, adebuff; // units it is strong and weak against
    int32_t acbl{};        // a related unit

    // On a march: load, crop and oil
    int32_t acap{}, amcc{}, amoc{};

    // Bars on its page, 0 to 7
    int32_t ahpw{}, attackw{}, aarmorw{}, arangew{}, aspeedw{}, acapw{}, amccw{}, amocw{};

    int32_t acid{}, acnum{};
};

// How hard one class of units hits each other class.
struct GameArmyBuff : QV7GameDataBase {
    GameArmyBuff();

    int32_t aid{}; // class of the attacker (the table names its unit of side 1)
    IdCounts buff; // percent of damage by class 301 to 320
};

// Defence units that a level of the wall gives for nothing.
struct GameFreeDefence : QV7GameDataBase {
    GameFreeDefence() : QV7GameDataBase(34) {}

    int32_t bid{};
    IdCounts freeid; // by class
    int32_t ratio{}; // percent once the unit's own needs are met
};
