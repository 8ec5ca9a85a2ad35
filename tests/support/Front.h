/*
 * Sets up a small theatre of war on the test server: four players, whose cities are placed by
 * their distance from Lyon. The constructor makes the accounts, shapes the world in a single visit
 * and enters the game last, so that the log-in finds the finished scene. `build` sets the public
 * cell numbers, which the helpers for lands and troops then rely on. Those helpers take the Game,
 * and so belong inside a call of `with`.
 */
#pragma once

#include "support/MarchPlayer.h"

#include "engine/core/clock.h"
#include "game/data/GridType.h"
#include "game/data/cells.h"

constexpr int Rifles = 30101, Tanks = 30401, HeavyTanks = 30601, Scouts = 30701, Fighters = 30901;

// Ada's corner of Europe, beside Lyon. She is a brigadier with full stores, all kinds of units and three
// officers. Bob is in her group, Cy a stranger, Dee at war with her.
class Front : public MarchPlayer {
public:
    explicit Front(Tour& tour, const std::function<void(Front&, server::Game&)>& more = nullptr)
        : MarchPlayer(tour) {
        // Server time starts from the engine's clock, not from LocalServer's fixed default, before
        // the log-ins and the scene use it.
        tour.server.now = eng::clk::ms();
        for (const char* name : {"Ada", "Bob", "Cy", "Dee"}) Client(tour.server).enter(name);
        tour.server.with([&](server::Game& game) {
            build(game);
            // Runs after `build`, so it can use `home`, `site` and `officers`. It may set `farm`
            // itself; the search below is then skipped, and otherwise passes over lands taken
            // here.
            if (more) more(*this, game);
            if (!farm) farm = freeCell(game, ground::yieldsResource);
        });
        tour.enterGame();
    }

    // The nearest cell of this ground that is nobody's and no city's neighbour.
    int freeCell(server::Game& game, const std::function<bool(int type)>& wanted, int farthest = 8) const {
        // 0 means that nothing was found. A `farthest` of 8 searches a square of 17 by 17 cells
        // around `home`; of cells equally near, the first met stays, because the comparison is
        // strict.
        int best = 0;
        for (int y = cellY(home) - farthest; y <= cellY(home) + farthest; ++y)
            for (int x = cellX(home) - farthest; x <= cellX(home) + farthest; ++x) {
                const int cell = cellAt(x, y);
                // `holds` comes first, so that the terrain and the land are looked up just for
                // cells that it accepts.
                if (server::Terrain::holds(cell) && wanted(game.gridType(Europe, cell)) &&
                    !game.land(Europe, cell) &&
                    (!best || server::Terrain::distance(home, cell) < server::Terrain::distance(home, best)))
                    best = cell;
            }
        return best;
    }
    // Needs a fitting cell within reach: the 0 of a vain search would go on to `game.claim` as a
    // cell.
    int claim(server::Game& game, const std::function<bool(int type)>& wanted, int farthest = 8) const {
        return game.claim(Europe, freeCell(game, wanted, farthest), *game.cityAt(Europe, home)).cell;
    }
    // One of the lands that came with her city; it yields, once it is opened.
    int idleMine(server::Game& game) const {
        // Takes the first match in the order of the map's keys, not the nearest; 0 when the city
        // has no such land.
        for (const auto& [key, land] : game.world.lands)
            if (land.city == game.cityAt(Europe, home)->cityid && game.mineAt(land)) return land.cell;
        return 0;
    }
    static server::Troop& camp(server::Game& game, int from, int cell, int errand, const server::Counts& army,
                               const std::vector<int64_t>& officers = {}) {
        server::Troop draft{
            .cid = game.cityAt(Europe, from)->cityid, .officers = officers, .tat = errand, .army = army};
        server::Troop& troop = game.setOut(draft, {from, cell});
        // The time is set on the troop that `setOut` returns, since the draft is just its pattern.
        // Being the present time, it spares `loseCapital` the wait for a march.
        troop.tftime = game.now();
        return troop;
    }

    // Dee walks into it while its defenders are away.
    void loseCapital() {
        tour.server.with("Dee", [&](server::Game& game, server::Player& dee) {
            server::City& capital = game.world.cities.at(game.playerNamed("Ada")->uccid);
            // With no army and no wall left, the 100 Rifles sent below meet no defence from
            // either.
            capital.armies.clear();
            razeWall(capital);
            dee.design = 1108;
            camp(game, enemys, capital.cell, server::Troop::Conquer, {{Rifles, 100}});
        });
        tour.run(0.1);
        tour.server.with("Ada", [](server::Game& game, server::Player& ada) { game.tellTime(ada); });
        tour.run(1);
    }

    static constexpr int Europe = server::Game::Europe;
    int lyon = 0, home = 0, friends = 0, strangers = 0, enemys = 0; // cities
    int farm = 0, site = 0;                                         // a free land and one of her own
    std::vector<int64_t> officers;

private:
    // Moves the city that the player got on entering instead of founding another, so `enter` must
    // have run for this name. The wall goes too, because its free weapons would join the fights.
    static server::Player& settle(server::Game& game, const char* name, int cell, const char* cityName) {
        server::Player& player = *game.playerNamed(name);
        server::City& city = *game.city(player, player.uccid);
        game.moveCity(city, Europe, cell);
        city.cname = cityName;
        razeWall(city);
        player.ptlist.clear();
        return player;
    }

    void build(server::Game& game) {
        for (const auto& [cell, city] : game.rules.tables.All<GameNpcCity>())
            if (city.cname == "Lyon") lyon = cell;
        // Places are reached by adding cell numbers, which works as long as `cellAt` is linear;
        // negative steps are fine as well. Dee, at (4, -2) from `home`, is thus at (8, -2) from
        // Lyon.
        home = lyon + cellAt(4, 0);
        server::Player& ada = settle(game, "Ada", home, "Aldern");
        server::Player& bob = settle(game, "Bob", friends = home + cellAt(0, 3), "Brill");
        settle(game, "Cy", strangers = home + cellAt(0, -4), "Calder");
        server::Player& dee = settle(game, "Dee", enemys = home + cellAt(4, -2), "Dorn");
        // Called once in each direction, so that the war stands from both sides.
        game.beginWar(ada, dee);
        game.beginWar(dee, ada);
        ada.clubid = bob.clubid = game.world.newId();
        game.world.groups[ada.clubid] = {.clubid = ada.clubid, .clubname = "Anvils", .founder = ada.id};
        ada.post = 1;
        bob.post = 7;
        game.cityAt(Europe, friends)->blist.push_back({game.world.newId(), 10902, 1240, 816});

        server::City& city = *game.cityAt(Europe, home);
        // Changes the first building in place, so the city must still have one after the wall has
        // been razed.
        city.blist.front().bid = 10110;
        city.blist.push_back({game.world.newId(), 10306, 1240, 816});
        city.blist.push_back({game.world.newId(), 10702, 760, 816});
        city.stock = {60000, 60000, 60000, 60000, 60000};
        // Steps of 100 from 30101 to 31301 give 13 kinds: 12000 Rifles and 400 of each other kind.
        for (int unit = Rifles; unit <= 31301; unit += 100) city.armies[unit] = unit == Rifles ? 12000 : 400;
        ada.honer = 8000;
        ada.techs = {20201, 20701, 21101};
        for (int i = 0; i < 3; ++i) {
            // The id is also kept in the public list, in the same order, for orders that name
            // officers. `milit` falls 200, 120, 40 while `rear` rises 40, 70, 100; the second has
            // the high `wisdom`, and the third has no skill.
            officers.push_back(game.world.newId());
            ada.officers.push_back({.offiid = officers.back(),
                                    .ofname = 1001 + i,
                                    .olname = 2001 + i,
                                    .oimage = 1 + i,
                                    .lv = 5 - i,
                                    .star = 4 - i,
                                    .skid = i < 2 ? 1051 + 10 * i : 0,
                                    .rear = 40 + 30 * i,
                                    .milit = 200 - 80 * i,
                                    .wisdom = i == 1 ? 130 : 50,
                                    .cityid = city.cityid,
                                    .playerid = ada.id});
        }
        site = claim(game, ground::isSite);
    }
};
