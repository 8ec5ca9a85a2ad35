#include "server/commands/Shapes.h"
#include "server/world/Battle.h"
#include "server/world/Game.h"

#include "game/data/GridType.h"

#include <algorithm>

namespace server {
namespace {

Counts survivors(const Fight& fight, int first, int last) {
    Counts army;
    for (int slot = first; slot < last; ++slot)
        if (fight.slots[slot].alive()) army[fight.slots[slot].unit] += fight.slots[slot].count;
    return army;
}

} // namespace

void Game::openFight(Troop& troop) {
    Player& attacker = *player(troop.player);
    const Defenders standing = defenders(troop);
    Player* defender = standing.player;

    const int64_t id = world.newId();
    Fight fight{
        .fid = id, .troop = troop.tid, .attacker = attacker.id, .acid = troop.cid, .aname = attacker.unick};
    fight.map = troop.mid;
    fight.cell = troop.cell;
    fight.stime = now();
    fight.due = now() + Fight::TurnTime;
    fight.officers = fightOfficers(attacker, troop.officers, true);

    fight.defender = defender ? defender->id : 0;
    fight.dname = standing.name;
    if (standing.city) {
        fight.btype = Fight::Siege;
        fight.dcid = standing.city->cityid;
    }
    drawUp(rules, fight, {.player = &attacker, .units = troop.army},
           {defender, standing.units, standing.wall});
    troop.ts = Troop::Fight;
    for (int64_t officerId : troop.officers)
        if (Officer* officer = attacker.officer(officerId)) officer->state = Officer::Fighting;
    if (!fight.living(false)) fight.due = now(); // nobody there to fight
    world.fights[id] = std::move(fight);
    if (defender) tell(*defender, Notice::NewIntelligence);
    tell(attacker, Notice::NewIntelligence);
}

void Game::playTurn(Fight& fight) {
    if (!isOver(fight)) {
        Json::Value body;
        body["alist"] = server::playTurn(rules, fight);
        body["fid"] = Json::Int64(fight.fid);
        body["cturn"] = fight.turn;
        body["ctime"] = Json::Int64(now());
        body["aslist"] = body["dslist"] = Json::arrayValue;
        for (int64_t side : {fight.attacker, fight.defender})
            if (side) outbox.push_back({side, Channel::Fight, 303, body});
        fight.due = now() + Fight::TurnTime;
    }
    if (isOver(fight)) endFight(fight.fid);
}

void Game::endFight(int64_t id) {
    const Fight fight = std::move(world.fights.extract(id).mapped());
    const bool attackerLeft = fight.living(true), won = attackerLeft && !fight.living(false);
    Json::Value end;
    end["reportid"] = Json::Int64(id);
    for (int64_t side : {fight.attacker, fight.defender})
        if (side) outbox.push_back({side, Channel::Fight, 305, end});

    Json::Value report = fightReport(fight);
    report["brr"] = won ? 1 : attackerLeft ? 0 : -1;
    report["etime"] = Json::Int64(now());

    // A fifth of the fallen come home wounded.
    if (auto home = world.cities.find(fight.acid); home != world.cities.end())
        for (int slot = 0; slot < Fight::Side; ++slot)
            if (const Slot& fought = fight.slots[slot]; fought.start - fought.count >= 5)
                home->second.wounded[fought.unit] += (fought.start - fought.count) / 5;

    auto found = world.troops.find(fight.troop);
    Goods loot;
    if (found != world.troops.end()) {
        Troop& troop = found->second;
        Counts fallen;
        for (size_t slot = Fight::Side; slot < fight.slots.size(); ++slot)
            fallen[fight.slots[slot].unit] += fight.slots[slot].start - fight.slots[slot].count;
        takeLosses(troop, fallen);
        troop.army = survivors(fight, 0, Fight::Side);
        if (troop.army.empty()) {
            disband(troop.tid);
        } else if (!won) {
            sendHome(troop);
        } else {
            loot = conquered(troop).loot;
        }
    }
    put(loot, report);
    file(id, report);

    int32_t honour = 0;
    for (const Slot& slot : fight.slots) honour += (slot.start - slot.count) / 10;
    for (int64_t side : {fight.attacker, fight.defender})
        if (Player* fought = player(side)) {
            const bool victor = won == (side == fight.attacker);
            if (victor) fought->honer += honour;
            if (victor) fought->did(Deed::BattleWon);
            remember(*fought,
                     {.uisi = fight.attacker,
                      .uicid = id,
                      .uitype = fight.btype & Fight::Siege ? Intel::ConquestReport : Intel::FightReport,
                      .uitar = fight.cell,
                      .uiwinner = won            ? fight.attacker
                                  : attackerLeft ? -1
                                                 : fight.defender});
        }
}

} // namespace server
