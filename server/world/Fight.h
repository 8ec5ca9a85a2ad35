#pragma once
#include "game/fight/model/Battle.h"
#include "game/fight/model/FightReport.h"
#include "server/world/Fields.h"

namespace fight { // for the world file
Json::Value toJson(const Battle& battle);
void fromJson(JsonView in, Battle& battle);
} // namespace fight

namespace server {

// Defenders who belong together.
struct Contingent {
    enum : int64_t { FreeWeapons = -1, OwnMen = 0 }; // of the place; else a troop that camps there

    int64_t troop = OwnMen;
    Counts units{};

    FIELDS(troop, units)
};

// A battle that runs, and who has a part in it.
struct Fight {
    using enum FightReport::Type;
    static constexpr int64_t TurnTime = 28000;

    int64_t fid = 0, troop = 0;
    int64_t attacker = 0, defender = 0; // players, 0 for nobody
    bool solo = false;                  // one of them is a commander of the world's own, who gives no orders
    std::set<int32_t> waiting{};        // aircraft that stand until their army is there: their slots
    std::string aname{}, dname{};
    int64_t acid = 0, dcid = 0; // their cities
    std::string acn{}, dcn{};
    std::vector<int64_t> attackingOfficers{}, defendingOfficers{};
    std::vector<Contingent> defence{}; // in the order in which they fall
    int32_t map = 0, cell = 0;
    int32_t quest = 0; // GameBattle: one of the campaign, which is fought with lent armies and on no map
    int32_t btype = Raid, weather = 1;
    int64_t stime = 0, due = 0;
    fight::Battle battle{};
    Json::Value officers = Json::arrayValue, turns = Json::arrayValue; // as the report shows them

    bool won() const { return battle.anyLeft(true) && !battle.anyLeft(false); } // by the attacker
    bool lost() const { return !battle.anyLeft(true); }
    // Else a turn ends as soon as its only commander says so.
    bool hasTwoCommanders() const {
        return attacker && defender && !solo && battle.anyToCommand(true) && battle.anyToCommand(false);
    }
    // The game calls it a draw as soon as the last turn would begin.
    bool over() const { return won() || lost() || battle.turn + 1 >= fight::LastTurn; }
    std::vector<ReportArmyInfo> startLine() const;       // armies and counts
    void order(int slot, Local_Slot_Data::Order order) { // which ends its waiting
        waiting.erase(slot);
        battle.order(slot, order);
    }
    FIELDS(fid, troop, attacker, defender, solo, waiting, aname, dname, acid, dcid, acn, dcn,
           attackingOfficers, defendingOfficers, defence, map, cell, quest, btype, weather, stime, due,
           battle, officers, turns)
};

} // namespace server
