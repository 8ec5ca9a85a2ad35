#include "server/world/Game.h"

#include "game/data/GridType.h"

#include <algorithm>
#include <cmath>

namespace server {
namespace {

// All cells that a route enters after its first: it runs along rows and columns from corner to corner.
std::vector<int32_t> entered(const std::vector<int32_t>& corners) {
    constexpr int Side = Terrain::Side;
    std::vector<int32_t> cells;
    for (size_t i = 1; i < corners.size(); ++i) {
        int32_t at = corners[i - 1];
        const int32_t to = corners[i];
        auto walk = [&](int distance, int step) {
            for (int left = std::abs(distance); left > 0; --left)
                cells.push_back(at += distance > 0 ? step : -step);
        };
        walk(to % Side - at % Side, 1);
        walk(to / Side - at / Side, Side);
    }
    return cells;
}

double straight(int32_t from, int32_t to) {
    constexpr int Side = Terrain::Side;
    return std::hypot(from % Side - to % Side, from / Side - to / Side);
}

} // namespace

Game::Costs Game::costs(const Player& player, const City& city, const Counts& army,
                        const std::vector<int32_t>& route) const {
    if (route.empty() || army.empty()) return {};
    double slowest = 0, crop = 0, oil = 0;
    bool air = true;
    for (const auto& [id, count] : army) {
        const GameArmy* unit = rules.tables.GetGameArmyByID(id);
        if (!unit) continue;
        if (!slowest || unit->aspeed < slowest) slowest = unit->aspeed;
        air = air && unit->atype == 2;
        crop += double(unit->amcc) * count;
        oil += double(unit->amoc) * count;
    }

    double weight = 0, oilWeight = 0;
    if (air) {
        weight = oilWeight = straight(route.front(), route.back());
    } else {
        for (int32_t cell : entered(route))
            if (Terrain::holds(cell)) {
                const GameGridInfo* ground = rules.tables.GetGameGridInfoByType(terrain(city.map)[cell].type);
                weight += ground->gspwt;
                oilWeight += ground->goilwt;
            }
    }

    constexpr int Everywhere = 100, NewcomersFaster = 100;
    const double percent = Everywhere + rules.ofTechs(player, &GameInfluence::isa) +
                           rules.ofPolicies(player, &GameInfluence::isa) +
                           (city.map == Newcomers ? NewcomersFaster : 0);
    const double speed = slowest * percent / 100;
    if (speed <= 0) return {};
    const double seconds = weight * 1000 * 50 / (std::sqrt(speed) * 35);
    const double saved = 1 + rules.ofPolicies(player, &GameInfluence::imoca) / 100.0;
    return {rules.scaled(seconds), std::ceil(crop * seconds / 1800),
            std::ceil(oil / saved * oilWeight * 1000 / 10800)};
}

void Game::march(Troop& troop, int32_t errand, std::vector<int32_t> route) {
    const Player* owner = player(troop.player);
    const City& home = world.cities.at(troop.cid);
    if (Land* left = land(troop.mid, troop.cell); left && left->troop == troop.tid) left->troop = 0;
    troop.tat = errand;
    troop.ts = Troop::March;
    troop.from = troop.cell;
    troop.tglist = std::move(route);
    troop.tbtime = now();
    troop.tftime = now() + (owner ? costs(*owner, home, troop.army, troop.tglist).time : 0);
    if (owner)
        for (int64_t id : troop.officers)
            if (Officer* officer = player(troop.player)->officer(id)) officer->state = Officer::Marching;
}

void Game::sendHome(Troop& troop) {
    const bool onTheWay = troop.ts == Troop::March;
    const int64_t gone = now() - troop.tbtime;
    std::vector<int32_t> back(troop.tglist.rbegin(), troop.tglist.rend());
    const int32_t home = world.cities.at(troop.cid).cell;
    if (back.empty() || back.front() != troop.cell || back.back() != home) back = {troop.cell, home};
    march(troop, Troop::Withdraw, std::move(back));
    if (onTheWay) troop.tftime = now() + gone;
}

void Game::disband(int64_t id) {
    auto found = world.troops.find(id);
    if (found == world.troops.end()) return;
    const Troop& troop = found->second;
    if (Land* stood = land(troop.mid, troop.cell); stood && stood->troop == id) stood->troop = 0;
    if (Player* owner = player(troop.player))
        for (int64_t officerId : troop.officers)
            if (Officer* officer = owner->officer(officerId)) officer->state = Officer::Idle;
    world.troops.erase(found);
}

void Game::arrive(Troop& troop) {
    Player* owner = player(troop.player);
    auto home = world.cities.find(troop.cid);
    if (!owner || home == world.cities.end()) return disband(troop.tid);
    if (!troop.tglist.empty()) troop.cell = troop.tglist.back();

    City* there = cityAt(troop.mid, troop.cell);
    if (there && there->owner == owner->id) return arriveAtCity(troop, *there, *owner);
    switch (troop.tat) {
    case Troop::Spy: return spy(troop);
    case Troop::Rob:
    case Troop::Conquer:
    case Troop::ConquerTown: return openFight(troop);
    case Troop::Transport:
        if (there) {
            if (const Player* host = player(there->owner)) rules.produce(*host, *there, now());
            there->stock += troop.cargo;
            reportArrival(*owner, troop, Intel::TransportDone);
            owner->did(Deed::TransportDone);
            troop.cargo = {};
        }
        return sendHome(troop);
    }
    // Everybody else comes to stay, where there is room among friends.
    Land* place = land(troop.mid, troop.cell);
    if (!place || !friendly(*owner, player(place->owner)) || (!there && place->troop)) return sendHome(troop);
    troop.ts = Troop::Camp;
    if (!there) place->troop = troop.tid;
    for (int64_t id : troop.officers)
        if (Officer* officer = owner->officer(id)) officer->state = Officer::Camping;
    reportArrival(*owner, troop, troop.tat == Troop::Station ? Intel::GarrisonDone : Intel::DispatchDone);
}

void Game::arriveAtCity(Troop& troop, City& city, Player& owner) {
    rules.produce(owner, city, now());
    city.stock += troop.cargo;
    const bool stays = troop.tat != Troop::Transport || city.cityid == troop.cid;
    if (troop.tat != Troop::Withdraw)
        reportArrival(owner, troop, stays ? Intel::DispatchDone : Intel::TransportDone);
    if (!stays) {
        owner.did(Deed::TransportDone);
        troop.cargo = {};
        return sendHome(troop);
    }
    for (const auto& [unit, count] : troop.army) city.armies[unit] += count;
    for (int64_t id : troop.officers)
        if (Officer* officer = owner.officer(id)) officer->cityid = city.cityid;
    disband(troop.tid);
}

// Who holds a land that is nobody's: riflemen, with engineers and tanks beside them on the richer ones.
Counts Game::landArmy(const Player& attacker, int32_t map, int32_t cell) const {
    struct Share {
        int32_t kind, percent;
    };
    static constexpr Share poor[] = {{301, 100}}, fair[] = {{301, 70}, {302, 30}},
                           rich[] = {{301, 50}, {302, 20}, {304, 30}};
    const Terrain::Cell& ground = terrain(map)[cell];
    const std::span<const Share> shares[] = {poor, fair, rich};
    const int people = rules.tables.GetGameGridPopulation(ground.level);
    const int32_t side = attacker.faction == 1 ? 2 : 1;
    Counts army;
    for (const Share& share : shares[std::min(ground.level / 3, 2)])
        if (const GameArmy* unit = rules.tables.GetGameArmyByID(share.kind * 100 + side);
            unit && unit->bcpopu > 0)
            army[unit->aid] = people * share.percent / 100 / unit->bcpopu;
    return army;
}

} // namespace server
