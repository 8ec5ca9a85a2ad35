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
    City* city = cityAt(troop.mid, troop.cell);
    Land* place = land(troop.mid, troop.cell);
    Player* defender = player(city ? city->owner : place ? place->owner : 0);
    if (friendly(attacker, defender)) {
        reportArrival(attacker, troop, Intel::Flee);
        return sendHome(troop);
    }

    const int64_t id = world.newId();
    Fight fight{
        .fid = id, .troop = troop.tid, .attacker = attacker.id, .acid = troop.cid, .aname = attacker.unick};
    fight.map = troop.mid;
    fight.cell = troop.cell;
    fight.stime = now();
    fight.due = now() + Fight::TurnTime;
    fight.officers = fightOfficers(attacker, troop.officers, true);

    Army defence{.player = defender};
    if (defender) {
        fight.defender = defender->id;
        fight.dname = defender->unick;
    }
    if (city) {
        fight.btype = Fight::Siege;
        fight.dcid = city->cityid;
        for (const auto& [unit, count] : city->armies) {
            const GameArmy* record = rules.tables.GetGameArmyByID(unit);
            (record && record->atype == 4 ? defence.wall : defence.units)[unit] = count;
        }
    } else if (place && place->troop) {
        defence.units = world.troops.at(place->troop).army;
    } else if (!defender) {
        defence.units = landArmy(attacker, troop.mid, troop.cell);
    }
    drawUp(rules, fight, {.player = &attacker, .units = troop.army}, defence);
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

    // Who is left goes back to where it came from.
    City* city = fight.dcid ? cityAt(fight.map, fight.cell) : nullptr;
    Land* place = land(fight.map, fight.cell);
    if (city) {
        city->armies = survivors(fight, Fight::Side, int(fight.slots.size()));
    } else if (place && place->troop) {
        if (Counts left = survivors(fight, Fight::Side, Fight::Field); left.empty())
            disband(place->troop);
        else
            world.troops.at(place->troop).army = left;
    }

    // A fifth of the fallen come home wounded.
    if (auto home = world.cities.find(fight.acid); home != world.cities.end())
        for (int slot = 0; slot < Fight::Side; ++slot)
            if (const Slot& fought = fight.slots[slot]; fought.start - fought.count >= 5)
                home->second.wounded[fought.unit] += (fought.start - fought.count) / 5;

    auto found = world.troops.find(fight.troop);
    Goods loot;
    if (found != world.troops.end()) {
        Troop& troop = found->second;
        troop.army = survivors(fight, 0, Fight::Side);
        if (troop.army.empty()) {
            disband(troop.tid);
        } else if (!won) {
            sendHome(troop);
        } else {
            const Goods before = troop.cargo;
            conquered(troop, fight);
            loot = troop.cargo;
            loot += -before;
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

void Game::conquered(Troop& troop, const Fight& fight) {
    Player& victor = *player(troop.player);
    City& home = world.cities.at(troop.cid);
    if (City* city = cityAt(fight.map, fight.cell)) { // cities are plundered, never taken
        Goods& stock = city->stock;
        const double room = std::max(0.0, rules.capacity(victor, troop.army) - troop.cargo.sum());
        const double share = std::min(0.5, stock.sum() > 0 ? room / stock.sum() : 0);
        const Goods loot = stock * share;
        stock += -loot;
        troop.cargo += loot;
        return sendHome(troop);
    }

    const int32_t type = terrain(fight.map)[fight.cell].type;
    const GameGridInfo* ground = rules.tables.GetGameGridInfoByType(type);
    if (troop.tat == Troop::Rob) {
        const double room = std::max(0.0, rules.capacity(victor, troop.army) - troop.cargo.sum());
        const double yield = std::min<double>(room, ground->gobase + ground->goaddi);
        if (type == ground::Crop) troop.cargo.crop += yield;
        if (type == ground::Steel) troop.cargo.steel += yield;
        if (type == ground::Oil) troop.cargo.oil += yield;
        if (type == ground::Metal) troop.cargo.metal += yield;
        return sendHome(troop);
    }

    int held = 0;
    for (const auto& [key, land] : world.lands) held += land.owner == victor.id;
    if (held >= rules.landLimit(victor, world.cities)) return sendHome(troop);
    Land& land = claim(fight.map, fight.cell, home);
    victor.did(Deed::LandConquered);
    land.troop = troop.tid;
    troop.ts = Troop::Camp;
    for (int64_t id : troop.officers)
        if (Officer* officer = victor.officer(id)) officer->state = Officer::Camping;
}

} // namespace server
