/*
 * Shows the map and carries out what players do on it: founding, changing, moving and giving up
 * cities, opening mines and collecting from land. A cell is a single number, x + y * Side, and its
 * Land record, if there is one, tells whose it is. refreshMap answers in two ways, with the cells
 * that differ from the client's map file or with each cell of the window and the owners. Commands
 * with a price test everything else first and pay last. relocate isn't in the table and stands
 * outside the unnamed namespace, so that other code can call it.
 */
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"

#include "game/data/GridType.h"
#include "game/data/UserCity.h"
#include "game/data/formulas/land.h"
#include "game/data/refusals.h"

#include <algorithm>
#include <cmath>
#include <ranges>

// The map and what stands on it.
namespace server {
namespace {

constexpr int Side = Terrain::Side;

// A famous city belongs to a group, not to a player.
void putHolder(Game& game, const Player& viewer, const GameNpcCity& city, Json::Value& out) {
    // Called last by gridShape, as it replaces the belong, oname and ccolor set there for an
    // ordinary owner. The first of the holders stands for the whole group when the colour is
    // chosen.
    const int64_t group = game.holderOf(city);
    const auto holders = members(game, group);
    out["clubid"] = Json::Int64(group);
    out["oname"] = groupName(game, group);
    out["belong"] = group ? city.bid : 0;
    out["ccolor"] = holders.empty() ? colour::Nobody : game.colour(viewer, holders.front());
}

// One cell as it is now; the client takes what is missing from its own map file.
Json::Value gridShape(Game& game, const Player& viewer, int32_t map, int32_t cell) {
    const Land* land = game.land(map, cell);
    const City* city = game.cityAt(map, cell);
    // Land without a record or an owner leads to id 0, for which no player is found. The cell then
    // shows an empty name and a gwid of 0.
    const Player* owner = game.player(land ? land->owner : 0);
    Json::Value out;
    out["gid"] = cell;
    out["gt"] = game.gridType(map, cell);
    out["gut"] = 0;
    if (land && land->troop) out["troopid"] = Json::Int64(land->troop);
    auto holder = game.world.cities.find(land ? land->city : 0);
    // This is the cell of the city that the land belongs to, not the city's id, and 0 when there
    // is none.
    out["belong"] = holder == game.world.cities.end() ? 0 : holder->second.cell;
    out["gwid"] = Json::Int64(owner ? owner->id : 0);
    out["oname"] = owner ? owner->unick : "";
    out["ccolor"] = game.colour(viewer, owner);
    out["cd"] = 0;
    // Each policy overwrites the one before, so cd ends up with the last of them, or stays 0.
    if (owner)
        for (const int32_t policy : Rules::policies(*owner)) out["cd"] = policy;
    if (city) {
        const GameCity* look = game.rules.tables.GetGameCityByID(city->tpid);
        out["cityid"] = Json::Int64(city->cityid);
        out["cname"] = city->cname;
        out["abc"] = city->deserted;
        out["oid"] = look ? look->appe : 1201;
    }
    if (const GameNpcCity* famous = game.famousCity(map, cell)) putHolder(game, viewer, *famous, out);
    return out;
}

// A window shows what differs from the map file, with the cities that hold it, wherever they lie: from them
// the game takes the owners of the rest.
std::set<int32_t> changedCells(Game& game, int32_t map, const std::vector<int32_t>& window) {
    // Being a set, it names a city once even if ten of its fields lie in the window. The cells of
    // those cities may lie outside the window.
    std::set<int32_t> cells;
    for (int32_t cell : window)
        if (const GameNpcCity* famous = game.famousCity(map, cell)) {
            // A famous city's bid serves as its cell too. So a cell of it brings along the city's
            // main one, but only once there is a stronghold record.
            if (game.world.strongholds.contains(famous->bid)) cells.insert({cell, famous->bid});
        } else if (const Land* land = game.land(map, cell)) {
            cells.insert(cell);
            if (auto city = game.world.cities.find(land->city); city != game.world.cities.end())
                cells.insert(city->second.cell);
        }
    return cells;
}

// Whose the passes are decides whether marches may cross them. The game lets nobody through but the player
// and his friends, so one that is nobody's again is told like a friend's.
void putPasses(Game& game, const Player& viewer, int32_t map, Json::Value& out) {
    // Stays null until a pass is found, and then mpl is left out. The arrays mpp and mpc go in
    // step: the colour at one index belongs to the cell at the same index.
    Json::Value passes;
    for (const auto& [key, land] : game.world.lands) {
        if (land.map != map || !ground::isPass(game.terrain(map)[land.cell].type)) continue;
        passes["mpp"].append(land.cell);
        passes["mpc"].append(land.owner ? game.colour(viewer, game.player(land.owner)) : colour::Friendly);
    }
    if (passes) out["mpl"].append(passes);
    out["mpt"] = Json::Int64(game.now());
}

Answer refreshMap(Game& game, Player& player, JsonView body) {
    // Anything but the newcomers' map is taken as Europe.
    const int32_t map = body["mapID"].integer() == Game::Newcomers ? Game::Newcomers : Game::Europe;
    const bool detail = body["mgridd"].flag();
    const int32_t corner = std::clamp(body["mgridpos"].integer(), 0, Terrain::Cells - 1);
    constexpr int Widest = 20;
    // With detail the least is 1, so at least one cell is described. Without it a width of 0 is
    // allowed and gives an empty window, which leaves just the passes and the time.
    const int wide = std::clamp(body["mgridw"].integer(), int(detail), Widest);
    const int high = std::clamp(body["mgridh"].integer(), int(detail), Widest);
    std::vector<int32_t> window;
    // The window stops at the edge of the map, as going on would run into the next row. From
    // column Side - 2, a width of 5 gives two columns.
    for (int y = corner / Side; y < std::min(corner / Side + high, Side); ++y)
        for (int x = corner % Side; x < std::min(corner % Side + wide, Side); ++x)
            window.push_back(x + y * Side);

    Json::Value out;
    // The request's own values go back as they came, not as clamped above.
    for (const char* key : {"mgridd", "mgridpos", "mgridw", "mgridh"}) out[key] = body[key].raw();
    out["mglist"] = Json::arrayValue;
    putPasses(game, player, map, out);
    if (!detail) {
        for (int32_t cell : changedCells(game, map, window))
            out["mglist"].append(gridShape(game, player, map, cell));
        // The game takes a single cell for a tapped one and doesn't redraw its window.
        if (out["mglist"].size() == 1) out["mglist"].append(Json::Value(out["mglist"][0]));
        return out;
    }

    // A set, so that a player who owns many cells of the window is described once.
    std::set<const Player*> owners;
    for (int32_t cell : window) {
        out["mglist"].append(gridShape(game, player, map, cell));
        const Land* land = game.land(map, cell);
        if (const Player* owner = game.player(land ? land->owner : 0)) owners.insert(owner);
    }
    out["modl"] = Json::arrayValue;
    for (const Player* owner : owners) {
        Json::Value& shape = out["modl"].append(playerShape(game, *owner));
        // Only the viewer himself is sent his technologies; the other owners appear without them.
        if (owner == &player) shape["techlist"] = toJson(player.techs);
    }
    return out;
}

// The price has four kinds; the fifth member of Goods isn't given here.
Goods goodsOf(const formulas::SitePrice& price) {
    return {double(price[0]), double(price[1]), double(price[2]), double(price[3])};
}

// The price follows the record of the best government building in the capital, so it changes as
// that building is raised.
Goods priceOfBase(const Game& game, const City& capital) {
    const Building* government = capital.best(series::Government);
    const GameBuilding* record =
        government ? game.rules.tables.GetGameBuildingByID(government->bid) : nullptr;
    return record ? goodsOf(formulas::basePrice(*record)) : Goods();
}

bool mayFound(Game& game, const Player& player, int32_t type) {
    constexpr int32_t TitleForBases = 3;
    const GameDesignation* title = game.rules.tables.GetGameDesignationByID(player.design);
    // The two kinds have different conditions: a base asks for a title of level 3 or higher, a
    // town only that StateCapitalMoved isn't running. Newcomer protection and lack of room bar
    // both.
    const bool allowed =
        type == City::Base ? title && title->dlv >= TitleForBases : !Game::inState(player, StateCapitalMoved);
    return allowed && !Game::inState(player, StateNewbie) && game.roomForCity(player, type);
}

Answer foundCity(Game& game, Player& player, JsonView body) {
    const int32_t type = input::oneOf(body["ctype"], {City::Town, City::Base});
    // Column 4 in row 2 makes the cell 4 + 2 * Side.
    const int32_t cell =
        input::within(body["cpx"], 0, Side - 1) + input::within(body["cpy"], 0, Side - 1) * Side;
    const std::string name = input::name(body["cname"]);
    City* capital = game.city(player, player.uccid);
    if (!capital || !mayFound(game, player, type) || !game.isSite(player, capital->map, cell) ||
        !Game::pay(*capital, type == City::Base ? priceOfBase(game, *capital) : goodsOf(formulas::CityPrice)))
        return Answer::refused();
    // Chosen before the city is founded, since a town's look depends on what the cell is at this
    // moment.
    const int32_t look = type == City::Base
                             ? formulas::baseTemplate(player.faction)
                             : formulas::cityTemplate(game.gridType(capital->map, cell), player.faction);
    City& city = game.found(player, capital->map, cell, look, type, name);
    // Troops already camped on the cell become part of the new city.
    for (Troop* settlers : game.campedAt(city.map, cell)) game.join(*settlers, city);
    return {};
}

Answer makeTown(Game& game, Player& player, JsonView body) {
    City* base = game.city(player, body["cityid"].big());
    City* capital = game.city(player, player.uccid);
    // Judged and paid like a new town, by the capital, although the base stands already. It keeps
    // its id and its cell; only type, look and buildings change.
    if (!base || base->ctype != City::Base || !capital || !mayFound(game, player, City::Town) ||
        !Game::pay(*capital, goodsOf(formulas::CityPrice)))
        return Answer::refused();
    base->ctype = City::Town;
    base->tpid = formulas::cityTemplate(ground::Base, player.faction);
    // The id is made from the series and a 1: series 7 would give 701, the first wall.
    base->blist.push_back({game.world.newId(), series::Wall * 100 + 1, 0, 0});
    return {};
}

// Counts troops by the city they come from, wherever they are now.
bool hasTroops(const Game& game, int64_t city) {
    return std::ranges::any_of(game.world.troops, [&](const auto& each) { return each.second.cid == city; });
}

bool isThreatened(const Game& game, int32_t map, int32_t cell) {
    return std::ranges::any_of(game.world.troops | std::views::values, [&](const Troop& troop) {
        // An attacker that is camping has arrived and no longer threatens the cell.
        return troop.attacks() && troop.ts != Troop::Camping && troop.mid == map && troop.target() == cell;
    });
}

Answer abandon(Game& game, Player& player, JsonView body) {
    using enum refusal::GivingUp;
    const int32_t map = input::oneOf(body["mapID"], {Game::Newcomers, Game::Europe});
    const int32_t cell = input::within(body["gid"], 0, Terrain::Cells - 1);
    auto refuse = [](refusal::GivingUp reason) { return Answer::refused("ecode", reason); };
    Land* land = game.land(map, cell);
    // The order of these checks decides which ecode the player sees when several apply.
    if (!land || land->owner != player.id) return refuse(NotOwn);
    if (game.fightAt(map, cell)) return refuse(BattleThere);
    if (land->troop) return refuse(TroopsThere);
    // While the land is still his, so that what it brought until now is counted.
    game.countStores(player);
    if (City* city = game.cityAt(map, cell)) {
        // A city needs more than bare land: it can't be the only one or the capital, and none of
        // its troops may be out.
        if (game.cities(player).size() < 2) return refuse(LastCity);
        if (city->cityid == player.uccid) return refuse(Capital);
        if (hasTroops(game, city->cityid)) return refuse(TroopsThere);
        // Collected before the city is lost, as the land is below, while there is still an owner
        // to receive it.
        game.collect(*city);
        game.loseCity(player, *city);
    }
    game.collect(*land);
    // The record stays, with owner 0. Through it changedCells and putPasses can still tell the
    // client that the land is free again.
    land->owner = land->city = 0;
    return {};
}

// It takes a troop on the land to open its mine, which then works on without it.
Answer startMining(Game& game, Player& player, JsonView body) {
    const City* city = game.city(player, body["cityid"].big());
    // The city only tells which map is meant; the land needn't belong to it.
    Land* land = city ? game.land(city->map, input::within(body["mgrid"], 0, Terrain::Cells - 1)) : nullptr;
    if (!land || land->owner != player.id || !land->troop || !game.mineAt(*land)) return Answer::refused();
    // mined is the time of opening. A mine that is open keeps it, so asking again doesn't start it
    // afresh.
    if (!land->mined) land->mined = game.now();
    return {};
}

Answer gainMining(Game& game, Player& player, JsonView body) {
    const int32_t only = body["mgrid"].integer();
    // An mgrid of 0 collects from all the player's land, another number only from that cell.
    // Finding nothing is no refusal.
    for (auto& [key, land] : game.world.lands)
        if (land.owner == player.id && (!only || land.cell == only)) game.collect(land);
    return {};
}

Json::Value ranking(const Counts& scores, auto nameOf) {
    constexpr size_t Most = 10;
    std::vector<std::pair<int64_t, int32_t>> best(scores.begin(), scores.end());
    // Stable, so equal scores keep the order they have in Counts: 5, 9, 5 becomes 9 and then the
    // two fives as they stood.
    std::ranges::stable_sort(best, std::greater(), &std::pair<int64_t, int32_t>::second);
    best.resize(std::min(best.size(), Most));
    Json::Value list(Json::arrayValue);
    for (const auto& [id, score] : best) {
        Json::Value& line = list.append(Json::objectValue);
        line["fcdn"] = nameOf(id);
        line["fcdd"] = score;
    }
    return list;
}

Answer famousCity(Game& game, Player& player, JsonView body) {
    const GameNpcCity* city = game.rules.tables.GetGameNpcCityByID(body["fcgid"].integer());
    if (!city) return Answer::refused();
    const auto known = game.world.strongholds.find(city->bid);
    // A city without a record gets a blank state. Using find instead of the index operator keeps a
    // mere look from creating an entry, which changedCells would take for a change.
    const Stronghold state = known == game.world.strongholds.end() ? Stronghold() : known->second;
    const int64_t holder = game.holderOf(*city);
    const std::vector<Troop*> garrison = game.campedAt(Game::Europe, city->bid);
    Json::Value out;
    out["fcgid"] = city->bid;
    out["fcbc"] = Json::Int64(holder);
    out["fcbcn"] = groupName(game, holder);
    out["fcnt"] = Json::Int64(holder ? state.since : 0);
    out["fctn"] = int(garrison.size());
    out["fccdl"] = ranking(state.byGroups, [&](int64_t id) { return groupName(game, id); });
    out["fcdl"] =
        ranking(state.byPlayers, [&](int64_t id) { return game.player(id) ? game.player(id)->unick : ""; });
    // The garrison is shown only to members of the holding group. The test of holder matters
    // because a city without one and a player without a group both have 0, which would otherwise
    // match.
    if (!holder || holder != player.clubid) return out;
    out["fctl"] = out["fctol"] = out["fctal"] = Json::arrayValue;
    // The three lists go in step: one index means the same troop in each.
    for (const Troop* troop : garrison) {
        out["fctl"].append(Json::Int64(troop->tid));
        out["fctol"].append(game.player(troop->player)->unick);
        out["fctal"].append(game.rules.population(troop->army));
    }
    return out;
}

} // namespace

Answer relocate(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cityid"].big());
    const int32_t cell = input::within(body["ipara"], 0, Terrain::Cells - 1);
    if (!city || city->ctype != City::Town || body["iindex"].integer() != formulas::RelocationOrder)
        return Answer::refused();
    // The waiting time belongs to one city, named by tpara2, so another city of the player may
    // move meanwhile.
    const bool justMoved = std::ranges::any_of(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == TimerState && timer.tpara1 == StateCityMoved && timer.tpara2 == city->cityid;
    });
    // isSite is asked before the land's record is used, which isn't tested for null. The order
    // item is taken last, so a refused move doesn't use it up.
    if (justMoved || hasTroops(game, city->cityid) || isThreatened(game, city->map, city->cell) ||
        !game.isSite(player, city->map, cell) || game.land(city->map, cell)->troop ||
        !Game::takeItem(player, formulas::RelocationOrder, 1))
        return Answer::refused();
    game.moveCity(*city, city->map, cell);
    // Marks the timer with this city, which is what justMoved looks for next time.
    game.setState(player, StateCityMoved, 1).tpara2 = city->cityid;
    return {};
}

CommandTable mapCommands() {
    return {
        {cmd::RefreshMap, refreshMap},         {cmd::BuildCity, foundCity},     {cmd::ChangeToCity, makeTown},
        {cmd::DestroyGrid, abandon},           {cmd::StartMining, startMining}, {cmd::GainMining, gainMining},
        {cmd::RefreshNpcCityInfo, famousCity},
    };
}

} // namespace server
