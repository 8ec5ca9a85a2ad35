/*
 * Tells for three records which column of a table fills which field. Two of them do it with a KEYS
 * list; GameArmyBuff has a column for each class of unit, so its list is built in a loop.
 */
#include "game/data/ArmyRecords.h"

#include "game/data/TableReader.h"

KEYS(GameArmy, aid, K(aname), K(fname), K(adesc), K(atype), K(astu), K(bccrop), K(bcsteel), K(bcoil),
     K(bcmetal), K(bcnec), K(bcpopu), K(ahdef), K(ttime), K(ahcost), K(adep), K(ahp), K(attack), K(aarmor),
     K(arange), K(aspeed), K(aexp), K(abuff), K(adebuff), K(acbl), K(acap), K(amcc), K(amoc), K(ahpw),
     K(attackw), K(aarmorw), K(arangew), K(aspeedw), K(acapw), K(amccw), K(amocw), K(acid), K(acnum))

KEYS(GameFreeDefence, bid, {"freeid", &Record::freeid, "freenum"}, K(ratio))

namespace {
constexpr int32_t firstClass = 301, lastClass = 320;
}

// Each class has its entry from the start, at 0, before a row is read.
GameArmyBuff::GameArmyBuff() : QV7GameDataBase(19) {
    for (int32_t unit = firstClass; unit <= lastClass; ++unit) buff[unit] = 0;
}

// The table names each class by its unit of side 1: 30101 for 301.
template<> const Keys<GameArmyBuff>& keysOf() {
    static const Keys<GameArmyBuff> keys(&GameArmyBuff::aid, [] {
        std::vector<Key<GameArmyBuff>> list{{"aid", &GameArmyBuff::aid, 100}};
        // Must run over the same classes as the constructor. Column 30101 fills entry 301, and
        // column 32001 entry 320.
        for (int32_t unit = firstClass; unit <= lastClass; ++unit)
            list.emplace_back(std::to_string(unit * 100 + 1), &GameArmyBuff::buff, unit);
        return list;
    }());
    return keys;
}
