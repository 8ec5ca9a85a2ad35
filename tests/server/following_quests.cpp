/*
 * Checks how quests are reached and paid, by playing and claiming as a client against a
 * LocalServer. A Newcomer works through a chain of goals, then one test claims tasks directly, and
 * the last moves the server's time and the player's zone around local midnight. Where playing up
 * to a state would take long, server.with changes the Player in place, and the claim that follows
 * goes through the normal command. A claim counts as paid when its status is 1.
 */
#include "Newcomer.h"

#include "game/data/UserCity.h"
#include "game/data/formulas/quests.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace server;

struct FollowingQuests : TestWithParam<int> {};

TEST_P(FollowingQuests, WinsEveryFightAndReachesEuropeWithinTheHour) {
    constexpr int32_t AFoothold = 21;
    LocalServer server("", 1, true); // among the world's own commanders
    Newcomer ada(server, GetParam());
    // The goals build on one another: ada keeps her state between rounds, and 60 is the limit for
    // each goal rather than for the whole chain.
    for (int32_t goal :
         {int(quest::AWildLand), int(quest::APromotion), int(quest::LeaveTrainingArea), AFoothold}) {
        const int minutes = ada.playUntil(goal, 60);
        ASSERT_GE(minutes, 0) << "quest " << goal << "; open are " << PrintToString(ada.me.tasks);
        std::printf("quest %d after %d minutes\n", goal, minutes);
    }
    EXPECT_EQ(ada.marches, 3);    // one for each land
    EXPECT_GE(ada.me.honer, 100); // a captain, who may found a second city
    EXPECT_THAT(ada.me.tasks, SizeIs(Ge(3)));
}

INSTANTIATE_TEST_SUITE_P(Sides, FollowingQuests, Values(1, 2));

TEST(Quests, PayOnlyForWhatWasDoneAndOnlyOnce) {
    LocalServer server;
    Client client(server);
    client.enter("Ada");
    const auto accepted = [&](int32_t command, int task) {
        return client.ask(command, object({{"tindex", task}}))->GetCommandStatus() == 1;
    };
    EXPECT_FALSE(accepted(cmd::FinishTask, quest::First)); // no dwelling yet
    EXPECT_FALSE(accepted(cmd::NewTask, 286));
    EXPECT_FALSE(accepted(cmd::FinishTask, 286)); // the campaign isn't open
    EXPECT_FALSE(accepted(cmd::FinishTask, 278)); // the second day
    EXPECT_FALSE(accepted(cmd::FinishEventTask, 10000));
    // Puts the dwelling and 250 trained soldiers straight into the state, so that the same claims
    // refused above can now succeed.
    server.with("Ada", [](Game& game, Player& player) {
        game.city(player, player.uccid)->blist.push_back({.bid = 10201});
        player.did(Deed::SoldierTrained, 250);
    });
    for (int task : {int(quest::First), int(quest::DailyOrders), 277}) {
        EXPECT_TRUE(accepted(cmd::FinishTask, task)) << task;
        EXPECT_FALSE(accepted(cmd::FinishTask, task)) << task;
    }
    // With 250 soldiers, two full hundreds are due. The second claim is refused, so the first must
    // have covered both.
    for (bool paid : {true, false})
        EXPECT_EQ(accepted(cmd::FinishEventTask, 10002), paid); // each hundred at once

    server.with("Ada", [](Game&, Player& player) { player.did(Deed::LandConquered, 10); });
    EXPECT_TRUE(accepted(cmd::FinishEventTask, 10001));
    EXPECT_FALSE(accepted(cmd::FinishEventTask, 10001));
    server.with("Ada", [](Game&, Player& player) {
        ASSERT_EQ(player.officers.size(), 1);
        EXPECT_EQ(player.officers.front().star, 2);
    });

    server.pass(86400);
    EXPECT_TRUE(accepted(cmd::FinishTask, quest::DailyOrders));
    EXPECT_FALSE(accepted(cmd::FinishTask, 277));
    EXPECT_TRUE(accepted(cmd::FinishTask, 278));
    // 277 and 278 were paid on successive days. Two days now go by at once, so 279 is out of reach
    // and the row starts again at 277.
    server.pass(2 * 86400); // a day is missed
    EXPECT_FALSE(accepted(cmd::FinishTask, 279));
    EXPECT_TRUE(accepted(cmd::FinishTask, 277));
}

// The player sits in Tokyo and the server in Greenwich.
TEST(Days, BeginAtThePlayersMidnight) {
    constexpr int Hour = 3600, SecondDay = 278, ThirdDay = 279;
    setenv("TZ", "UTC", 1);
    LocalServer server;
    Client client(server);
    client.enter("Ada");
    const auto comesFrom = [&](int zone) {
        client.known["zone"] = zone * Hour;
        client.get(cmd::Login, client.known);
    };
    const auto isGiven = [&](int32_t command, Json::Value body) {
        return client.ask(command, body)->GetCommandStatus() == 1;
    };
    const auto isPaid = [&](int task) { return isGiven(cmd::FinishTask, object({{"tindex", task}})); };
    Json::Value beer = object({{"cdtype", 1}, {"dkcost", 0}});
    server.with("Ada", [&](Game& game, Player& player) {
        beer["cityid"] = Json::Int64(player.uccid);
        game.city(player, player.uccid)->blist.push_back({game.world.newId(), series::Club * 100 + 1});
    });
    // Rounds down to midnight UTC and adds 39 hours, which gives 15:00 UTC on the next day, or
    // 00:00 in zone 9.
    const int64_t midnight = server.now / 86400'000 * 86400'000 + (24 + 15) * Hour * 1000LL;
    server.now = midnight - Hour * 1000;
    comesFrom(9);
    for (bool given : {true, true, false}) {
        EXPECT_EQ(isGiven(cmd::OfficerDrink, beer), given);
        server.pass(600);
    }
    // The second day's task is paid although 277 was never claimed here: the row counts days, not
    // claims.
    EXPECT_TRUE(isPaid(quest::DailyOrders) && isPaid(SecondDay));
    EXPECT_FALSE(isPaid(quest::DailyOrders) || isPaid(ThirdDay));

    server.now = midnight;
    EXPECT_TRUE(isGiven(cmd::OfficerDrink, beer));
    EXPECT_TRUE(isPaid(quest::DailyOrders) && isPaid(ThirdDay));
    for (int zone : {9, -9, 14}) { // another midnight is no second one
        server.pass(9 * Hour / 3);
        comesFrom(zone);
        EXPECT_FALSE(isPaid(quest::DailyOrders)) << zone;
    }

    // By the clock of zone 9 this is 23:00 on the following day, so two drinks are free again. The
    // loop ends at 23:45, and ten hours later it is the next morning.
    server.now = midnight + 47 * Hour * 1000LL;
    for (bool given : {true, true, false}) {
        server.pass(900);
        EXPECT_EQ(isGiven(cmd::OfficerDrink, beer), given);
    }
    EXPECT_TRUE(isPaid(quest::DailyOrders));
    server.pass(10 * Hour);
    comesFrom(10); // at night the clocks went forward
    EXPECT_TRUE(isGiven(cmd::OfficerDrink, beer) && isPaid(quest::DailyOrders));

    server.now = midnight + 95 * Hour * 1000LL;
    EXPECT_TRUE(isPaid(quest::DailyOrders));
    server.pass(3 * Hour);
    // 98 hours after that midnight it is 17:00 UTC, or 09:00 in zone -8. The 15 hours passed in
    // the loop lead exactly to midnight there, when the claim succeeds.
    comesFrom(-8); // where it is yesterday still
    for (bool given : {false, true}) {
        EXPECT_EQ(isPaid(quest::DailyOrders), given);
        server.pass(15 * Hour);
    }
}
