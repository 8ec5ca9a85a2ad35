/*
 * Lets 20 hours go by in a player's capital twice, once without a look until the end and once with
 * a look after each minute, and expects people, crop and gold to agree within 2 percent. Each
 * night is a pair of scenes: the first runs right after settle has laid out both towns, the second
 * after ten hours. Every run starts on a server of its own, so nothing carries over from one to
 * the other, and after hands back a copy of the capital to compare.
 */
#include "server/commands/Commands.h"
#include "server/commands/Groups.h"
#include "support/LocalServer.h"

#include "game/data/UserCity.h"
#include "game/net/then.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

using Scene = void (*)(Game&, Player&);

enum : int32_t { HarvestDrive = 5, Boots = 200153 };
enum : int64_t { Mayor = 1, Dear };

// Two towns whose stores no night fills.
void settle(Game& game, Player& ada) {
    City& capital = game.world.cities.at(ada.uccid);
    City& second = game.found(ada, capital.map, capital.cell + 3, capital.tpid, City::Town, "Second");
    for (City* city : {&capital, &second}) {
        for (const int32_t bid : {10210, 10210, 10310, 11410, 11410, 11410, 11503})
            city->blist.push_back({game.world.newId(), bid});
        city->stock = {5000, 5000, 5000, 5000, 9000};
        city->psupport = 100 - city->tax;
        // Worked out last, because it reads the city as filled above: those still free are the
        // wanted less the employed, so 900 wanted and 600 employed would leave 300.
        city->pnum = game.rules.economy(ada, *city).wanted - game.rules.employed(*city);
    }
    ada.officers = {{.offiid = Mayor, .cityid = capital.cityid},
                    {.offiid = Dear, .lv = 12, .cityid = capital.cityid},
                    {.offiid = 3, .lv = 12, .cityid = second.cityid}};
    capital.mayorid = Mayor;
    // equipMayor needs the boots and lendOfficer the group, as order expects each command to be
    // good.
    ada.items[Boots] = 1;
    groups::found(game, ada, "Owls");
}

void nothing(Game&, Player&) {}

// -- In the evening

void driveForHours(Game& game, Player& ada) {
    game.city(ada, ada.uccid)->pnum = 0; // all are soldiers now
    // Eight hours run out at minute 480, well inside the night and without an order from the
    // player.
    game.enact(ada, HarvestDrive, 8 * 3600'000);
}
// Three days outlast the 20 hours, so the drive is still on when endDrive cancels it at minute
// 600.
void driveForDays(Game& game, Player& ada) { game.enact(ada, HarvestDrive, 3 * 86400'000); }

// -- At night

void order(Game& game, Player& ada, int32_t command, const Json::Value& body) {
    EXPECT_TRUE(std::get<PlayerCommand>(allCommands().at(command))(game, ada, body).good) << command;
}
void endDrive(Game& game, Player& ada) {
    order(game, ada, cmd::CancelPolicy, object({{"pindex", HarvestDrive}}));
}
void lendOfficer(Game& game, Player& ada) {
    order(game, ada, cmd::ClubOfficerOP, object({{"coop", membership::Lend}, {"offiid", Dear}}));
}
void equipMayor(Game& game, Player& ada) {
    order(game, ada, cmd::UseItem,
          object({{"uiindex", then::ItemEquipped}, {"iindex", Boots}, {"ipara", Mayor}}));
}
void loseSecondTown(Game& game, Player& ada) {
    Player& bob = game.newPlayer("Bob", 1);
    bob.design = 1108; // he may hold many
    const City& second = *game.cities(ada).back();
    // No battle is fought: a troop on the town's own cell is handed straight to conquered.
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
    // 1200 steps of 60 seconds make the 20 hours. The look comes after the scene of minute 600, so
    // that minute is seen with its change already made.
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
        {"nobody is free, and a policy ends", driveForHours, nothing},
        {"a policy is ended", driveForDays, endDrive},
        {"an officer goes to the group", nothing, lendOfficer},
        {"the mayor gets boots", nothing, equipMayor},
        {"a town falls", nothing, loseSecondTown},
    };
    for (const auto& [name, evening, midnight] : nights) {
        const City asleep = after(evening, midnight, false), awake = after(evening, midnight, true);
        EXPECT_NEAR(asleep.pnum, awake.pnum, 0.02 * awake.pnum) << name;
        EXPECT_NEAR(asleep.stock.crop, awake.stock.crop, 0.02 * awake.stock.crop) << name;
        EXPECT_NEAR(asleep.stock.gold, awake.stock.gold, 0.02 * awake.stock.gold) << name;
    }
}
