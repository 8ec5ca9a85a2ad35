/*
 * Stages a war between Ada and Bob in the server's world and moves it on at the test's word
 * instead of by waiting. The constructor arms both, puts them at war, sets the garrison of Bob's
 * city, founds Ada's second city and gathers wild cells near her home. send() puts a troop on the
 * road, arrive() draws its arrival to the present, and fightOut() plays the battles to their end.
 * Each of them ends in tellNews(), so that the game catches up with the world.
 */
#include "support/Theatre.h"

#include "game/data/GridType.h"
#include "game/net/CMainLoop.h"
#include "game/ui/kit/order.h"
#include "server/world/Game.h"

using namespace server;

namespace {

City& capitalOf(Game& game, const Player& player) { return *game.city(player, player.uccid); }

void arm(Game& game, Player& player, int officers) {
    City& city = capitalOf(game, player);
    std::erase_if(player.ptlist, [](const Timer& timer) { return timer.tpara1 == StateNewbie; });
    // The officers differ by their index: i = 4 gives level 5, star 1 + 4 % 4 = 1 and, for faction
    // 2, oimage 1 + 4 + 10 = 15.
    for (int i = 0; i < officers; ++i)
        player.officers.push_back({.offiid = game.world.newId(),
                                   .ofname = 1001 + i,
                                   .olname = 2001 + i + player.faction,
                                   .oimage = 1 + i + 10 * (player.faction - 1),
                                   .lv = 1 + i,
                                   .star = 1 + i % 4,
                                   .skid = 1011,
                                   .rear = 20,
                                   .milit = 40 + i,
                                   .wisdom = 30,
                                   .cityid = city.cityid,
                                   .playerid = player.id});
}

} // namespace

Theatre::Theatre(Tour& tour) : IntelPlayer(tour) {
    tour.server.with("Ada", [this](Game& game, Player& ada) {
        Player& bob = game.newPlayer("Bob", 2);
        arm(game, ada, 10);
        arm(game, bob, 3);
        game.beginWar(ada, bob);
        game.beginWar(bob, ada);
        City &own = capitalOf(game, ada), &his = capitalOf(game, bob);
        own.armies[Riflemen] = 150;
        his.armies = {{Riflemen + 1, 80}, {Tanks + 1, 4}, {31502, 10}};
        razeWall(his);
        // Takes the last officer that arm() has added, so arm() has to come first.
        his.mofficer = bob.officers.back().offiid;
        home = own.cell;
        bobsCity = his.cell;
        secondCity = game.found(ada, own.map, game.freePlace(), own.tpid, City::Town, "Dover").cell;
        // Starts five map rows before home and goes on by cell number until eight cells are found.
        // A cell counts if it is less than 30 away, yields a resource, has level 1 to 3 and has no
        // land entry in the world yet.
        for (int32_t cell = home - 5 * Terrain::Side; wild.size() < 8; ++cell) {
            const Terrain::Cell& ground = game.terrain(own.map)[cell];
            if (Terrain::distance(home, cell) < 30 && ground::yieldsResource(ground.type) &&
                ground.level > 0 && ground.level < 4 && !game.land(own.map, cell))
                wild.push_back(cell);
        }
    });
    // Both cities were made in the server's world without the game's doing, so it has to ask for
    // the map around them.
    for (int32_t cell : {secondCity, bobsCity})
        hub().DoRefreshMapInfo(Game::Newcomers, cell, 0, true, then::Nothing);
    tellNews();
}

int64_t Theatre::send(const March& march) {
    int64_t id = 0;
    tour.server.with(march.commander, [&](Game& game, Player& player) {
        City& city = capitalOf(game, player);
        Troop draft{.cid = city.cityid,
                    .mid = city.map,
                    .cell = city.cell,
                    .tat = march.errand,
                    .cargo = march.cargo,
                    .army = march.army};
        // The soldiers are added to the city first, so the march doesn't depend on its garrison:
        // the default march raises Ada's first 150 riflemen to 350 before it sets out.
        for (const auto& [unit, count] : march.army) city.armies[unit] += count;
        // Takes idle officers from the front of the list. If fewer are idle than asked for, the
        // troop goes with those.
        for (const Officer& officer : player.officers)
            if (officer.state == Officer::Idle && std::ssize(draft.officers) < march.officers)
                draft.officers.push_back(officer.offiid);
        const auto road = game.road(draft, march.target);
        // Where no road is found, the troop gets a route of just two points, so a march can be
        // staged to such a target as well.
        Troop& troop = game.setOut(draft, road.empty() ? Game::Route{city.cell, march.target} : road);
        // Sets the arrival anew, whatever the length of the route. Times are in milliseconds, so
        // the default of 600 seconds adds 600000.
        troop.tftime = game.now() + int64_t(march.seconds * 1000);
        id = troop.tid;
    });
    tellNews();
    return id;
}

void Theatre::arrive(int64_t troop) {
    tour.server.with([=](Game& game) {
        // A troop that is gone or no longer marching is left alone, so happen() can call this for
        // the way home even if nobody has survived.
        if (!game.world.troops.contains(troop) || game.world.troops.at(troop).ts != Troop::Marching) return;
        game.world.troops.at(troop).tftime = game.now();
        game.advance(game.now());
    });
    tellNews();
}

void Theatre::fightOut() {
    tour.server.with([](Game& game) {
        while (!game.world.fights.empty()) game.playTurn(game.world.fights.begin()->second);
    });
    tellNews();
}

void Theatre::happen(const March& march) {
    const int64_t troop = send(march);
    arrive(troop);
    fightOut();
    // The way home keeps the troop's id, so the same call brings it in.
    arrive(troop);
}

void Theatre::practise(int hours, bool toTheEnd) {
    tour.server.with("Ada", [&](Game& game, Player& ada) {
        Officer& pupil = ada.officers.back();
        // send() picks idle officers only, so the pupil is left out of later marches while he
        // practises.
        pupil.state = Officer::Practising;
        const int64_t id = game.world.newId();
        // With toTheEnd the practice ends at the present moment, so the advance below finds it
        // due. Otherwise 2 hours put the end 7200000 milliseconds ahead.
        game.world.practices[id] = {.id = id,
                                    .player = ada.id,
                                    .ends = game.now() + (toTheEnd ? 0 : hours * 3600'000),
                                    .cell = wild[0],
                                    .level = game.terrain(Game::Newcomers)[wild[0]].level,
                                    .hours = hours,
                                    .officers = {pupil.offiid}};
        game.advance(game.now());
    });
    tellNews();
}

// What the display's own requests and the heartbeat would bring within twenty seconds.
void Theatre::tellNews() {
    refreshCity(section::CityOfficers | section::Armies | section::Troops, then::CityAndTroops);
    tour.server.with("Ada", [](Game& game, Player& ada) {
        game.tell(ada, Notice::NewIntelligence);
        game.tellTime(ada);
    });
    // Answers and notices are taken in only while frames run.
    tour.run(1);
}
