#include "server/commands/Commands.h"
#include "support/LocalServer.h"

#include "game/data/UserCity.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

using Scene = void (*)(Game&, Player&);

constexpr int32_t HarvestDrive = 5;

// Two towns whose stores no night fills. The dear officers serve in the second one.
void settle(Game& game, Player& ada) {
    City& capital = game.world.cities.at(ada.uccid);
    City& second = game.found(ada, capital.map, capital.cell + 3, capital.tpid, City::Town, "Second");
    for (City* city : {&capital, &second}) {
        for (const int32_t bid : {10210, 10210, 10310, 11410, 11410, 11410, 11503})
            city->blist.push_back({game.world.newId(), bid});
        city->stock = {5000, 5000, 5000, 5000, 9000};
        city->psupport = 100 - city->tax;
        city->pnum = game.rules.economy(ada, *city).wanted - game.rules.employed(*city);
    }
    for (const int64_t id : {1, 2, 3})
        ada.officers.push_back({.offiid = id, .lv = 8, .cityid = second.cityid});
}

void leaveAsItIs(Game&, Player&) {}

void trainEverybodyAndDriveForHours(Game& game, Player& ada) {
    game.city(ada, ada.uccid)->pnum = 0;
    game.enact(ada, HarvestDrive, 8 * 3600'000);
}
void driveForDays(Game& game, Player& ada) { game.enact(ada, HarvestDrive, 3 * 86400'000); }
void endTheDrive(Game& game, Player& ada) {
    const Json::Value order = object({{"pindex", HarvestDrive}});
    std::get<PlayerCommand>(allCommands().at(cmd::CancelPolicy))(game, ada, order);
    EXPECT_TRUE(Rules::policies(ada).empty());
}

void loseTheSecondTown(Game& game, Player& ada) {
    Player& bob = game.newPlayer("Bob", 1);
    bob.design = 1108; // he may hold many
    const City& second = *game.cities(ada).back();
    Troop victor{.player = bob.id, .cid = bob.uccid, .mid = second.map, .cell = second.cell};
    victor.tat = Troop::Conquer;
    EXPECT_EQ(game.conquered(victor).outcome, Game::Spoils::Taken);
}

// Ada's capital after 20 hours, in the middle of which something happens.
City after(Scene evening, Scene midnight, bool looks) {
    LocalServer server;
    Client(server).enter("Ada");
    server.with("Ada", settle);
    server.with("Ada", evening);
    City capital;
    const auto look = [&](Game& game, Player& ada) { capital = *game.city(ada, ada.uccid); };
    for (int minute = 1; minute <= 1200; ++minute) {
        server.pass(60);
        if (minute == 600) server.with("Ada", midnight);
        if (looks) server.with("Ada", look);
    }
    server.with("Ada", look);
    return capital;
}

} // namespace

TEST(Night, BringsTheSameToWhoSleepsAndToWhoLooksEachMinute) {
    const std::tuple<const char*, Scene, Scene> nights[] = {
        {"nobody is free, and a policy ends", trainEverybodyAndDriveForHours, leaveAsItIs},
        {"he ends the policy himself", driveForDays, endTheDrive},
        {"a city falls", leaveAsItIs, loseTheSecondTown},
    };
    for (const auto& [name, evening, midnight] : nights) {
        const City asleep = after(evening, midnight, false), awake = after(evening, midnight, true);
        EXPECT_NEAR(asleep.pnum, awake.pnum, 0.02 * awake.pnum) << name;
        EXPECT_NEAR(asleep.stock.crop, awake.stock.crop, 0.02 * awake.stock.crop) << name;
        EXPECT_NEAR(asleep.stock.gold, awake.stock.gold, 0.02 * awake.stock.gold) << name;
    }
}
