/*
 * Starts servers whose world is peopled with commanders of its own, which the third argument of
 * LocalServer asks for, and checks what they offer a player: neighbours, wares, news, troops in an
 * embassy, and a return after defeat. Tests that let days go by send a Ping afterwards and look at
 * the world only then. The last tests turn to the start itself: faulty plans and unusable world
 * files must stop it with a message that says what is wrong, and a restart must not people the
 * world again.
 */
#include "game/data/CityGround.h"
#include "game/data/cells.h"
#include "server/commands/Groups.h"
#include "server/world/olderWorlds.h"
#include "support/LocalServer.h"
#include "support/Scratch.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace server;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Settlers, ANewPlayerHasNeighboursOnBothMapsAndSomethingOnEveryBoard) {
    LocalServer server("", 1, true);
    Client ada(server);
    ada.enter("Ada");
    server.with("Ada", [](Game& game, Player& player) {
        // The neighbours below are counted around this same first place, so the player has to
        // begin on it.
        EXPECT_EQ(game.city(player, player.uccid)->cell, game.terrain(Game::Newcomers).places()[0]);
        for (int32_t map : {Game::Newcomers, Game::Europe})
            EXPECT_GE(std::ranges::count_if(game.world.cities,
                                            [&](const auto& each) {
                                                const City& city = each.second;
                                                return city.owner != player.id && city.map == map &&
                                                       !city.armies.empty() &&
                                                       Terrain::distance(city.cell,
                                                                         game.terrain(map).places()[0]) < 20;
                                            }),
                      3)
                << "map " << map;
        // Sets, so that several strongholds of one group or several offers of one ware count once.
        std::set<int64_t> holders, wares;
        for (const auto& [cell, stronghold] : game.world.strongholds) holders.insert(stronghold.group);
        for (const auto& [id, offer] : game.world.offers) wares.insert(offer.restype);
        EXPECT_EQ(holders.size(), 3u);
        EXPECT_EQ(wares.size(), 5u);
        EXPECT_EQ(player.mails.back().msender, "Hale");
        EXPECT_EQ(player.mails.back().mtype, Mail::System) << "the mail screen has no page for it";
        std::set<int64_t> seconds;
        // Times are in milliseconds: notices at 5000 and 5900 would both fall into second 5 and
        // leave one entry here.
        for (const auto& notice : game.world.bulletins) seconds.insert(notice.btime / 1000);
        EXPECT_EQ(seconds.size(), 2u) << "the second notice would never pop up";
    });
    EXPECT_THAT(writeJson(ada.get(cmd::RefreshVoteList)), HasSubstr("A truce in winter"));
}

// Who conquers it builds on there.
TEST(Settlers, EachBuildingOfTheirCitiesHasALotAlsoInAnOlderWorld) {
    LocalServer server("", 1, true);
    CityGround ground;
    ground.load("table/military_web.bct");
    const auto check = [&](Game& game) {
        for (const auto& [id, city] : game.world.cities) {
            std::vector<eng::Point> lots;
            // The government building and the wall are left out, so they need not stand on a lot.
            for (const Building& each : city.blist)
                if (each.series() != series::Government && each.series() != series::Wall)
                    lots.push_back({float(each.bpx), float(each.bpy)});
            for (size_t i = 0; i < lots.size(); ++i) {
                EXPECT_TRUE(ground.isLot(lots[i])) << city.cname;
                // Each pair is compared once, by the distance between the two lots.
                for (size_t j = 0; j < i; ++j) EXPECT_FALSE(CityGround::overlap(lots[i] - lots[j]));
            }
        }
    };
    server.with([&](Game& game) {
        check(game);
        for (auto& [id, city] : game.world.cities) {
            // Without places the buildings look like those of an older world, and bringUpToDate
            // has to find a lot for each.
            for (Building& each : city.blist) each.bpx = each.bpy = 0;
            // Added after the places are wiped, so it keeps its own. The second check fails if
            // another building is put on top of it.
            city.blist.push_back({game.world.newId(), 10201, 920, 576}); // that the conqueror has built
        }
        bringUpToDate(game);
        check(game);
    });
}

TEST(Settlers, TheMarketIsStockedAgainWhenTheirOffersHaveRunOut) {
    LocalServer server("", 1, true);
    Client ada(server);
    ada.enter("Ada");
    // This offer has no end date and so counts as run out from the start, but its seller is a
    // person and not one of the settlers.
    server.with([&](Game& game) { game.world.offers[1] = {.tid = 1, .seller = ada.player}; });
    server.pass(4 * 86400);
    ada.get(cmd::Ping);
    ada.get(cmd::Ping);
    server.with([](Game& game) {
        EXPECT_EQ(std::ranges::count_if(game.world.offers,
                                        [&](auto& each) { return each.second.edate > game.now(); }),
                  10);
        // Ten running offers and hers make 11, so the settlers' own old offers must be gone.
        EXPECT_EQ(game.world.offers.size(), 11u) << "of those that have run out only hers stays";
    });
}

TEST(Settlers, WhoWasConqueredIsBackInEuropeAfterDays) {
    LocalServer server("", 1, true);
    Client ada(server);
    ada.enter("Ada");
    int32_t cell = 0;
    // Done twice, because the way back has to work again for one who has already returned once.
    for (int conquest = 0; conquest < 2; ++conquest) {
        server.with("Falk", [&](Game& game, Player& loser) {
            City& city = *game.city(loser, loser.uccid);
            cell = city.cell;
            game.loseCity(loser, city);
            // The winner takes the very cell that the loser has just left, so he has to come back
            // to another one nearby.
            game.found(*game.player(ada.player), Game::Europe, cell, 111, City::Town, "Won");
        });
        server.pass(2 * 86400);
        ada.get(cmd::Ping);
        server.with("Falk", [](Game& game, Player& loser) {
            EXPECT_EQ(game.city(loser, loser.uccid)->map, Game::Newcomers) << "he is protected there";
        });
        // Two days were too few; with these it is four, and he must be back in Europe.
        server.pass(2 * 86400);
        ada.get(cmd::Ping);
        server.with("Falk", [&](Game& game, Player& back) {
            const City& city = *game.city(back, back.uccid);
            EXPECT_EQ(city.map, Game::Europe);
            EXPECT_LT(Terrain::distance(city.cell, cell), 10);
            EXPECT_EQ(city.cname, "New Eisau");
            EXPECT_EQ(city.level(series::Headquarters), 7);
            EXPECT_GT(game.rules.population(city.armies), 1000);
            // Still three after the second return: the officers must not pile up to six.
            EXPECT_EQ(back.officers.size(), 3u);
        });
    }
}

TEST(Settlers, OneFellowStationsTroopsInAMembersEmbassy) {
    LocalServer server("", 1, true);
    Client ada(server);
    ada.enter("Ada");
    server.with("Ada", [](Game& game, Player& player) {
        City& capital = *game.city(player, player.uccid);
        // The guests are looked for on this map, so the capital has to leave the newcomers' map
        // first.
        game.moveCity(capital, Game::Europe, game.terrain(Game::Europe).places()[0]);
        capital.blist.push_back({game.world.newId(), 10901});
        groups::join(game, player, game.world.groups.begin()->second);
    });
    // Time passes after each beat, also after the last, which makes 12 hours in all.
    for (int beat = 0; beat < 3; ++beat, server.pass(4 * 3600)) ada.get(cmd::Ping), ada.get(cmd::Ping);
    server.with("Ada", [](Game& game, Player& player) {
        const auto guests = game.campedAt(Game::Europe, game.city(player, player.uccid)->cell);
        // Still one after three beats, so no other fellow may follow the first. The assertion also
        // guards guests[0] below.
        ASSERT_EQ(guests.size(), 1u);
        EXPECT_EQ(game.player(guests[0]->player)->clubid, player.clubid);
    });
}

// They would end a running server, or spoil its world.
static constexpr struct {
    // plan is the whole text of the file and said a part of the message. Levels count from 1, so
    // with a single level given, a commander of level 2 has none.
    const char *plan, *said;
} mistakes[] = {
    {"{", "can't be read"},
    {R"({"levels": [{"army": {"399": 1}}]})", "no units of class 399"},
    {R"({"levels": [{"army": {"301": -1}}]})", "level 1 has less than nothing"},
    {R"({"levels": [{}], "commanders": [{"name": "Hale", "level": 2}]})", "the level of Hale"},
    {R"({"offers": [{"seller": "Hale", "ware": 3}]})", "what Hale offers"},
};

class Mistakes : public testing::TestWithParam<size_t> {};

TEST_P(Mistakes, AreSaidAtTheStart) {
    const auto& [plan, said] = mistakes[GetParam()];
    const Scratch changed;
    std::filesystem::create_directory(changed.path + "/server");
    std::ofstream(changed.path + "/server/world.json") << plan;
    // From here on the changed folder is searched before the others, so this must come before the
    // server starts and reads its plan.
    eng::files::putFirst(changed.path);
    // The plan is checked even though this server doesn't ask for settlers.
    EXPECT_THAT([] { LocalServer unpeopled; }, ThrowsMessage<std::runtime_error>(HasSubstr(said)));
}

INSTANTIATE_TEST_SUITE_P(Settlers, Mistakes, testing::Range<size_t>(0, std::size(mistakes)));

TEST(WorldFile, ServesOneServerIsPeopledOnceAndMustBeWritable) {
    const Scratch home;
    // left looks like a write that was broken off, kept like a backup. Starting has to clear away
    // the first and leave the second alone.
    const std::string world = home.path + "/world.json", left = world + ".unfinished-abcdef",
                      kept = world + ".backup";
    std::ofstream(left) << "{";
    std::ofstream(kept) << "{}";
    LocalServer first(world, 1, true);
    EXPECT_FALSE(std::filesystem::exists(left));
    EXPECT_TRUE(std::filesystem::exists(kept));
    // The first server is still running here and holds the file; stopping it earlier would let the
    // second one start.
    EXPECT_THAT([&] { LocalServer second(world); }, ThrowsMessage<std::runtime_error>(HasSubstr("in use")));
    EXPECT_THAT([&] { LocalServer lost(home.path + "/nowhere/world.json"); },
                ThrowsMessage<std::runtime_error>(HasSubstr("can't be written")));
    first.stop();
    first.start();
    // Peopling the world once more on the second start would raise this number.
    first.with([](Game& game) { EXPECT_EQ(game.world.players.size(), 30u); });
}
