/*
 * Gives orders to a small server and checks the status they return or what they leave behind:
 * buildings and their workers, the market price, and what is bought in the mall. States that would
 * take long to reach by orders are written straight into the city or player inside server.with;
 * the orders then go through a Client. The market test needs no client and deals on the world
 * itself. Status 1 counts as done, 2 as refused.
 */
#include "support/LocalServer.h"

#include "game/data/formulas/market.h"
#include "game/net/Section.h"
#include "server/world/market.h"

#include <gtest/gtest.h>

TEST(Factory, GrowsWhileItTrainsButIsNotPulledDown) {
    LocalServer server;
    Client client(server);
    client.enter("Ada");
    server.with("Ada", [](server::Game& game, server::Player& player) {
        server::City& city = *game.city(player, player.uccid);
        city.blist = {{1, 10103}, {2, 10303}, {3, 10501, 840, 456}};
        city.tlist = {{.timerid = 4, .tftime = game.now() + 3600'000, .ttype = TimerTrain}};
        city.tlist.front().tpara1 = 30101;
        // This 3 is the id of the building at 840, 456 above, which ties the training to it. The
        // requests below name that building by its place instead.
        city.tlist.front().tpara3 = 3;
    });
    const Json::Value city = client.get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    const auto may = [&](int command, int building) {
        const Json::Value body = object({{"cityid", city}, {"bid", building}, {"bpx", 840}, {"bpy", 456}});
        return client.ask(command, body)->GetCommandStatus() == 1;
    };
    // No time passes between these three orders, so the hour of training is still running for
    // each. The last one repeats the second word for word and fails because that one was accepted.
    EXPECT_FALSE(may(cmd::DegradeBuilding, 10501));
    EXPECT_TRUE(may(cmd::BuildBuilding, 10502));
    EXPECT_FALSE(may(cmd::BuildBuilding, 10502)) << "it is being built";
}

TEST(Building, GivesBackAsManyWorkersAsItTook) {
    LocalServer server;
    Client client(server);
    client.enter("Ada");
    int64_t city = 0, work = 0;
    // Reads the free people, after setting them if a number is given. Each call also refreshes
    // city and work, so it has to run before an order that uses either of them.
    const auto people = [&](std::optional<double> set = {}) {
        double free = 0;
        server.with("Ada", [&](server::Game& game, server::Player& player) {
            server::City& own = *game.city(player, player.uccid);
            if (set) own.pnum = *set;
            city = own.cityid;
            work = own.tlist.empty() ? 0 : own.tlist.front().timerid;
            free = own.pnum;
        });
        return free;
    };
    for (const double before : {100, 1}) { // fewer than it employs
        people(before);
        client.get(cmd::BuildBuilding, object({{"cityid", Json::Int64(city)}, {"bid", 10102}}));
        // This call also picks up the timer of the new building in work, which the cancelling
        // below needs.
        EXPECT_LT(people(), before);
        client.get(cmd::CancelTimer, object({{"timerid", Json::Int64(work)}}));
        // An exact comparison holds because no time passes. Starting from 1, the building can take
        // no more than that one, and giving back its full staff would leave more than there were
        // before.
        EXPECT_EQ(people(), before);
    }

    people(0); // so a farm does without
    const Json::Value farm =
        object({{"cityid", Json::Int64(city)}, {"bid", 11501}, {"btpx", 840}, {"btpy", 456}, {"ba", true}});
    client.get(cmd::BuildBuilding, farm);
    double foreseen = 0;
    server.with("Ada", [&](server::Game& game, server::Player& player) {
        server::City& own = *game.city(player, player.uccid);
        own.blist.push_back({game.world.newId(), 10210});           // a dwelling, where people are born
        // Asked once the dwelling stands, as it counts in the forecast. The 1 is the one hour that
        // pass(3600) then lets go by.
        foreseen = game.rules.economy(player, own).freeAfter(1, 0); // as the game counts on
    });
    server.pass(3600);
    EXPECT_GT(foreseen, 10);
    EXPECT_NEAR(people(), foreseen, 1);
    client.get(cmd::DegradeBuilding, farm);
    // The farm was begun with nobody free and took nobody, so pulling it down must not add people.
    EXPECT_NEAR(people(), foreseen, 1);
}

TEST(Base, KeepsTheBuildingsThatNobodyCouldBuildThereAgain) {
    LocalServer server;
    Client client(server);
    client.enter("Ada");
    Json::Value order;
    server.with("Ada", [&](server::Game& game, server::Player& player) {
        server::City& city = *game.city(player, player.uccid);
        city.ctype = server::City::Base;
        const server::Building own = city.blist.emplace_back(game.headquartersOfBase());
        order = object(
            {{"cityid", Json::Int64(city.cityid)}, {"bid", own.bid}, {"bpx", own.bpx}, {"bpy", own.bpy}});
    });
    EXPECT_EQ(client.ask(cmd::DegradeBuilding, order)->GetCommandStatus(), 2);
}

// The world's own commanders buy at it.
TEST(Market, ItsPriceStaysNearTheFirstOneHoweverTwoAccountsDeal) {
    LocalServer server;
    server.with([](server::Game& game) {
        server::Player &ada = game.newPlayer("Ada", 1), &bob = game.newPlayer("Bob", 1);
        for (const auto& [step, last] :
             {std::pair(formulas::PriceSteps, 12.0), {-formulas::PriceSteps, 8.0}}) {
            // Each asking price starts from the middle price that the deal before has left, so 40
            // deals push it one way as far as it goes. The second round begins at the 12 of the
            // first and has to come down to exactly 8.
            for (int i = 0; i < 40; ++i) {
                const double price = formulas::askingPrice(server::market::middlePrice(game.world, 1), step);
                server::market::offer(game, ada, 1, formulas::Lot, price);
                // Refilled for each deal, so that he can't run out of money on the way.
                bob.umoney = 1000;
                // The offer just made has the highest id and is therefore the last in the map.
                ASSERT_TRUE(server::market::buy(game, bob, game.world.offers.rbegin()->first));
            }
            EXPECT_EQ(server::market::middlePrice(game.world, 1), last);
        }
    });
}

// What the mall sells for money. Offer 1 is the month card, 2 a pack of 60 diamonds.
TEST(Orders, AreBookedOnceAndTheFirstPackCountsTwice) {
    LocalServer server;
    Client client(server);
    client.enter("Buyer");
    const Json::Value city = client.get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    const auto order = [&](int offer, const char* name) {
        const auto answer = client.ask(cmd::BuyMoney, object({{"eid", offer}, {"asp", ""}, {"ctid", name}}));
        EXPECT_EQ(answer->GetCommandBody()["ctid"], name); // booked or not, the game may forget it
    };
    const auto bought = [&] {
        const Json::Value asked = object({{"rdtype", section::CityState}, {"rcid", city}, {"ropid", 0}});
        return client.get(cmd::RefreshData, asked)["umoney"].asInt();
    };

    order(2, "a");
    order(2, "a");
    // The second "a" is the same purchase and adds nothing: 60 diamonds doubled make 120, and "b"
    // then adds a plain 60 for 180.
    EXPECT_EQ(bought(), 120);
    order(2, "b");
    EXPECT_EQ(bought(), 180);
    order(8, "c"); // for diamonds, not for money
    EXPECT_EQ(bought(), 180);
    for (const Json::Value& pack : client.get(cmd::RefreshFirstCharge)["psl"])
        EXPECT_EQ(pack["pr"].asBool(), pack["pf"] == 60) << pack["pf"].asInt();

    order(1, "d");
    order(1, "e");
    const Json::Value timers = client.data(city, section::PlayerTimers)["ptlist"];
    ASSERT_EQ(timers.size(), 2); // the protection, and one card
    EXPECT_EQ(timers[1]["ttype"], 14);
    // Two purchases with different names are both booked, but the second prolongs the timer of the
    // first instead of adding another: 60 days for two cards.
    EXPECT_EQ(timers[1]["tftime"].asInt64(), server.now + 60 * 86400'000LL);
}
