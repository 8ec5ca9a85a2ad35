/*
 * Sets up a world ready for war: the constructor signs in Ada and Bob as clients, then moves both
 * their cities to Europe and fills them. Tests send orders as Ada with march and refusal, and see
 * what came of them through look and city, which hand out copies.
 */
#pragma once
#include "support/LocalServer.h"

#include "game/data/UserCity.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace server;

constexpr int Rifles = 30101, Tanks = 30401, Fighters = 30901, Pillbox = 31501;

// Two commanders near a famous city of Europe, with large armies and full stores.
struct Marches : Test {
    LocalServer server;
    Client ada{server}, bob{server};
    int64_t home = 0, theirs = 0; // cities
    int32_t famous = 0;

    Marches() {
        ada.enter("Ada");
        bob.enter("Bob");
        server.with([&](Game& game) {
            const auto& cities = game.rules.tables.All<GameNpcCity>();
            famous = std::ranges::find(cities, "Lyon", [](auto& city) { return city.second.cname; })->first;
            home = settle(game, *game.player(ada.player), famous + 4);
            theirs = settle(game, *game.player(bob.player), famous + 4 * 600);
        });
    }
    // Army and stock are replaced whole, so that a test knows its numbers whatever a new city
    // holds. Emptying ptlist ends the protection of a new player.
    static int64_t settle(Game& game, Player& player, int32_t cell) {
        City& city = *game.city(player, player.uccid);
        game.moveCity(city, Game::Europe, cell);
        player.ptlist.clear();
        city.blist.push_back({game.world.newId(), 10310});
        city.armies = {{Rifles, 6000}, {Tanks, 2000}, {Fighters, 50}, {Pillbox, 5}};
        city.stock = {50000, 50000, 50000, 50000, 50000};
        return city.cityid;
    }

    // The answer leaves the server by value through seen, so its type needs a default constructor.
    template<class Look> auto look(Look look) {
        decltype(look(std::declval<Game&>())) seen{};
        server.with([&](Game& game) { seen = look(game); });
        return seen;
    }
    City city(int64_t id) {
        return look([&](Game& game) { return game.world.cities.at(id); });
    }
    // Only builds the order. The road is two corners, home's own cell and the target.
    Json::Value march(int errand, int32_t target, const Counts& army = {{Rifles, 100}}) {
        Json::Value body = object({{"tat", errand}, {"cid", Json::Int64(home)}});
        for (auto [unit, count] : army) body["alist"].append(object({{"aid", int(unit)}, {"anum", count}}));
        body["tglist"] = toJson(std::vector{city(home).cell, target});
        return body;
    }
    // Reads as 0 when the answer has no tmec.
    int refusal(const Json::Value& body) {
        return ada.ask(cmd::TroopMove, body)->GetCommandBody()["tmec"].asInt();
    }
    // Returns ten minutes and a second after the declaration.
    void beAtWar() {
        ada.get(cmd::Declare, object({{"dtid", Json::Int64(bob.player)}}));
        server.pass(601);
    }
};
