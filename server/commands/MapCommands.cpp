#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include "game/data/GridType.h"

#include <algorithm>
#include <cmath>

// The map, marches over it, and what stands on it.
namespace server {
namespace {

constexpr int Side = Terrain::Side;

// One cell as it is now; the client takes what is missing from its own map file.
Json::Value gridShape(Game& game, const Player& viewer, int32_t map, int32_t cell) {
    const Land* land = game.land(map, cell);
    const City* city = game.cityAt(map, cell);
    const Player* owner = game.player(land ? land->owner : 0);
    Json::Value out;
    out["gid"] = cell;
    out["gt"] = game.gridType(map, cell);
    out["gut"] = 0;
    if (land && land->troop) out["troopid"] = Json::Int64(land->troop);
    auto holder = game.world.cities.find(land ? land->city : 0);
    out["belong"] = holder == game.world.cities.end() ? cell : holder->second.cell;
    out["gwid"] = Json::Int64(owner ? owner->id : 0);
    out["oname"] = owner ? owner->unick : "";
    out["ccolor"] = game.colour(viewer, owner);
    out["cd"] = 0;
    if (owner)
        for (const Timer& timer : owner->ptlist)
            if (timer.ttype == Timer::Policy && timer.tpara1 == Timer::PolicyInEffect)
                out["cd"] = Json::Int64(timer.tpara3);
    if (city) {
        const GameCity* look = game.rules.tables.GetGameCityByID(city->tpid);
        out["cityid"] = Json::Int64(city->cityid);
        out["cname"] = city->cname;
        out["oid"] = look ? look->appe : 1201;
    }
    return out;
}

// A window shows what differs from the map file, with the cities that hold it, wherever they lie: from them
// the game takes the owners of the rest.
std::set<int32_t> changedCells(Game& game, int32_t map, const std::vector<int32_t>& window) {
    std::set<int32_t> cells;
    for (int32_t cell : window)
        if (const Land* land = game.land(map, cell)) {
            cells.insert(cell);
            if (auto city = game.world.cities.find(land->city); city != game.world.cities.end())
                cells.insert(city->second.cell);
        }
    return cells;
}

Answer refreshMap(Game& game, Player& player, JsonView body) {
    const int32_t map = body["mapID"].integer() == Game::Newcomers ? Game::Newcomers : Game::Europe;
    const bool detail = body["mgridd"].flag();
    const int32_t corner = std::max(0, body["mgridpos"].integer());
    constexpr int Widest = 20;
    const int wide = std::clamp(body["mgridw"].integer(), int(detail), Widest);
    const int high = std::clamp(body["mgridh"].integer(), int(detail), Widest);
    std::vector<int32_t> window;
    for (int y = corner / Side; y < std::min(corner / Side + high, Side); ++y)
        for (int x = corner % Side; x < std::min(corner % Side + wide, Side); ++x)
            window.push_back(x + y * Side);

    Json::Value out;
    for (const char* key : {"mgridd", "mgridpos", "mgridw", "mgridh"}) out[key] = body[key].raw();
    out["mglist"] = Json::arrayValue;
    if (!detail) {
        for (int32_t cell : changedCells(game, map, window))
            out["mglist"].append(gridShape(game, player, map, cell));
        // The game takes a single cell for a tapped one and doesn't redraw its window.
        if (out["mglist"].size() == 1) out["mglist"].append(Json::Value(out["mglist"][0]));
        return out;
    }

    std::set<const Player*> owners;
    for (int32_t cell : window) {
        out["mglist"].append(gridShape(game, player, map, cell));
        const Land* land = game.land(map, cell);
        if (const Player* owner = game.player(land ? land->owner : 0)) owners.insert(owner);
    }
    out["modl"] = Json::arrayValue;
    for (const Player* owner : owners) {
        Json::Value& shape = out["modl"].append(playerShape(game, *owner));
        if (owner == &player) shape["techlist"] = toJson(player.techs);
    }
    return out;
}

Answer foundCity(Game& game, Player& player, JsonView body) {
    const int32_t type = body["ctype"].integer(), tpid = body["tpid"].integer();
    const int32_t x = body["cpx"].integer(), y = body["cpy"].integer();
    City* capital = game.city(player, player.uccid);
    if (!capital || !game.rules.tables.GetGameCityByID(tpid) || x < 0 || y < 0 || x >= Side || y >= Side ||
        (type != City::Town && type != City::Base))
        return Answer::refused();
    const int32_t map = capital->map, cell = x + y * Side;
    const Land* land = game.land(map, cell);
    const auto held = game.cities(player);
    const auto alike = std::ranges::count(held, type, &City::ctype);
    if (!land || land->owner != player.id || game.cityAt(map, cell) ||
        alike >= game.rules.ofTitle(player, &GameInfluence::mcity))
        return Answer::refused();

    Goods price{10000, 10000, 10000, 10000, 0};
    if (type == City::Base) {
        constexpr int Government = 101;
        const Building* government = capital->best(Government);
        const GameBuilding* record =
            government ? game.rules.tables.GetGameBuildingByID(government->bid) : nullptr;
        price = record ? Rules::price(*record) * 0.3 : Goods();
        price.gold = 0;
    }
    if (!Game::pay(*capital, price)) return Answer::refused();
    game.found(player, map, cell, tpid, type, body["cname"].text());
    return {};
}

Answer makeTown(Game& game, Player& player, JsonView body) {
    City* base = game.city(player, body["cityid"].big());
    City* capital = game.city(player, player.uccid);
    const auto held = game.cities(player);
    if (!base || base->ctype != City::Base || !capital ||
        std::ranges::count(held, City::Town, &City::ctype) >=
            game.rules.ofTitle(player, &GameInfluence::mcity) ||
        !Game::pay(*capital, {10000, 10000, 10000, 10000, 0}))
        return Answer::refused();
    base->ctype = City::Town;
    base->tpid = player.faction == 2 ? 121 : 111;
    base->blist.push_back({game.world.newId(), 11301, 0, 0});
    return {};
}

// Reasons the march planner has words for.
enum Refusal : int32_t { Failed = 13, NoTroop = 18, NoWay = 20, Protected, Neutral };
Answer refuse(Refusal reason) { return Answer::refused("tmec", reason); }

std::vector<int32_t> route(JsonView body) {
    constexpr size_t Longest = 2000;
    std::vector<int32_t> cells;
    for (JsonView cell : body["tglist"]) {
        if (!Terrain::holds(cell.integer()) || cells.size() >= Longest) return {};
        cells.push_back(cell.integer());
    }
    return cells;
}

bool neutral(const Game& game, const Player* player) {
    constexpr int Neutrality = 14;
    return player && game.rules.policyInEffect(*player, Neutrality);
}

Answer marchOn(Game& game, Player& player, JsonView body, std::vector<int32_t> way) {
    auto found = game.world.troops.find(body["tid"].big());
    if (found == game.world.troops.end() || found->second.player != player.id) return refuse(NoTroop);
    Troop& troop = found->second;
    const int32_t errand = body["tat"].integer();
    if (errand == Troop::Withdraw) {
        if (troop.ts == Troop::Fight) return refuse(Failed);
        game.sendHome(troop);
        return {};
    }
    if (troop.ts != Troop::Camp || way.empty() || way.front() != troop.cell) return refuse(NoWay);
    const City* home = game.city(player, troop.cid);
    const Game::Costs costs = home ? game.costs(player, *home, troop.army, way) : Game::Costs();
    if (troop.cargo.crop < costs.crop || troop.cargo.oil < costs.oil) return refuse(Failed);
    troop.cargo.crop -= costs.crop;
    troop.cargo.oil -= costs.oil;
    game.march(troop, errand, std::move(way));
    return {};
}

Answer march(Game& game, Player& player, JsonView body) {
    std::vector<int32_t> way = route(body);
    if (body["tid"].big()) return marchOn(game, player, body, std::move(way));
    City* city = game.city(player, body["cid"].big());
    const int32_t errand = body["tat"].integer();
    if (!city || way.empty() || way.front() != city->cell || errand < Troop::Spy ||
        errand > Troop::DispatchTown)
        return refuse(NoWay);

    const Land* target = game.land(city->map, way.back());
    const Player* host = game.player(target ? target->owner : 0);
    const bool hostile = errand == Troop::Rob || errand == Troop::Conquer || errand == Troop::ConquerTown;
    if (hostile && (neutral(game, &player) || neutral(game, host))) return refuse(Neutral);
    if (hostile && host && Game::inState(*host, Timer::Protected)) return refuse(Protected);

    Counts army, left = city->armies;
    for (JsonView unit : body["alist"]) {
        const int32_t id = unit["aid"].integer(), count = unit["anum"].integer();
        if (count <= 0) continue;
        if (left[id] < count) return refuse(NoTroop);
        left[id] -= count;
        army[id] += count;
    }
    constexpr size_t Kinds = 10;
    if (army.empty() || army.size() > Kinds) return refuse(NoTroop);

    std::vector<const Officer*> officers;
    std::vector<int64_t> ids;
    for (const char* slot : {"off1", "off2", "off3"})
        if (int64_t id = body[slot].big()) {
            const Officer* officer = player.officer(id);
            if (!officer || officer->state != Officer::Idle || std::ranges::count(ids, id))
                return refuse(Failed);
            officers.push_back(officer);
            ids.push_back(id);
        }
    const auto out = std::ranges::count_if(game.world.troops,
                                           [&](const auto& each) { return each.second.cid == city->cityid; });
    if (out >= game.rules.troopsOut(*city) ||
        game.rules.population(army) > game.rules.armySize(player, *city, officers))
        return refuse(Failed);

    // The crop to carry comes with what the way costs, the oil without.
    const Game::Costs costs = game.costs(player, *city, army, way);
    Goods cargo{double(body["tc"].big()), double(body["tst"].big()), double(body["to"].big()),
                double(body["tm"].big()), double(body["tg"].big())};
    if (cargo.negative() || cargo.sum() > game.rules.capacity(player, army) + costs.crop + costs.oil)
        return refuse(Failed);
    cargo.crop = std::max(cargo.crop, costs.crop);
    Goods price = cargo;
    price.oil += costs.oil;
    if (!Game::pay(*city, price)) return refuse(Failed);
    cargo.crop -= costs.crop;

    std::erase_if(left, [](const auto& unit) { return unit.second == 0; });
    city->armies = std::move(left);
    const int64_t id = game.world.newId();
    Troop& troop = game.world.troops[id];
    troop.tid = id;
    troop.player = player.id;
    troop.cid = city->cityid;
    troop.officers = ids;
    troop.mid = city->map;
    troop.cell = city->cell;
    troop.cargo = cargo;
    troop.army = army;
    game.march(troop, errand, std::move(way));
    return {};
}

Answer readTroop(Game& game, Player& player, JsonView body) {
    const int64_t id = body["tid"].big();
    Json::Value out;
    if (auto troop = game.world.troops.find(id); troop != game.world.troops.end())
        out = troopShape(game, troop->second);
    else if (const Json::Value* report = game.report(id))
        out = *report;
    else
        return Answer::refused();
    Game::markRead(player, id);
    return out;
}

// The figure that the map shows of a march, and whose it is.
int32_t figureOf(const Troop& troop, bool isEnemy) {
    constexpr int32_t Scout = 1, Attack = 2, Raid = 4, Convoy = 22, Other = 0, Enemy = 0x20000;
    const std::map<int32_t, int32_t> figures = {{Troop::Spy, Scout},
                                                {Troop::Rob, Raid},
                                                {Troop::Conquer, Attack},
                                                {Troop::ConquerTown, Attack},
                                                {Troop::Transport, Convoy}};
    const auto figure = figures.find(troop.tat);
    return (figure == figures.end() ? Other : figure->second) + (isEnemy ? Enemy : 0);
}

Answer tracks(Game& game, Player& player, JsonView body) {
    Json::Value out;
    out["ttlist"] = Json::arrayValue;
    for (JsonView id : body["tid"]) {
        auto found = game.world.troops.find(id.big());
        if (found == game.world.troops.end() || found->second.ts != Troop::March) continue;
        const Troop& troop = found->second;
        Json::Value& track = out["ttlist"].append(Json::objectValue);
        track["tid"] = Json::Int64(troop.tid);
        track["tttype"] = figureOf(troop, troop.player != player.id);
        track["tglist"] = toJson(troop.tglist);
        track["tbtime"] = Json::Int64(troop.tbtime);
        track["tftime"] = Json::Int64(troop.tftime);
    }
    return out;
}

Answer declareWar(Game& game, Player& player, JsonView body) {
    Player* enemy = game.player(body["dtid"].big());
    if (!enemy || game.colour(player, enemy) != 0 || Game::inState(player, Timer::Protected) ||
        Game::inState(*enemy, Timer::Protected))
        return Answer::refused();
    constexpr double Days = 3;
    auto remember = [&](Player& one, const Player& other) {
        Timer& war = game.setState(one, Timer::AtWar, Days);
        war.tpara2 = other.id;
        war.timerstr = other.unick;
    };
    remember(player, *enemy);
    remember(*enemy, player);
    return {};
}

bool hasTroops(const Game& game, int64_t city) {
    return std::ranges::any_of(game.world.troops, [&](const auto& each) { return each.second.cid == city; });
}

Answer abandon(Game& game, Player& player, JsonView body) {
    enum Reason { NotOwn = 1, LastCity = 3, TroopsOut = 4 };
    const int32_t map = body["mapID"].integer() == Game::Newcomers ? Game::Newcomers : Game::Europe;
    const int32_t cell = body["gid"].integer();
    Land* land = game.land(map, cell);
    if (!land || land->owner != player.id) return Answer::refused("ecode", NotOwn);
    if (City* city = game.cityAt(map, cell)) {
        if (game.cities(player).size() < 2) return Answer::refused("ecode", LastCity);
        if (hasTroops(game, city->cityid)) return Answer::refused("ecode", TroopsOut);
        game.loseCity(player, *city);
        return {};
    }
    if (auto troop = game.world.troops.find(land->troop); troop != game.world.troops.end())
        game.sendHome(troop->second);
    land->owner = land->city = 0;
    return {};
}

// Mines run without end; what they brought is counted from their start or last gain.
Answer startMining(Game& game, Player& player, JsonView body) {
    City* capital = game.city(player, player.uccid);
    const int32_t cell = body["mgrid"].integer();
    const Land* land = capital && Terrain::holds(cell) ? game.land(capital->map, cell) : nullptr;
    if (!land || land->owner != player.id) return Answer::refused();
    const bool mined = std::ranges::any_of(capital->tlist, [&](const Timer& timer) {
        return timer.ttype == Timer::Mining && timer.tpara1 == cell;
    });
    if (mined) return Answer::refused();
    capital->tlist.push_back({.timerid = game.world.newId(),
                              .tbtime = game.now(),
                              .tftime = game.now(),
                              .ttype = Timer::Mining,
                              .tpara1 = cell});
    return {};
}

Answer gainMining(Game& game, Player& player, JsonView body) {
    City* capital = game.city(player, player.uccid);
    if (!capital) return Answer::refused();
    const int32_t only = body["mgrid"].integer();
    for (Timer& mine : capital->tlist) {
        if (mine.ttype != Timer::Mining || (only && mine.tpara1 != only)) continue;
        const Terrain::Cell& ground = game.terrain(capital->map)[int32_t(mine.tpara1)];
        const GameGridInfo* yield = game.rules.tables.GetGameGridInfoByType(ground.type);
        constexpr double Longest = 24;
        const double hours =
            std::min(Longest, double(game.now() - mine.tftime) / 3600'000 * game.rules.speed);
        const double amount = hours * (yield->gobase + yield->goaddi * std::pow(1.3, ground.level));
        double Goods::*const kinds[] = {nullptr, &Goods::crop, &Goods::steel, &Goods::oil, &Goods::metal};
        if (yield->gotype >= 1 && yield->gotype <= 4)
            capital->stock.*kinds[yield->gotype] += std::floor(amount);
        mine.tftime = game.now();
    }
    return {};
}

Answer regions(Game& game, Player&, JsonView body) {
    Json::Value out;
    if (body.has("rid")) {
        out["mclist"] = Json::arrayValue;
        return out;
    }
    constexpr int Quiet = 6;
    out["rlist"] = Json::arrayValue;
    for (const auto& [id, region] : game.rules.tables.All<GameGroupMap>()) {
        Json::Value& line = out["rlist"].append(Json::objectValue);
        line["rid"] = region.regionid;
        line["rs"] = Quiet;
    }
    return out;
}

Answer famousCity(Game& game, Player&, JsonView body) {
    Json::Value out;
    out["fcgid"] = body["fcgid"].integer();
    out["fcbc"] = 0;
    out["fcnt"] = Json::Int64(game.now());
    out["fctn"] = 0;
    out["fccdl"] = out["fcdl"] = Json::arrayValue;
    return out;
}

Answer groupLand(Game&, Player&, JsonView) {
    Json::Value out;
    out["cfl"] = out["cftn"] = Json::arrayValue;
    return out;
}

Answer recall(Game& game, Player& player, JsonView body) {
    auto troop = game.world.troops.find(body["tid"].big());
    if (troop == game.world.troops.end() || troop->second.player != player.id ||
        troop->second.ts != Troop::Camp)
        return refuse(NoTroop);
    game.sendHome(troop->second);
    return {};
}

} // namespace

CommandTable mapCommands() {
    return {
        {cmd::RefreshMap, refreshMap},      {cmd::BuildCity, foundCity},
        {cmd::ChangeToCity, makeTown},      {cmd::TroopMove, march},
        {cmd::RefreshTroop, readTroop},     {cmd::RefreshTroopTrack, tracks},
        {cmd::Declare, declareWar},         {cmd::DestroyGrid, abandon},
        {cmd::StartMining, startMining},    {cmd::GainMining, gainMining},
        {cmd::RefreshGroupMap, regions},    {cmd::RefreshNpcCityInfo, famousCity},
        {cmd::RefreshGroupLand, groupLand}, {cmd::RecallNpccityTroop, recall},
    };
}

} // namespace server
