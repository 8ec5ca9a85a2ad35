#include "server/Marches.h"

#include <optional>

namespace {

// Ada's game breaks off without a goodbye, ten seconds after its last heartbeat. Her line closes only when
// she is back, eight hours later.
struct Absence : Marches {
    std::optional<Client> line{server};
    std::vector<std::pair<int, std::string>> news;

    Absence() {
        beAtWar();
        line->enter("Ada");
        line->get(cmd::Ping);
        server.pass(10);
    }
    // Bob's army arrives at once.
    void attack(int errand, int64_t goal) {
        server.with([&](Game& game) {
            const City& from = game.world.cities.at(theirs);
            Troop& troop = game.setOut({.cid = theirs, .tat = errand, .army = {{Tanks, 900}}},
                                       {from.cell, game.world.cities.at(goal).cell});
            troop.tftime = game.now();
        });
    }
    Json::Value comeBack() {
        server.pass(8 * 3600);
        Client back(server);
        back.enter("Ada");
        line.reset();
        server.settle();
        const Json::Value told = back.get(cmd::RefreshPlayerInfo);
        const Json::Value heartbeat = back.get(cmd::Ping);
        for (const Json::Value& each : heartbeat["ml"])
            news.emplace_back(each["mt"].asInt(), each["mp2"].asString());
        return told;
    }
};

TEST_F(Absence, WhatHeSpentHimselfIsNoLoss) {
    Json::Value order = object({{"aid", Rifles}, {"anum", 1000}, {"cityid", Json::Int64(home)}});
    server.with([&](Game& game) {
        City& city = game.world.cities.at(home);
        city.pnum = 2000;
        city.blist.push_back({game.world.newId(), series::ArmsFactory * 100 + 10});
        order["buid"].append(Json::Int64(city.blist.back().buid));
        // News of her own victory, and a letter, which her next heartbeat would bring.
        Player& player = *game.player(ada.player);
        game.remember(player, {.uisi = player.id, .uitype = Intel::PlunderReport});
        game.tell(player, Notice::NewMail);
    });
    const double before = city(home).stock.crop;
    line->get(cmd::BuildArmy, order);
    const double left = city(home).stock.crop;
    EXPECT_LT(left, before - 20000);
    EXPECT_NEAR(comeBack()["rcrop"].asDouble(), city(home).stock.crop - left, 1);
}

TEST_F(Absence, ARaidAndALostCityAreTold) {
    int64_t colony = 0;
    server.with([&](Game& game) {
        game.player(bob.player)->design = 1108;
        colony =
            game.found(*game.player(ada.player), Game::Europe, famous + 4 + 5 * 600, 121, City::Town, "Far")
                .cityid;
        game.world.cities.at(home).armies = {};
    });
    attack(Troop::Rob, home);
    attack(Troop::Conquer, colony);
    server.pass(1200);
    line->get(cmd::RequestIntelligence); // the game's last word, before a heartbeat brings the news
    const Json::Value told = comeBack();
    EXPECT_FALSE(look([&](Game& game) { return game.world.cities.contains(colony); }));
    EXPECT_EQ(told["defences"], 2);
    EXPECT_GT(told["rrwcrop"].asInt(), 1000);
    EXPECT_THAT(news, IsSupersetOf({Pair(Notice::NewIntelligence, ""), Pair(Notice::CityLost, "Far")}));
}

// His account is there before he chooses to play on.
TEST(Newcomers, WhoTakeLongOverTheirFirstStepsWereNotAway) {
    LocalServer server;
    Client ada(server);
    ada.enter("Ada");
    ada.get(cmd::SetHelpInfo, object({{"hinfo", Json::arrayValue}}));
    server.pass(3600);
    ada.get(cmd::Login, ada.known);
    EXPECT_FALSE(ada.get(cmd::RefreshPlayerInfo).isMember("rtime"));
}

} // namespace
