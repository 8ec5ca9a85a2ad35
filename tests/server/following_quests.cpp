#include "Newcomer.h"

#include "game/data/formulas/quests.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace server;

struct FollowingQuests : TestWithParam<int> {};

TEST_P(FollowingQuests, WinsEveryFightAndReachesEuropeWithinTheHour) {
    constexpr int32_t AFoothold = 21;
    LocalServer server("", 1, true); // among the world's own commanders
    Newcomer ada(server, GetParam());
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
    server.with("Ada", [](Game& game, Player& player) {
        game.city(player, player.uccid)->blist.push_back({.bid = 10201});
        player.did(Deed::SoldierTrained, 250);
    });
    for (int task : {int(quest::First), int(quest::DailyOrders), 277}) {
        EXPECT_TRUE(accepted(cmd::FinishTask, task)) << task;
        EXPECT_FALSE(accepted(cmd::FinishTask, task)) << task;
    }
    for (bool paid : {true, false})
        EXPECT_EQ(accepted(cmd::FinishEventTask, 10002), paid); // each hundred at once

    server.with("Ada", [](Game&, Player& player) { player.did(Deed::LandConquered, 10); });
    EXPECT_TRUE(accepted(cmd::FinishEventTask, 10001));
    EXPECT_FALSE(accepted(cmd::FinishEventTask, 10001));
    server.with("Ada", [](Game&, Player& player) { EXPECT_EQ(player.officers.at(0).star, 2); });

    server.pass(86400);
    EXPECT_TRUE(accepted(cmd::FinishTask, quest::DailyOrders));
    EXPECT_FALSE(accepted(cmd::FinishTask, 277));
    EXPECT_TRUE(accepted(cmd::FinishTask, 278));
    server.pass(2 * 86400); // a day is missed
    EXPECT_FALSE(accepted(cmd::FinishTask, 279));
    EXPECT_TRUE(accepted(cmd::FinishTask, 277));
}
