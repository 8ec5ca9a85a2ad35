/*
 * Plays random games and checks after each step that the tables of the world still agree with one
 * another. Turmoil sets up five players; act lets one of them do a random deed, and the test then
 * advances the clock by less than a minute, so that marches and other timers fall between the
 * deeds. After that no unit may have grown in number, and expectOrder compares cities, lands,
 * troops and officers. The dice are seeded with the number of the game, and last holds the order
 * to show when a check fails.
 */
#include "server/Marches.h"

#include "game/data/formulas/land.h"
#include "game/net/then.h"
#include "server/commands/Groups.h"
#include "server/world/Officers.h"

#include <random>

namespace {

// Five commanders who do whatever comes to their minds, while all that they began before goes on.
struct Turmoil {
    Game& game;
    std::mt19937 dice;
    std::vector<int64_t> ids{};
    std::string last{}; // order

    Turmoil(Game& game, uint32_t seed) : game(game), dice(seed) {
        for (const char* name : {"Ada", "Bob", "Cy", "Dora", "Ed"}) {
            Player& player = game.newPlayer(name, 1);
            ids.push_back(player.id);
            player.honer = 10'000'000; // for titles that may hold many cities
            City& city = *game.city(player, player.uccid);
            // Odd seeds play in Europe, even ones where new players begin. The id is already in
            // the list, so the five get places 1 to 5 and never share one.
            if (seed % 2) game.moveCity(city, Game::Europe, game.terrain(Game::Europe).places()[ids.size()]);
            city.blist.push_back({game.world.newId(), 10310});
            city.blist.push_back({game.world.newId(), 10910});
            city.armies = {{Rifles, 1000}, {Tanks, 1000}, {Fighters, 50}};
            for (Ability ability : Abilities) enlist(player, city, newOfficer(game, player, 2, ability));
        }
    }

    // Gives 0 to sides - 1. sides must be above zero, as it is the divisor.
    int roll(int sides) { return int(dice() % unsigned(sides)); }
    // Works for maps as well as arrays, but all must not be empty, or roll would divide by zero.
    auto& any(auto& all) { return *std::next(std::begin(all), roll(int(std::size(all)))); }

    void order(Player& player, int32_t command, const Json::Value& body) {
        Caller caller;
        caller.players[Channel::Game] = player.id;
        // The result isn't looked at: an order may well be refused, as long as the world stays in
        // order.
        perform(game, caller, command, body);
        last = player.unick + " " + std::to_string(command) + " " + writeJson(body);
    }
    Json::Int64 officerOf(Player& player) {
        // Dismissals can leave a player without officers, and then 0 stands for none.
        return player.officers.empty() ? 0 : any(player.officers).offiid;
    }
    int32_t landOf(const Player& player) {
        std::vector<int32_t> cells;
        for (const auto& [key, land] : game.world.lands)
            if (land.owner == player.id) cells.push_back(land.cell);
        // There is a cell to choose as long as the player has a city, because the land below a
        // city belongs to its owner.
        return any(cells);
    }

    void march(Player& player, const City& city) {
        // Conquest is listed three times and so comes up in 3 of 7 marches.
        static constexpr int Errands[] = {Troop::Conquer,  Troop::Conquer, Troop::Conquer,  Troop::Rob,
                                          Troop::Dispatch, Troop::Station, Troop::Transport};
        Json::Value body = object({{"tat", any(Errands)}, {"cid", Json::Int64(city.cityid)}});
        for (auto [unit, count] : city.armies)
            body["alist"].append(object({{"aid", int(unit)}, {"anum", 1 + roll(std::max(count, 1))}}));
        body["off1"] = officerOf(player);
        // A row of the map has 600 cells, so this is at most 4 columns and 4 rows away: from cell
        // 60300, two to the right and one row up is 59702.
        const int32_t near = city.cell + roll(9) - 4 + 600 * (roll(9) - 4);
        body["tglist"] = toJson(std::vector{city.cell, roll(2) ? any(game.world.cities).second.cell : near});
        order(player, cmd::TroopMove, body);
    }
    void changeSides(Player& player) {
        // The groups are changed directly and not through order, so the trace has to be written
        // here.
        last = player.unick + " changes sides";
        if (player.clubid)
            groups::leave(game, player);
        else if (game.world.groups.size() < 2)
            groups::found(game, player, player.unick);
        else
            groups::join(game, player, any(game.world.groups).second);
    }
    void beginWar(Player& player, Player& enemy) {
        if (&player == &enemy || game.atWar(player, enemy)) return;
        game.beginWar(player, enemy);
        // Declared from both sides at once, so that either may attack the other.
        game.beginWar(enemy, player);
    }
    void useOrder(Player& player, const City& city, int32_t item, int32_t screen) {
        // Handed out just before use, so the order can't fail for want of the item.
        player.items[item] = 1;
        order(player, cmd::UseItem,
              object({{"uiindex", screen},
                      {"iindex", item},
                      {"cityid", Json::Int64(city.cityid)},
                      {"ipara", landOf(player)}}));
    }

    void act() {
        Player& player = *game.player(any(ids));
        const auto cities = game.cities(player);
        City& city = *any(cities);
        // Filled up at every step, so that orders don't come to a halt for lack of goods.
        city.stock = {9e5, 9e5, 9e5, 9e5, 9e5};
        // Done at each step and not just once, because a player who loses his city can come under
        // protection again.
        std::erase_if(player.ptlist, [](const Timer& timer) { return timer.tpara1 == StateNewbie; });
        const int32_t land = landOf(player);
        const Json::Value id = Json::Int64(city.cityid), officer = officerOf(player);
        // Ten of the 16 numbers have a deed of their own, and the other six are marches.
        switch (roll(16)) {
        case 0: return order(player, cmd::DestroyGrid, object({{"mapID", city.map}, {"gid", land}}));
        case 1: return order(player, cmd::DestroyGrid, object({{"mapID", city.map}, {"gid", city.cell}}));
        case 2: return useOrder(player, city, formulas::RelocationOrder, then::CityMoved);
        case 3: return roll(20) ? void() : useOrder(player, city, formulas::TransferOrder, 0);
        // A transfer is rare: one in 16 times one in 20, or once in 320 deeds.
        case 4:
            return order(
                player, cmd::BuildCity,
                object(
                    {{"ctype", 1 + roll(2)}, {"cpx", land % 600}, {"cpy", land / 600}, {"cname", "Fort"}}));
        case 5: return changeSides(player);
        case 6: return order(player, cmd::HireOfficer, object({{"dismiss", true}, {"coid", officer}}));
        case 7:
            return order(player, cmd::AppointOfficer,
                         object({{"appoffid", officer}, {"appoffpos", 1 + roll(4)}, {"cityid", id}}));
        case 8:
        case 9: return beginWar(player, *game.player(any(ids)));
        default: return march(player, city);
        }
    }

    // Of each unit; nobody trains any.
    Counts men() const {
        Counts all;
        const auto add = [&](const Counts& some) {
            for (const auto& [unit, count] : some) all[unit] += count;
        };
        // The wounded count too, or those who recover would look like new men.
        for (const auto& [id, city] : game.world.cities) add(city.armies), add(city.wounded);
        for (const auto& [id, troop] : game.world.troops) add(troop.army);
        return all;
    }

    void expectOrder() {
        const World& world = game.world;
        for (const auto& [id, city] : world.cities) {
            const Land& below = *game.land(city.map, city.cell);
            // A land names one city, so if two stood on the same cell, one of them would fail
            // here.
            EXPECT_EQ(std::pair(below.owner, below.city), std::pair(city.owner, id))
                << "two cities on a cell";
            // 0 is a vacant post. Otherwise the officer must belong to the owner and be stationed
            // in this very city.
            for (int64_t post : {city.mayorid, city.mofficer, city.wofficer, city.rofficer})
                EXPECT_TRUE(!post || game.player(city.owner)->officer(post)->cityid == id);
        }
        for (const auto& [key, land] : world.lands) {
            // The city must exist as well as belong to the same owner, since at throws for an id
            // that leads nowhere.
            EXPECT_TRUE(!land.owner || world.cities.at(land.city).owner == land.owner);
            EXPECT_TRUE(!land.troop || world.troops.at(land.troop).cell == land.cell);
        }
        std::set<int64_t> leaders;
        for (const auto& [id, troop] : world.troops) {
            EXPECT_EQ(world.cities.at(troop.cid).owner, troop.player);
            // insert tells whether the officer is new to the set, so a second troop with the same
            // leader fails. Empty places are 0 and may repeat.
            for (int64_t officer : troop.officers)
                EXPECT_TRUE(!officer || leaders.insert(officer).second) << "leads two troops";
        }
        for (const auto& [id, player] : world.players)
            for (const Officer& officer : player.officers) {
                EXPECT_EQ(world.cities.at(officer.cityid).owner, id);
                // Checked in both directions: who leads a troop isn't idle, and who leads none is.
                // The set has to be complete by now, which is why the troops come first.
                EXPECT_EQ(officer.state != Officer::Idle, leaders.contains(officer.offiid));
            }
    }
};

TEST(World, StaysInOrderWhateverHappensAtTheSameTime) {
    // Both loops stop at the first failure, because a world once out of order would fail at every
    // later step.
    for (uint32_t seed = 0; seed < 16 && !testing::Test::HasFailure(); ++seed) {
        LocalServer server;
        server.with([&](Game& game) {
            Turmoil turmoil(game, seed);
            for (int step = 0; step < 800 && !testing::Test::HasFailure(); ++step) {
                // Counted before the deed, so that neither the deed nor the time after it can add
                // men unnoticed.
                const Counts before = turmoil.men();
                turmoil.act();
                // About half a minute on average, so 800 steps cover between six and seven hours.
                game.advance(game.now() + turmoil.roll(60'000));
                SCOPED_TRACE("game " + std::to_string(seed) + ", step " + std::to_string(step) + ": " +
                             turmoil.last);
                // Numbers may fall in battle but not rise, and a unit that wasn't there before
                // counts as 0.
                for (const auto& [unit, count] : turmoil.men())
                    EXPECT_LE(count, before.contains(unit) ? before.at(unit) : 0) << "came to life";
                turmoil.expectOrder();
            }
        });
    }
}

} // namespace
