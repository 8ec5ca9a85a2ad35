/*
 * Tests orders to troops and what follows from them: refusals, battles, conquest, mines, bases,
 * passes and raids by the world's own commanders. Most tests share the Marches fixture, with Ada's
 * city as home and Bob's as theirs. They arrange the world through server.with, send an order, let
 * server.pass bring the troops to their goal and read the result with city or look. A refusal of 0
 * means that the order was accepted.
 */
#include "server/Marches.h"

#include "game/data/GridType.h"
#include "game/data/formulas/land.h"
#include "server/commands/Shapes.h"
#include "server/world/olderWorlds.h"

namespace {

TEST_F(Marches, AreRefusedWithTheirReasonAndCostNothing) {
    const int32_t own = city(home).cell + 1, wild = own + 2, enemy = city(theirs).cell;
    // Changes one field of an otherwise ordinary order, so that the reason given comes from that
    // field.
    auto with = [&](const char* key, const Json::Value& value) {
        Json::Value body = march(Troop::Rob, wild);
        body[key] = value;
        return body;
    };
    const std::pair<Json::Value, int> orders[] = {
        {march(Troop::Withdraw, wild), 1},
        {march(Troop::ConquerTown, famous), 1}, // without a group
        {march(Troop::Rob, wild, {}), 2},
        {with("cid", Json::Int64(theirs)), 3},
        {march(Troop::Rob, wild, {{Fighters, 51}}), 4},
        {march(Troop::Rob, wild, {{Pillbox, 1}}), 4},
        {with("off2", 77), 5},
        {march(Troop::Rob, wild, {{Tanks, 2000}}), 9},
        {with("tst", 2001), 10},
        {with("tg", -1), 11},
        {march(Troop::Transport, enemy), 12},
        {march(Troop::Station, enemy), 12},
        {march(Troop::Dispatch, wild), 12},
        {march(Troop::Conquer, own), 14},
        {march(Troop::Rob, enemy), 16},
        {with("tid", 1), 18},
        {with("tglist", toJson(std::vector{own, wild})), 20},
        {with("tglist", toJson(std::vector{city(home).cell, 0, wild})), 20}, // over the sea
        {march(Troop::DispatchTown, famous), 23},
    };
    for (const auto& [body, reason] : orders) EXPECT_EQ(refusal(body), reason) << writeJson(body);
    // Checked after the whole table: a refused order that still took goods or men would show up in
    // these sums.
    EXPECT_EQ(city(home).stock.sum(), 250000);
    EXPECT_EQ(city(home).armies[Rifles], 6000);
}

TEST_F(Marches, ATroopTurnsRoundWhereItIsAndACampTakesNoStrangeErrand) {
    const int32_t own = city(home).cell + 1;
    // Takes the troop with the highest key, which is meant to be the one sent last.
    auto troop = [&] { return look([](Game& game) { return game.world.troops.rbegin()->second; }); };
    auto again = [&](int errand) {
        return ada.ask(cmd::TroopMove, object({{"tid", Json::Int64(troop().tid)}, {"tat", errand}}));
    };
    ASSERT_EQ(refusal(march(Troop::Rob, own + 5)), 0);
    // Halfway in time is also halfway on the road. The goal own + 5 lies six cells from home, so
    // the troop turns after three, at own + 2, and home is own - 1.
    server.now = (troop().tbtime + troop().tftime) / 2;
    const int64_t gone = server.now - troop().tbtime;
    EXPECT_EQ(again(Troop::Withdraw)->GetCommandStatus(), 1);
    EXPECT_THAT(troop().tglist, ElementsAre(own + 2, own - 1));
    // The way back takes as long as the way out has taken so far, not as long as the whole march.
    EXPECT_EQ(troop().tftime, server.now + gone);
    EXPECT_EQ(again(Troop::Withdraw)->GetCommandBody()["tmec"], 19);

    ASSERT_EQ(refusal(march(Troop::Dispatch, own)), 0);
    server.pass(3600);
    for (int errand : {-1, 0, 99}) EXPECT_EQ(again(errand)->GetCommandStatus(), 2);
    EXPECT_EQ(troop().ts, Troop::Camping);
    // Both troops had a hundred men. The first is home again after the hour, and the second is
    // still in its camp, so 5900 are left of 6000.
    EXPECT_EQ(city(home).armies[Rifles], 5900);
}

TEST_F(Marches, ACityFallsOnlyToATitleThatMayHoldIt) {
    const int32_t target = city(theirs).cell;
    // Empties the city of defenders and wall, so that the outcome depends on the attacker's title
    // alone. Bob's notices are cleared so that those found later come from this attack.
    auto attack = [&] {
        server.with([&](Game& game) {
            City& open = game.world.cities.at(theirs);
            open.armies = {};
            open.tpid = 321;
            razeWall(open);
            game.player(bob.player)->notices.clear();
        });
        ASSERT_EQ(refusal(march(Troop::Conquer, target)), 0);
        server.pass(3600);
    };
    beAtWar();
    attack();
    EXPECT_EQ(city(theirs).owner, bob.player);
    // Without the title the victory is a mere raid: a hundred riflemen carry off 20 each, 2000 in
    // all, and Bob keeps his city.
    EXPECT_NEAR(city(theirs).stock.sum(), 250000 - 2000, 1); // all that they could carry

    server.with([&](Game& game) { game.player(ada.player)->honer = 100; });
    attack();
    server.with("Bob", [&](Game& game, Player& loser) {
        EXPECT_EQ(game.player(ada.player)->design, 1102);
        EXPECT_EQ(game.cityAt(Game::Europe, target)->owner, ada.player);
        EXPECT_EQ(game.cityAt(Game::Europe, target)->armies[Rifles], 100);
        EXPECT_EQ(game.cityAt(Game::Europe, target)->tpid, 311) << "under the victor's flag";
        const Json::Value report = *game.report(loser.past.back().uicid);
        EXPECT_GT(report["fips"].asInt(), 50);
        EXPECT_EQ(report["ffps"], report["fips"]);
        EXPECT_THAT(loser.notices, Contains(Field(&Notice::mt, Notice::GameOver)));
        // Bob has lost his city, yet his current city id must lead to a new one on the newcomers'
        // map.
        EXPECT_EQ(game.city(loser, loser.uccid)->map, Game::Newcomers); // he begins anew
        EXPECT_EQ(game.colour(*game.player(ada.player), &loser), colour::Nobody);
    });
}

TEST_F(Marches, AFamousCityWearsDownAndThenEnjoysATruce) {
    server.with([&](Game& game) {
        for (int64_t id : {ada.player, bob.player}) {
            Player& player = *game.player(id);
            player.clubid = game.world.newId();
            game.world.groups[player.clubid] = {.clubid = player.clubid, .clubname = player.unick + "s"};
        }
    });
    auto state = [&] { return ada.get(cmd::RefreshNpcCityInfo, object({{"fcgid", famous}})); };
    // Gives the home city exactly the army that it then sends, so losses of earlier attacks don't
    // weaken the next one.
    auto attack = [&](const Counts& army) {
        server.with([&](Game& game) { game.world.cities.at(home).armies = army; });
        ASSERT_EQ(refusal(march(Troop::ConquerTown, famous, army)), 0);
        server.pass(2400);
    };
    attack({{Rifles, 1}});
    EXPECT_EQ(state()["fcbc"], 0);
    int attacks = 0;
    // The limit ends the loop if the city never falls. More than one attack must be needed, which
    // shows that damage lasts from one to the next.
    for (; attacks < 30 && state()["fcbc"] == 0; ++attacks) attack({{30601, 250}});
    EXPECT_THAT(attacks, AllOf(Gt(1), Lt(30)));
    EXPECT_EQ(state()["fcbcn"], "Adas");
    EXPECT_EQ(state()["fctol"][0], "Ada");
    EXPECT_EQ(state()["fccdl"][0]["fcdn"], "Adas");

    // march sets out from home, so swapping the two cities makes the next order start from Bob's.
    // The truce holds against his group too.
    std::swap(home, theirs);
    EXPECT_EQ(bob.ask(cmd::TroopMove, march(Troop::ConquerTown, famous))->GetCommandBody()["tmec"], 24);
    EXPECT_FALSE(bob.get(cmd::RefreshNpcCityInfo, object({{"fcgid", famous}})).isMember("fctl"));
}

TEST_F(Marches, AFamousCityGivesItsHoldersWhatItsScreenPromises) {
    server.with([&](Game& game) {
        Player& player = *game.player(ada.player);
        City& own = game.world.cities.at(home);
        own.blist.push_back({game.world.newId(), 10201}); // or nobody would be born
        const auto& tables = game.rules.tables;
        // Gives eight values in the same order as the promised gifts below. The two times are
        // inverted into speeds, so that a gift raises them like the other rates: a ratio of 1.1 to
        // plain is a gift of 10 percent.
        const auto rates = [&] {
            const formulas::CityEconomy made = game.rules.economy(player, own);
            GameBuilding study = *tables.GetGameBuildingByID(20101);
            study.bftime = 100000;
            return std::array{made.crop.hourly,
                              made.steel.hourly,
                              made.oil.hourly,
                              made.metal.hourly,
                              made.gold.hourly,
                              made.growth,
                              1. / game.rules.trainTime(player, own, *tables.GetGameArmyByID(Tanks), 1000),
                              1. / game.rules.researchTime(player, own, study)};
        };
        // Taken while the player has no group, as the measure for all later comparisons.
        const auto plain = rates();
        player.clubid = 7;
        for (const auto& [cell, city] : tables.All<GameNpcCity>()) {
            const GameInfluence& gift = *tables.GetGameInfluenceByID(city.iid);
            const std::array promised{gift.cropi, gift.steeli, gift.oili, gift.metali,
                                      gift.goldi, gift.pratea, gift.itsa, gift.irsa};
            // Replaces the whole table, so that one famous city at a time has an effect and gifts
            // don't add up. Group 8 merely has to differ from the player's 7.
            game.world.strongholds = {{cell, {.group = 8}}};
            EXPECT_EQ(rates(), plain) << "held by others";
            game.world.strongholds[cell].group = player.clubid;
            for (size_t i = 0; i < promised.size(); ++i)
                EXPECT_NEAR(rates()[i] / plain[i] * 100 - 100, promised[i], 0.1) << city.cname << " " << i;
        }
    });
}

TEST_F(Marches, OnlyTheRelocationOrderMovesACityAndOnlyOntoOwnLand) {
    const int32_t site = look([&](Game& game) {
        int32_t cell = famous + 7;
        while (game.gridType(Game::Europe, cell) != ground::Coast) ++cell;
        game.giveItem(*game.player(ada.player), formulas::RelocationOrder, 2);
        return cell;
    });
    auto move = [&](int item, int32_t cell) {
        const Json::Value body =
            object({{"uiindex", 128}, {"iindex", item}, {"ipara", cell}, {"cityid", Json::Int64(home)}});
        return ada.ask(cmd::UseItem, body)->GetCommandStatus() == 1;
    };
    // The order itself is right, but the land isn't hers yet. After the claim the same call
    // succeeds, while another item with the same target is still refused.
    EXPECT_FALSE(move(formulas::RelocationOrder, site));
    server.with([&](Game& game) { game.claim(Game::Europe, site, game.world.cities.at(home)); });
    EXPECT_FALSE(move(300401, site));
    EXPECT_TRUE(move(formulas::RelocationOrder, site));
    EXPECT_EQ(city(home).cell, site);
    EXPECT_EQ(city(home).tpid, 311) << "by the sea";
}

TEST_F(Marches, AMineIsEmptiedBeforeItsLandOrCityIsGivenUpOrMoved) {
    server.with([&](Game& game) {
        Player& player = *game.player(ada.player);
        const int32_t cell = game.world.cities.at(home).cell + 600 * 7;
        City& watch = game.found(player, Game::Europe, cell, 111, City::Town, "Watch");
        // Claims a mine near the watch town, last emptied five hours ago, and measures how much
        // the home city's stock grows when that mine is left. The yield has to arrive there,
        // because the town or its land may be gone afterwards.
        const auto gain = [&](const std::function<void(int32_t mine)>& leave) {
            int32_t mine = watch.cell;
            while (!ground::yieldsResource(game.gridType(Game::Europe, mine))) ++mine;
            game.claim(Game::Europe, mine, watch).mined = game.now() - 5 * 3600'000;
            const double before = game.city(player, home)->stock.sum();
            leave(mine);
            return game.city(player, home)->stock.sum() - before;
        };
        // Carries out the order inside the running server.with, with a Caller that stands for the
        // player on the game channel.
        const auto giveUp = [&](int32_t land) {
            Caller caller;
            caller.players[Channel::Game] = player.id;
            const Json::Value order = object({{"mapID", 1}, {"gid", land}});
            EXPECT_TRUE(perform(game, caller, cmd::DestroyGrid, order).good);
        };
        EXPECT_GT(gain(giveUp), 100);
        EXPECT_GT(gain([&](int32_t) { game.moveCity(watch, Game::Europe, cell + 600); }), 100);
        // Giving up the cell on which the town stands gives up the town itself. This must come
        // last, since watch is not to be used after it.
        EXPECT_GT(gain([&](int32_t) { giveUp(watch.cell); }), 100);
    });
}

TEST(Mines, TellWhatTheyWillBringAtAnyPace) {
    LocalServer server("", 10);
    Client ada(server);
    ada.enter("Ada");
    server.with("Ada", [](Game& game, Player& player) {
        City& home = game.world.cities.at(Marches::settle(game, player, 200 * 600 + 200));
        int32_t mine = home.cell + 1;
        while (!ground::yieldsResource(game.gridType(Game::Europe, mine))) ++mine;
        Land& land = game.claim(Game::Europe, mine, home);
        land.mined = game.now() - 3600'000;
        const Json::Value timer = cityTimers(game, home)[0];
        // Counts from the start told by the timer and not from land.mined. The formula below isn't
        // given the server's pace of 10, so the timer has to account for it if the promise is to
        // match what collect pays.
        const int64_t seconds = (game.now() - timer["tftime"].asInt64()) / 1000;
        const double before = home.stock.sum();
        game.collect(land);
        EXPECT_EQ(formulas::mined(*game.mineAt(land), game.terrain(land.map)[mine].level, seconds),
                  home.stock.sum() - before);
    });
}

TEST_F(Marches, ABaseLetsTroopsOutAgainAndGrows) {
    const int32_t cell = city(home).cell + 3 * 600;
    int64_t base = 0;
    server.with([&](Game& game) {
        City& built = game.found(*game.player(ada.player), Game::Europe, cell, 411, City::Base, "Watch");
        base = built.cityid;
        // Leaves the base as an old world would hold it, so that bringUpToDate has something to
        // mend before the troops arrive.
        built.blist.pop_back(); // as older servers had it
        built.stock = {5000, 5000, 5000, 5000, 5000};
        bringUpToDate(game);
    });
    ASSERT_EQ(refusal(march(Troop::Dispatch, cell)), 0);
    server.pass(3600);
    ASSERT_EQ(city(base).armies[Rifles], 100);

    const auto build = [&](int id, int x, int y) {
        const Json::Value body =
            object({{"cityid", Json::Int64(base)}, {"bid", id}, {"btpx", x}, {"btpy", y}});
        return ada.ask(cmd::BuildBuilding, body)->GetCommandStatus() == 1;
    };
    // An id is the series times 100 plus the level, so 10302 is level 2 of series 103. It goes on
    // the spot of the building already there, and the headquarters must show level 2 at the end.
    EXPECT_TRUE(build(10302, city(base).blist[1].bpx, city(base).blist[1].bpy));
    EXPECT_FALSE(build(10201, 840, 456)) << "nothing new";
    ada.get(cmd::CommitAutoTransport,
            object({{"fcid", Json::Int64(home)}, {"cityid", Json::Int64(base)}, {"gold", 1}}));
    EXPECT_EQ(look([&](Game& game) { return game.player(ada.player)->deeds[int64_t(Deed::TransportDone)]; }),
              1);
    // From here on home is the base, and base is the old home city. The hundred men sent out
    // return, which makes 6000 again.
    std::swap(home, base);
    EXPECT_EQ(refusal(march(Troop::Dispatch, city(base).cell)), 0);
    server.pass(3600);
    EXPECT_EQ(city(base).armies[Rifles], 6000);
    EXPECT_EQ(city(home).level(series::Headquarters), 2);
}

TEST_F(Marches, APassLetsOnlyItsHoldersAndTheirFriendsThrough) {
    const int32_t pass = look([](Game& game) {
        int32_t cell = 0;
        const auto isOpen = [&](int32_t each) { return !game.terrain(Game::Europe)[each].blocked; };
        // Both neighbours must be open, because the city is put on the left of the pass and the
        // goal of the raid lies on its right.
        while (!ground::isPass(game.gridType(Game::Europe, cell)) || !isOpen(cell - 1) || !isOpen(cell + 1))
            ++cell;
        return cell;
    });
    // Gives the pass's cell and its state for the viewer: 0 if it is closed to him, 1 if it is his
    // own, 2 if nobody holds it.
    const auto holders = [&](Client& viewer) {
        const Json::Value map = viewer.get(
            cmd::RefreshMap, object({{"mapID", 1}, {"mgridpos", 0}, {"mgridw", 20}, {"mgridh", 20}}));
        return std::pair(map["mpl"][0]["mpp"][0].asInt(), map["mpl"][0]["mpc"][0].asInt());
    };
    server.with([&](Game& game) {
        game.moveCity(game.world.cities.at(home), Game::Europe, pass - 1);
        game.claim(Game::Europe, pass, game.world.cities.at(theirs));
    });
    Json::Value through = march(Troop::Rob, pass + 1);
    EXPECT_EQ(refusal(through), 20);
    // A pass held by others blocks the way beyond it, but it can itself be the goal, so the reason
    // must not be 20.
    EXPECT_NE(refusal(march(Troop::Conquer, pass)), 20);
    EXPECT_EQ(holders(ada), std::pair(pass, 0));
    EXPECT_EQ(holders(bob), std::pair(pass, 1));
    server.with([&](Game& game) { game.land(Game::Europe, pass)->owner = 0; });
    EXPECT_EQ(refusal(through), 0);
    EXPECT_EQ(holders(ada), std::pair(pass, 2));
}

TEST_F(Marches, WhoLosesHisLastCityBeginsAnewAndMayComeBack) {
    // Fills the city places on none, one or two maps. In the first round the loser starts among
    // the newcomers and needs the transfer order to come back; in the others he must land in
    // Europe straight away, even when its regular places are taken.
    for (const int fullMaps : {0, 1, 2}) {
        server.with([&](Game& game) {
            Player& loser = *game.player(ada.player);
            loser.items.clear();
            for (int map = Game::Newcomers; map < fullMaps; ++map)
                for (int32_t cell : game.terrain(map).places())
                    game.claim(map, cell, game.world.cities.at(theirs));
            game.loseCity(loser, game.world.cities.at(loser.uccid));
        });
        if (!fullMaps) ada.get(cmd::UseItem, object({{"iindex", formulas::TransferOrder}}));
        const City next = look([&](Game& game) { return *game.cities(*game.player(ada.player)).front(); });
        EXPECT_EQ(next.map, Game::Europe);
        EXPECT_TRUE(Terrain::holds(next.cell));
    }
}

TEST(Rival, WaitsForTheEndOfProtectionAndThenRaidsWithLessThanHeMeets) {
    LocalServer server("", 1, true);
    Client ada(server);
    ada.enter("Ada");
    std::vector<int> raids; // their strength
    // Advances in quarter hours. At each step Ada pings, gets her 400 riflemen back, and new
    // attacking troops are noted once by their id, so one that is on its way for several steps
    // isn't counted again.
    const auto stay = [&](int hours) {
        std::set<int64_t> seen;
        for (int step = 0; step < hours * 4; ++step) {
            server.pass(900);
            ada.get(cmd::Ping);
            server.with("Ada", [&](Game& game, Player& player) {
                game.city(player, player.uccid)->armies = {{Rifles, 400}};
                for (const auto& [id, troop] : game.world.troops)
                    if (troop.attacks() && seen.insert(id).second)
                        raids.push_back(game.rules.population(troop.army));
            });
        }
    };
    // Nothing may come in the first 75 hours, and exactly two raids in the 16 after them.
    server.pass(70 * 3600);
    stay(5);
    EXPECT_THAT(raids, IsEmpty());
    stay(16);
    EXPECT_THAT(raids, AllOf(SizeIs(2), Each(AllOf(Gt(0), Lt(200)))));

    const auto armies = [&] {
        std::vector<int> people;
        server.with([&](Game& game) {
            for (const auto& [id, city] : game.world.cities)
                if (game.player(city.owner)->standIn && !city.deserted)
                    people.push_back(game.rules.population(city.armies));
        });
        return people;
    };
    const std::vector<int> before = armies();
    // Leaves one rifleman in each city of the world's own commanders. A day later they must be as
    // strong as before and have sent at least one more raid.
    server.with([&](Game& game) { // who has nobody left keeps no other from coming
        for (auto& [id, city] : game.world.cities)
            if (game.player(city.owner)->standIn) city.armies = {{Rifles, 1}};
    });
    stay(24);
    EXPECT_THAT(armies(), Pointwise(Ge(), before)) << "in a day they have recruited again";
    EXPECT_THAT(raids, SizeIs(Ge(3)));
}

TEST(Rival, RobsWhoHasFewMenAtHomeButNoArmyThatStandsOnGuard) {
    const struct {
        int riflemen, wall;
        bool robbed;
    } cities[] = {{0, 1, true},   {0, 5, true},    {0, 10, true},   {100, 1, true},
                  {100, 5, true}, {400, 3, false}, {1000, 5, false}};
    // Every row gets a fresh server, so no raid or loss carries over to the next.
    for (const auto& [riflemen, wall, robbed] : cities) {
        SCOPED_TRACE(std::to_string(riflemen) + " riflemen, wall " + std::to_string(wall));
        LocalServer server("", 1, true);
        Client ada(server);
        ada.enter("Ada");
        server.with("Ada", [&](Game& game, Player& player) {
            City& city = *game.city(player, player.uccid);
            game.moveCity(city, Game::Europe, game.landingPlace());
            // The wall's level is the last part of its id: 11300 + 5 is a wall of level 5. The new
            // city must already have a wall, since the search result is used unchecked.
            std::ranges::find(city.blist, int(series::Wall), &Building::series)->bid = 11300 + wall;
            city.armies = {{Rifles, riflemen}};
            player.ptlist.clear(); // with his protection
        });
        for (int hour = 0; hour < 12; ++hour) {
            server.pass(3600);
            ada.get(cmd::Ping);
        }
        server.with("Ada", [&](Game&, Player& player) {
            std::vector<bool> raids; // whether they succeeded
            for (const Intel& event : player.past)
                if (event.uitype == Intel::PlunderReport) raids.push_back(event.uiwinner == event.uisi);
            // Exactly one raid is expected within the twelve hours in every row. Even the 1000
            // riflemen are attacked once; the difference is that the raider doesn't win.
            EXPECT_THAT(raids, ElementsAre(robbed));
        });
    }
}

} // namespace
