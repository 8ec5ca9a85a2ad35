/*
 * Fills a world with the commanders, groups, offers, topics and messages that server/world.json
 * describes, and keeps those commanders going afterwards. check tests the plan, moveIn carries it
 * out, welcome sends a newcomer its letters, and attend does the upkeep on behalf of one player.
 * They share the plan, which is read once, and a mistake in it is thrown as a runtime_error that
 * names the file. Commanders made here carry standIn, and the upkeep touches only the cities and
 * offers of players who have it.
 */
#include "server/settlers.h"

#include "engine/core/files.h"
#include "game/data/GridType.h"
#include "game/data/UserCity.h"
#include "game/data/cells.h"
#include "server/commands/Groups.h"
#include "server/rival.h"
#include "server/world/Officers.h"
#include "server/world/lots.h"
#include "server/world/market.h"
#include "server/world/words.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

namespace server::settlers {
namespace {

constexpr char File[] = "server/world.json";

// The brackets matter: \": \" + what is already a std::string, to which File can be added, whereas
// two character arrays can't be added to each other.
std::runtime_error mistake(const std::string& what) { return std::runtime_error(File + (": " + what)); }

// The file is read at the first call and kept while the program runs, so later edits show only
// after a restart. If reading throws, the static stays unset and the next call tries again.
JsonView plan() {
    static const Json::Value all = [] {
        std::string text;
        Json::Value read;
        if (!eng::files::read(File, text) || !parseJson(text, read)) throw mistake("can't be read");
        return read;
    }();
    return all;
}

Player& named(Game& game, JsonView name) {
    Player* player = game.playerNamed(name.text());
    return player ? *player : throw mistake("nobody is called " + name.text());
}

// Unlike named, this gives null for an unknown name, because settle takes that as the sign to
// found the group.
Group* groupNamed(Game& game, JsonView name) {
    for (auto& [id, group] : game.world.groups)
        if (group.clubname == name.text()) return &group;
    return nullptr;
}

// -- Commanders

// The cells at most this far along either axis, the nearest first.
std::vector<int32_t> around(int32_t middle, int reach) {
    // A reach of 2 covers at most 5 x 5 = 25 cells, fewer at the edge of the map.
    std::vector<int32_t> cells;
    for (int y = cellY(middle) - reach; y <= cellY(middle) + reach; ++y)
        for (int x = cellX(middle) - reach; x <= cellX(middle) + reach; ++x)
            if (x >= 0 && x < MapWidth && Terrain::holds(cellAt(x, y))) cells.push_back(cellAt(x, y));
    // The sort is stable, so cells equally far away keep their order by row and column, and the
    // same map leads to the same choice.
    std::ranges::stable_sort(cells, {}, [=](int32_t cell) { return Terrain::distance(cell, middle); });
    return cells;
}

bool isFree(Game& game, int32_t map, int32_t cell) {
    const Terrain::Cell& below = game.terrain(map)[cell];
    const Land* held = game.land(map, cell);
    // Land that has a record but no owner counts as free.
    return !below.blocked && below.type != ground::FamousCity && !(held && held->owner);
}

int32_t mapOf(JsonView who) { return who["europe"].flag() ? Game::Europe : Game::Newcomers; }

// The free one nearest to where he belongs, and beside no other city. -1 when there is none.
int32_t siteFor(Game& game, JsonView who) {
    const int32_t map = mapOf(who);
    const auto hasCity = [&](int32_t cell) { return game.cityAt(map, cell); };
    // The search covers at most 25 x 25 = 625 cells. They come sorted by distance, so the first
    // that passes is the nearest.
    for (int32_t cell : around(cellAt(who["x"].integer(), who["y"].integer()), 12))
        if (isFree(game, map, cell) && ground::isSite(game.terrain(map)[cell].type) &&
            std::ranges::none_of(Terrain::neighbours(cell), hasCity))
            return cell;
    return -1;
}

// What a city of this level has under arms.
Counts armyOf(const Game& game, int32_t side, int level) {
    // Levels count from 1, the entries of the list from 0.
    const JsonView army = plan()["levels"][level - 1]["army"];
    Counts units;
    for (const std::string& kind : army.keys()) {
        // A unit's id is its class times 100 plus the side: class 301 for side 2 gives 30102.
        const GameArmy* unit = game.rules.tables.GetGameArmyByID(atoi(kind.c_str()) * 100 + side);
        if (!unit) throw mistake("side " + std::to_string(side) + " has no units of class " + kind);
        units[unit->aid] = army[kind].integer();
    }
    return units;
}

// The lands of a group's member reach farther.
void spread(Game& game, const City& city) {
    // around yields a square measured along the axes; the second test drops those cells that
    // Terrain::distance puts farther away than 2.
    for (int32_t near : around(city.cell, 2))
        if (Terrain::distance(near, city.cell) <= 2 && isFree(game, city.map, near))
            game.claim(city.map, near, city);
}

// One of each kind of building that a city needs, and all that its technology centre can research.
void develop(Game& game, Player& player, City& city, int level) {
    using enum series::Series;
    // The buildings enter at level 0, as series times 100, and get their real level only after
    // giveLots has run.
    for (int kind : {Dwelling, Headquarters, ArmsFactory, Laboratory, Embassy, Warehouse, Farm, Steelworks,
                     Refinery, AluminiumWorks})
        city.blist.push_back({game.world.newId(), kind * 100});
    giveLots(city);
    // The level fills the last two digits: series 12 at level 5 becomes 1205. The loop covers the
    // whole list, so buildings that stood before this call are set to the same level.
    for (Building& building : city.blist) building.bid = building.series() * 100 + level;
    // This has to follow the loop above, because meets judges the city by the conditions in bdep,
    // and buildings still at level 0 could fail them.
    for (const auto& [id, tech] : game.rules.tables.All<GameBuilding>())
        if (id >= 20000 && game.rules.meets(player, city, tech.bdep)) player.techs.insert(id);

    const JsonView means = plan()["levels"][level - 1];
    city.armies = armyOf(game, player.faction, level);
    const double stores = means["stores"].real();
    city.stock = {stores, stores, stores, stores, stores};
    city.pnum = 100 * level;
    const int officers = means["officers"].integer();
    // Who comes back after a conquest may still have officers, so only the missing ones are
    // enlisted: with 3 planned and 1 present, take and drop leave the second and third ability.
    for (Ability strength : Abilities | std::views::take(officers) | std::views::drop(player.officers.size()))
        enlist(player, city, newOfficer(game, player, 1 + level / 3, strength));
}

void settle(Game& game, JsonView who) {
    const int64_t id = game.world.newId();
    const int32_t side = who["side"].integer(), level = who["level"].integer();
    Player& player = game.world.players[id] = {.id = id, .unick = who["name"].text(), .faction = side};
    player.standIn = true;
    player.uthum = side;
    player.design = 1101;
    player.honer = who["honour"].integer();

    const int32_t cell = siteFor(game, who);
    if (cell < 0) throw mistake("no site for " + player.unick);
    City& city = game.found(player, mapOf(who), cell, side == 2 ? 121 : 111, City::Town, who["city"].text());
    player.uccid = city.cityid;
    city.deserted = who["deserted"].flag();
    develop(game, player, city, level);

    // Without a group the commander is finished here and claims no land around his city through
    // spread.
    if (!who.has("group")) return;
    // The first commander in the plan who names a group founds it and later ones join, so their
    // order in the file decides who the founder is.
    if (const Group* group = groupNamed(game, who["group"]))
        groups::join(game, player, *group);
    else
        groups::found(game, player, who["group"].text());
    spread(game, city);
}

// -- What they have done before the player comes

void establish(Game& game, JsonView what) {
    Group* group = groupNamed(game, what["name"]);
    // Groups of the plan come into being only when a member settles, so one that is still unknown
    // here was named by no commander.
    if (!group) throw mistake("nobody belongs to " + what["name"].text());
    group->cdesc = what["about"].text();
    group->cbulletin = what["bulletin"].text();
    group->flag = group->number;
    for (const auto& [cell, city] : game.rules.tables.All<GameNpcCity>())
        if (city.cname == what["holds"].text()) game.world.strongholds[cell] = {.group = group->clubid};
    // The war is entered on both sides, so it is enough if one of the two groups names the other.
    // Both must exist by now, which is why moveIn settles the commanders first.
    if (Group* enemy = groupNamed(game, what["atWarWith"])) {
        group->wars.insert(enemy->clubid);
        enemy->wars.insert(group->clubid);
    }
}

bool isTheirs(Game& game, const Offer& offer) {
    const Player* seller = game.player(offer.seller);
    return seller && seller->standIn;
}

// What nobody bought of their last offers goes: no city has paid for it.
void stockMarket(Game& game) {
    // Offers of other players stay untouched. Without this step the old offers would remain beside
    // the new ones at each restocking.
    std::erase_if(game.world.offers, [&](const auto& each) { return isTheirs(game, each.second); });
    for (JsonView offer : plan()["offers"])
        if (const Player* seller = game.playerNamed(offer["seller"].text()); seller && seller->standIn)
            market::offer(game, *seller, offer["ware"].integer(), offer["count"].big(),
                          offer["price"].real());
}

void openTopic(Game& game, JsonView what) {
    const int64_t id = game.world.newId();
    Topic& topic = game.world.topics[id] = {id, named(game, what["from"]).id, game.now(),
                                            what["title"].text(), what["text"].text()};
    // Votes are dealt out in the order of the players: with 3 for and 2 against, the first three
    // agree, the next two disagree and the rest don't vote. Nobody is entered on both sides.
    for (const auto& [voter, player] : game.world.players)
        if (std::ssize(topic.agrees) < what["agree"].integer())
            topic.agrees.insert(voter);
        else if (std::ssize(topic.disagrees) < what["disagree"].integer())
            topic.disagrees.insert(voter);
}

// Who was conquered goes back to where he belongs, as strong as he was, once the protection of his new city
// is over.
void comeBack(Game& game, Player& player) {
    City& city = game.world.cities.at(player.uccid);
    // A city that still has a headquarters needs no help, so for a commander who was not conquered
    // the work ends here.
    if (city.best(series::Headquarters) || Game::inState(player, StateNewbie) ||
        game.fightAt(city.map, city.cell))
        return;
    for (JsonView who : plan()["commanders"]) {
        // Only the commander's own entry starts a search; the others give -1 and are skipped. If
        // no site is free he stays where he is, and the next call of attend tries again.
        const int32_t cell = who["name"].text() == player.unick ? siteFor(game, who) : -1;
        if (cell < 0) continue;
        game.moveCity(city, mapOf(who), cell);
        city.cname = words("newcity", who["city"].text());
        develop(game, player, city, who["level"].integer());
        if (player.clubid) spread(game, city);
    }
}

// They make good their losses, as fast as anybody could.
void recruit(Game& game) {
    for (auto& [id, city] : game.world.cities) {
        const Player& owner = *game.player(city.owner);
        const Building* factory = city.best(series::ArmsFactory);
        // Nothing is ordered while tlist has entries, and what was ordered earlier is not part of
        // the count below.
        if (!owner.standIn || city.deserted || !factory || !city.tlist.empty()) continue;
        // This is a copy, so adding the troops that are away, or looking up a unit he lacks,
        // leaves the city's own army as it is. With 100 planned, 60 at home and 30 on the march,
        // 10 are ordered.
        Counts held = city.armies;
        for (const auto& [tid, troop] : game.world.troops)
            if (troop.cid == id)
                for (const auto& [unit, count] : troop.army) held[unit] += count;
        // The goal follows the present level of the arms factory, not the level that the plan
        // gives the commander.
        for (const auto& [unit, full] : armyOf(game, owner.faction, factory->level()))
            if (held[unit] < full)
                city.wlist.push_back({game.world.newId(), int32_t(unit), full - held[unit], factory->buid});
        game.trainNext(city, factory->buid);
    }
}

// A tenth of a fellow's riflemen, once: while they are there or on their way, nobody else comes.
void sendGuests(Game& game, const Player& host) {
    const City* capital = game.city(host, host.uccid);
    if (!host.clubid || !capital || !game.campedAt(capital->map, capital->cell).empty()) return;
    // campedAt has answered for guests already there; this loop finds those still under way to the
    // same cell.
    for (const auto& [id, troop] : game.world.troops)
        if (troop.tat == Troop::Station && troop.mid == capital->map && troop.target() == capital->cell)
            return;
    for (auto& [id, fellow] : game.world.players) {
        City* home =
            fellow.standIn && fellow.clubid == host.clubid ? game.city(fellow, fellow.uccid) : nullptr;
        const int32_t riflemen = 30100 + fellow.faction;
        // contains is asked before the lookup with [] below, which would otherwise add an empty
        // entry to the fellow's army.
        if (!home || home->map != capital->map || !home->armies.contains(riflemen) ||
            game.fightAt(home->map, home->cell))
            continue;
        // Whole division: 95 riflemen give 9, and fewer than 10 give none, in which case the next
        // fellow is tried. The room left at the capital may lower the number further.
        const auto count =
            int32_t(std::min<int64_t>(home->armies[riflemen] / 10, game.roomForGuests(*capital)));
        const Troop draft{.cid = home->cityid,
                          .mid = home->map,
                          .cell = home->cell,
                          .tat = Troop::Station,
                          .army = {{riflemen, count}}};
        if (count < 1) continue;
        // A fellow without a road is passed over, and the first who can set out ends the search.
        if (const Game::Route road = game.road(draft, capital->cell); !road.empty()) {
            game.setOut(draft, road);
            return;
        }
    }
}

} // namespace

void check(const Game& game) {
    const JsonView levels = plan()["levels"];
    for (int level = 1; level <= levels.size(); ++level) {
        bool isLess = levels[level - 1]["stores"].real() < 0;
        // Both sides are tried because armyOf itself throws when a side has no unit of a class, so
        // the call is a test even where the counts are in order.
        for (int32_t side : {1, 2})
            for (const auto& [unit, count] : armyOf(game, side, level)) isLess |= count < 0;
        if (isLess) throw mistake("level " + std::to_string(level) + " has less than nothing");
    }
    for (JsonView who : plan()["commanders"])
        if (!levels[who["level"].integer() - 1].isObject())
            throw mistake("nothing is said of the level of " + who["name"].text());
    for (JsonView offer : plan()["offers"])
        if (!market::goodsOf(offer["ware"].integer()) || offer["count"].big() < 0 ||
            offer["price"].real() < 0)
            throw mistake("nobody can buy what " + offer["seller"].text() + " offers");
}

// The order matters: establish, stockMarket, openTopic and the talk look up by name the groups and
// commanders that settle has made.
void moveIn(Game& game) {
    for (JsonView commander : plan()["commanders"]) settle(game, commander);
    for (JsonView group : plan()["groups"]) establish(game, group);
    stockMarket(game);
    for (JsonView topic : plan()["topics"]) openTopic(game, topic);
    // With three notices the times are now, now + 1000 and now + 2000, so the later ones are dated
    // slightly ahead.
    for (int64_t at = game.now(); JsonView notice : plan()["notices"]) {
        game.world.bulletins.push_back({notice["title"].text(), notice["text"].text(), "", at});
        at += 1000; // whoever has read one is shown those of later seconds
    }
    for (JsonView line : plan()["talk"])
        game.world.said.push_back({named(game, line["from"]).id, 0, line["text"].text(), game.now()});
}

void welcome(Game& game, Player& newcomer) {
    for (JsonView letter : plan()["letters"])
        if (const Player* sender = game.playerNamed(letter["from"].text()); sender && sender->standIn)
            game.mail(newcomer, {.msender = sender->unick,
                                 .mtitle = letter["title"].text(),
                                 .mcontent = letter["text"].text()});
}

void attend(Game& game, Player& player) {
    const auto runs = [&](const Offer& offer) { return isTheirs(game, offer) && offer.edate > game.now(); };
    // The market is restocked only when not one of their offers still runs, so a single sale is
    // not made good at once.
    if (std::ranges::none_of(game.world.offers | std::views::values, runs)) stockMarket(game);
    // This comes before recruit, which skips a city without an arms factory: whoever comes back
    // now has one again from develop.
    for (auto& [id, commander] : game.world.players)
        if (commander.standIn) comeBack(game, commander);
    recruit(game);
    sendGuests(game, player);
    provokeRival(game, player);
}

} // namespace server::settlers
