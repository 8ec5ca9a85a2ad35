/*
 * Checks and carries out a player's orders to move troops, shows troops to those who may see them,
 * and opens wars. A march order becomes either a new troop from a city (setOut) or the next leg of
 * a troop in camp (marchOn). Both read the route first and then judge its last cell, and only
 * after that are costs paid and the troop handed to Game. The checks return a reason, and the
 * first that isn't Accepted ends the order, so their sequence decides which reason the player is
 * told.
 */
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"

#include "game/data/GridType.h"
#include "game/data/refusals.h"

#include <algorithm>
#include <set>

// Orders for troops, and declarations of war.
namespace server {
namespace {

using enum refusal::March;
using Refusal = refusal::March;
// Accepted gives a plain answer, anything else goes out under "tmec". The callers' `if (Refusal
// refusal = ...)` steps need Accepted to convert to false.
Answer answer(Refusal reason) { return reason == Accepted ? Answer() : Answer::refused("tmec", reason); }

// A flight goes straight. On the ground a leg that doesn't follow a row or a column takes one of each.
// Empty when the troop can't go there.
Game::Route readRoute(Game& game, const Troop& troop, JsonView corners) {
    // Both limits bound the work that one order can cause: the corners sent, and the cells that
    // the finished ground route enters.
    constexpr int Side = Terrain::Side, MostCorners = 2000;
    constexpr size_t MostCells = 20000;
    if (corners.size() > MostCorners) return {};
    Game::Route route;
    for (JsonView corner : corners) {
        const int32_t cell = input::within(corner, 0, Terrain::Cells - 1);
        // Cells are numbered row * Side + column. If neither matches the last corner's, a corner
        // is put in at the new column and the old row. Were Side 100, going from 203 to 507 would
        // add 7 + 2 * 100 = 207: first along row 2, then down column 7.
        if (!route.empty() && route.back() % Side != cell % Side && route.back() / Side != cell / Side)
            route.push_back(cell % Side + route.back() / Side * Side);
        route.push_back(cell);
    }
    // The emptiness test must come first, as front() and back() need an element. A route has to
    // start where the troop stands and may not end there.
    if (route.empty() || route.front() != troop.cell || route.back() == troop.cell) return {};
    // Only the two ends count for a flight, so the corners between are dropped and neither barred
    // cells nor the cell limit apply.
    if (formulas::flies(game.rules.tables, {troop.army.begin(), troop.army.end()}))
        return {route.front(), route.back()};
    const std::vector<int> cells = formulas::cellsEntered(route);
    auto barred = [&](int cell) { return game.isBarred(*game.player(troop.player), troop.mid, cell); };
    // The last cell is left out of the search: a barred target doesn't empty the route here, since
    // checkTarget judges the target and can give a better reason.
    return cells.size() > MostCells || std::any_of(cells.begin(), cells.end() - 1, barred) ? Game::Route()
                                                                                           : route;
}

Refusal checkFamousCity(Game& game, const Player& player, const Troop& troop, const GameNpcCity& city) {
    // Without the test of clubid, a player in no group would pass for the holder of a city whose
    // holder is 0.
    const bool held = player.clubid && game.holderOf(city) == player.clubid;
    if (troop.tat == Troop::DispatchTown) {
        if (!held) return OtherGroups;
        // Even the holding group can't send a token garrison: the army's population must reach
        // LeastFamousGarrison.
        return game.rules.population(troop.army) < formulas::LeastFamousGarrison ? NoArmy : Accepted;
    }
    const auto holders = members(game, game.holderOf(city));
    if (troop.tat != Troop::ConquerTown || !player.clubid) return NoTarget;
    if (held) return OwnPlace;
    // The first member stands for the whole holding group. The emptiness test keeps front() from
    // being called on a city that has no holders.
    if (!holders.empty() && game.friendly(player, holders.front())) return FriendsPlace;
    if (formulas::flies(game.rules.tables, {troop.army.begin(), troop.army.end()})) return NoArmy;
    return game.isNeutral(player) ? Neutral : game.inTruce(city) ? Truce : Accepted;
}

Refusal checkAttack(Game& game, const Player& player, const Troop& troop, const Player* host,
                    const City* city) {
    // Players are compared by address, so both must be the objects that Game keeps, not copies. A
    // null host means land that nobody owns, and a city needs a host that isn't null, as he is
    // dereferenced below.
    if (host == &player) return OwnPlace;
    if (game.friendly(player, host)) return FriendsPlace;
    // Scouts leave here, before neutrality, protection and war are looked at. Only the player's
    // own and his friends' places are closed to them.
    if (troop.tat == Troop::Spy) return Accepted;
    // A neutral player can't attack anything, while a neutral host is covered only in his cities,
    // not on his other land.
    if (game.isNeutral(player) || (city && game.isNeutral(*host))) return Neutral;
    // Protection works both ways: a newbie can neither be attacked nor attack another player. Land
    // without an owner stays open to him.
    if (host && (Game::inState(*host, StateNewbie) || Game::inState(player, StateNewbie))) return Protected;
    // A city needs a war between the two. Other land needs none, but to conquer it the player must
    // have room for more; a raid takes no land and skips that test.
    if (city) return game.atWar(player, *host) ? Accepted : NoWar;
    return troop.tat == Troop::Conquer && !game.roomForLand(player) ? LandLimit : Accepted;
}

Refusal checkTarget(Game& game, const Player& player, const Troop& troop, int32_t cell) {
    // A famous city can be found from cells other than its own bid, but only that one cell is
    // accepted as a target. This comes before the ordinary checks, so they don't see such cells.
    if (const GameNpcCity* famous = game.famousCity(troop.mid, cell))
        return famous->bid == cell ? checkFamousCity(game, player, troop, *famous) : NoTarget;
    const Land* land = game.land(troop.mid, cell);
    const Player* host = game.player(land ? land->owner : 0);
    const City* city = game.cityAt(troop.mid, cell);
    const Terrain::Cell& below = game.terrain(troop.mid)[cell];
    if (below.blocked || below.type == ground::Sea) return NoTarget;
    switch (troop.tat) {
    case Troop::Spy:
    case Troop::Rob:
    case Troop::Conquer: return checkAttack(game, player, troop, host, city);
    case Troop::Transport: return city && game.friendly(player, host) ? Accepted : ChangedHands;
    // The land may be dereferenced here: when the host is the player, he was found through
    // land->owner, so there is a land.
    case Troop::Dispatch: return host != &player ? ChangedHands : land->troop ? GarrisonFull : Accepted;
    case Troop::Station:
        // Guests stay only in a friend's city, never in one's own. Their room is measured in
        // population, not in number of units.
        if (!city || host == &player || !game.friendly(player, host)) return ChangedHands;
        return game.rules.population(troop.army) > game.roomForGuests(*city) ? GarrisonFull : Accepted;
    // ConquerTown and DispatchTown end here too when the cell belongs to no famous city.
    default: return NoTarget;
    }
}

// Adds up the units asked for in army. A unit may come in several lines, so each line is checked
// against what the earlier ones left: with 100 held, lines of 60 and 50 fail at the second, as 100
// - 60 < 50.
Refusal readArmy(const Game& game, const City& city, JsonView list, Counts& army) {
    constexpr size_t MostKinds = 10;
    const Counts engaged = game.engaged(city);
    for (JsonView line : list) {
        const int32_t id = line["aid"].integer(), count = line["anum"].integer();
        if (count <= 0) continue;
        const auto held = city.armies.find(id), fights = engaged.find(id);
        if (game.rules.isWeapon(id) || held == city.armies.end() || held->second - army[id] < count)
            return UnitsShort;
        // Enough units are held, but some are in a fight. With 100 held and 30 engaged, asking for
        // 80 passes the test above and stops here, as 70 < 80.
        if (fights != engaged.end() && held->second - fights->second - army[id] < count) return Fighting;
        army[id] += count;
    }
    return army.empty() ? NoArmy : army.size() > MostKinds ? ArmyTooLarge : Accepted;
}

// An id of 0 leaves a place empty but is still added, so officers has three entries on success and
// each keeps its place. A real officer can't fill two places, nor leave while he defends in the
// fight at the city.
Refusal readOfficers(const Game& game, Player& player, const City& city, JsonView body,
                     std::vector<int64_t>& officers) {
    const Fight* fight = game.fightAt(city.map, city.cell);
    for (const char* place : {"off1", "off2", "off3"}) {
        const int64_t id = body[place].big();
        const Officer* officer = player.officer(id);
        if (id && (!officer || officer->state != Officer::Idle || std::ranges::count(officers, id) ||
                   (fight && std::ranges::count(fight->defendingOfficers, id))))
            return OfficerBusy;
        officers.push_back(id);
    }
    return Accepted;
}

// The crop to carry comes with what the way costs, the oil without. A garrison takes nothing but those costs.
Refusal load(Game& game, City& city, Troop& troop, JsonView body, const Game::Costs& costs) {
    auto amount = [&](const char* key) { return troop.tat == Troop::Station ? 0 : double(body[key].big()); };
    troop.cargo = {amount("tc"), amount("tst"), amount("to"), amount("tm"), amount("tg")};
    if (troop.cargo.negative()) return GoodsShort;
    // The crop sent includes the way's cost. With 500 sent and a cost of 120, 380 are carried and
    // the price below is 380 + 120 = 500. With 100 sent, nothing is carried and the price is 120.
    // Since this precedes the capacity test, the crop eaten on the way takes no room.
    troop.cargo.crop = std::max(troop.cargo.crop - costs.crop, 0.0);
    if (troop.cargo.sum() > double(game.capacity(troop))) return Overloaded;
    // These two tests give the way's costs their own reasons. A lack of anything else, or of
    // enough for cargo and costs together, shows when paying.
    if (city.stock.crop < costs.crop) return CropShort;
    if (city.stock.oil < costs.oil) return OilShort;
    Goods price = troop.cargo;
    price += {.crop = costs.crop, .oil = costs.oil};
    return Game::pay(city, price) ? Accepted : GoodsShort;
}

// The troop is a local draft until the end, so a refusal leaves nothing to undo. The army must be
// read before the route, because whether it flies decides how the route is read.
Refusal setOut(Game& game, Player& player, JsonView body) {
    City* city = game.city(player, body["cid"].big());
    if (!city) return NoCity;
    Troop troop{.player = player.id, .cid = city->cityid, .mid = city->map, .cell = city->cell};
    troop.tat = input::within(body["tat"], Troop::Spy, Troop::DispatchTown);
    troop.ab = body["ab"].flag();
    if (Refusal refusal = readArmy(game, *city, body["alist"], troop.army)) return refusal;
    if (Refusal refusal = readOfficers(game, player, *city, body, troop.officers)) return refusal;
    const Game::Route route = readRoute(game, troop, body["tglist"]);
    if (route.empty()) return NoWay;
    if (Refusal refusal = checkTarget(game, player, troop, route.back())) return refusal;

    const auto out = std::ranges::count_if(game.world.troops,
                                           [&](const auto& each) { return each.second.cid == troop.cid; });
    if (out >= game.rules.troopsOut(player, *city)) return TooManyTroops;
    // Stationed guests are exempt here, as checkTarget has already held them to the host's room.
    if (troop.tat != Troop::Station && game.rules.population(troop.army) > game.armyLimit(troop))
        return ArmyTooLarge;
    // This is the last check because it also pays: any refusal placed after it would cost the
    // player his goods.
    if (Refusal refusal = load(game, *city, troop, body, game.costs(troop, route))) return refusal;
    game.setOut(troop, route);
    return Accepted;
}

// Null for an unknown troop and for another player's alike, so the answer doesn't tell which it
// was.
Troop* ownTroop(Game& game, const Player& player, JsonView id) {
    auto found = game.world.troops.find(id.big());
    return found != game.world.troops.end() && found->second.player == player.id ? &found->second : nullptr;
}

Refusal withdraw(Game& game, Troop* troop) {
    if (!troop) return NoTroop;
    // A camp can be drawn into a fight while its own state still says Camping, so the place is
    // asked as well.
    if (troop->ts == Troop::Fighting ||
        (troop->ts == Troop::Camping && game.fightAt(troop->mid, troop->cell)))
        return Fighting;
    if (troop->tat == Troop::Withdraw) return NoRecall;
    game.sendHome(*troop);
    return Accepted;
}

// A troop in camp goes on with what it carries.
Refusal marchOn(Game& game, Player& player, JsonView body) {
    Troop* troop = ownTroop(game, player, body["tid"]);
    const int32_t errand =
        input::oneOf(body["tat"], {Troop::Rob, Troop::Conquer, Troop::Dispatch, Troop::Withdraw});
    // Withdrawing needs no route, and withdraw also turns a missing troop into NoTroop.
    if (!troop || errand == Troop::Withdraw) return withdraw(game, troop);
    if (troop->ts != Troop::Camping) return NoRecall;
    if (game.fightAt(troop->mid, troop->cell)) return Fighting;
    // The checks read the errand from the troop, so the new one is tried on a copy. If the order
    // is refused, the real troop keeps its old errand.
    Troop draft = *troop;
    draft.tat = errand;
    const Game::Route route = readRoute(game, draft, body["tglist"]);
    if (route.empty()) return NoWay;
    if (Refusal refusal = checkTarget(game, player, draft, route.back())) return refusal;
    const Game::Costs costs = game.costs(draft, route);
    // Away from its city the troop pays from its own cargo, not from the city's stock.
    if (troop->cargo.crop < costs.crop) return CropShort;
    if (troop->cargo.oil < costs.oil) return OilShort;
    troop->cargo += {.crop = -costs.crop, .oil = -costs.oil};
    troop->ab = body["ab"].flag();
    game.march(*troop, errand, route);
    return Accepted;
}

Answer march(Game& game, Player& player, JsonView body) {
    return answer(body["tid"].big() ? marchOn(game, player, body) : setOut(game, player, body));
}

Answer recall(Game& game, Player& player, JsonView body) {
    return answer(withdraw(game, ownTroop(game, player, body["tid"])));
}

// The figure that the map shows of a march, and whose it is.
int32_t figureOf(const Troop& troop, bool isEnemy) {
    const std::map<int32_t, int32_t> figures = {{Troop::Spy, figure::Scouts},
                                                {Troop::Rob, figure::Raiders},
                                                {Troop::Conquer, figure::Conquerors},
                                                {Troop::ConquerTown, figure::Conquerors},
                                                {Troop::Transport, figure::Convoy}};
    const auto found = figures.find(troop.tat);
    // Errands missing from the table, such as Station, show the Dispatch figure. Hostile is added
    // on top, so each figure has a second form for enemies.
    return (found == figures.end() ? figure::Dispatch : found->second) + (isEnemy ? figure::Hostile : 0);
}

// A player sees his friends' troops and those that come to him.
bool inSight(Game& game, const Player& player, const Troop& troop) {
    const Land* target = game.land(troop.mid, troop.target());
    return game.friendly(player, game.player(troop.player)) || (target && target->owner == player.id);
}

// Or, from his history, one as it arrived.
Answer readTroop(Game& game, Player& player, JsonView body) {
    const int64_t id = body["tid"].big();
    if (auto troop = game.world.troops.find(id); troop != game.world.troops.end())
        return inSight(game, player, troop->second) ? troopShape(game, troop->second) : Answer::refused();
    const auto report = game.report(id);
    // The id must stand in the player's own history; that a report exists isn't enough to read it.
    if (!report || !std::ranges::count(player.past, id, &Intel::uicid)) return Answer::refused();
    Game::markRead(player, id);
    return *report;
}

Answer tracks(Game& game, Player& player, JsonView body) {
    // The set drops ids that were asked for twice. Troops that are unknown, not marching or out of
    // sight are left out without an error.
    std::set<int64_t> asked;
    for (JsonView id : body["tid"]) asked.insert(id.big());
    Json::Value out;
    out["ttlist"] = Json::arrayValue;
    for (int64_t id : asked) {
        auto found = game.world.troops.find(id);
        if (found == game.world.troops.end() || found->second.ts != Troop::Marching) continue;
        const Troop& troop = found->second;
        if (!inSight(game, player, troop)) continue;
        Json::Value& track = out["ttlist"].append(Json::objectValue);
        track["tid"] = Json::Int64(troop.tid);
        track["tttype"] = figureOf(troop, !game.friendly(player, game.player(troop.player)));
        track["tglist"] = toJson(troop.tglist);
        track["tbtime"] = Json::Int64(troop.tbtime);
        track["tftime"] = Json::Int64(troop.tftime);
    }
    return out;
}

// Friends' troops that stay in a city.
Answer garrison(Game& game, Player& player, JsonView body) {
    auto found = game.world.cities.find(body["cityid"].big());
    if (found == game.world.cities.end() || !game.friendly(player, game.player(found->second.owner)))
        return Answer::refused();
    const City& city = found->second;
    Counts guests;
    // The guests of all friends are summed by unit, so the answer doesn't show whose they are.
    for (const Troop* troop : game.campedAt(city.map, city.cell))
        for (const auto& [unit, count] : troop->army) guests[unit] += count;
    Json::Value out;
    out["cclv"] = city.level(series::Embassy);
    out["adl"] = counts(guests, "aid", "anum");
    return out;
}

Answer declareWar(Game& game, Player& player, JsonView body) {
    Player* enemy = game.player(body["dtid"].big());
    // Only a player who is nothing to this one yet can be declared war on, and neither may be a
    // newbie. Every failure gets the same plain refusal.
    if (!enemy || game.colour(player, enemy) != colour::Nobody || Game::inState(player, StateNewbie) ||
        Game::inState(*enemy, StateNewbie) || Game::isDeclared(player, *enemy))
        return Answer::refused();
    game.declareWar(player, *enemy);
    return {};
}

} // namespace

CommandTable marchCommands() {
    return {
        {cmd::TroopMove, march},          {cmd::RecallNpccityTroop, recall}, {cmd::RefreshTroopTrack, tracks},
        {cmd::RefreshGarrison, garrison}, {cmd::Declare, declareWar},        {cmd::RefreshTroop, readTroop},
    };
}

} // namespace server
