/*
 * Compares the economy as the game shows it with what the server works out, both using the same
 * rules on records of their own. The first test changes the world at the server step by step, has
 * the game fetch the data anew and compares households after each step, then prices, times and
 * yields once with everything in force. A comparison fails when a value does not reach the game or
 * is read differently there. The other two tests let time pass at a server without a screen and
 * look at support, salaries and the wounded.
 */
#include "game/data/RuleInputs.h"
#include "game/data/formulas/effects.h"
#include "game/net/CMainLoop.h"
#include "game/ui/kit/order.h"
#include "support/Governor.h"

#include <gtest/gtest.h>

using namespace server;

namespace {

// What both sides ask the same rules with, from records of their own.
void compareHouseholds(const Rules& theirRules, const Player& player, const City& city) {
    using House = formulas::Household;
    rules().calculatefreepopulation(); // counts on to this moment, as the server does
    House shown = inputs::householdOf(*currentCity()), theirs = theirRules.household(player, city);
    // The two sides collect these lists in different orders, so both are sorted before they are
    // compared.
    for (const auto list : {&House::buildings, &House::begun, &House::techs, &House::policies,
                            &House::famousCities, &House::capital}) {
        std::ranges::sort(shown.*list);
        std::ranges::sort(theirs.*list);
        EXPECT_EQ(shown.*list, theirs.*list);
    }
    for (const auto number : {&House::mayorSkill, &House::military, &House::wisdom, &House::rear,
                              &House::levels, &House::cells, &House::tax, &House::support})
        EXPECT_EQ(shown.*number, theirs.*number);
    // The lists themselves may differ, so what counts is the best technology that each side finds
    // in a series.
    for (int series = help::MarchOil; series <= help::Growth; ++series) // the game only hears of the best
        EXPECT_EQ(formulas::bestGroupTech(tables(), shown.groupTechs, series),
                  formulas::bestGroupTech(tables(), theirs.groupTechs, series));
    EXPECT_NEAR(shown.free, theirs.free, 2);
}

void comparePricesAndTimes(const Rules& theirs, const Player& player, const City& city) {
    constexpr double Rounding = 1e-6; // of single precision
    // The server counts whole milliseconds and the game single-precision seconds. The margin is
    // one millisecond plus a millionth of the time: for 10,000 seconds, 0.011.
    const auto expectSeconds = [](float shown, int64_t milliseconds) {
        EXPECT_NEAR(shown, double(milliseconds) / 1000, 0.001 + shown * Rounding);
    };
    for (const auto& [id, record] : tables().All<GameBuilding>()) {
        SCOPED_TRACE(id);
        // Buildings and technologies share one table, with technologies from 20000 up. Those are
        // checked for their time, not for a price, while the requirements are compared for both.
        if (id >= 20000) {
            expectSeconds(rules().countreserchtime(id), theirs.researchTime(player, city, record));
        } else {
            expectSeconds(rules().countbuildtime(id), theirs.buildTime(player, city, record));
            const Goods price = theirs.price(player, city, record);
            for (const auto& [kind, taken] : {std::pair{ResCrop, price.crop},
                                              {ResSteel, price.steel},
                                              {ResOil, price.oil},
                                              {ResMetal, price.metal}})
                EXPECT_EQ(rules().getBuildResourceCost(&record, kind), taken);
        }
        EXPECT_EQ(rules().traindependencecheck(record.bdep), theirs.meets(player, city, record.bdep));
    }
    for (const auto& [id, unit] : tables().All<GameArmy>()) {
        SCOPED_TRACE(id);
        expectSeconds(rules().counttraintime(id), theirs.trainTime(player, city, unit, 1));
    }
    EXPECT_EQ(rules().countcityremaindefencespace(), theirs.wallSpaceLeft(player, city));
}

void compareYields(const Rules& theirRules, const Player& player, const City& city) {
    const formulas::CityEconomy theirs = theirRules.economy(player, city);
    const formulas::CityEconomy shown = rules().economyOf(*currentCity());
    using E = formulas::CityEconomy;
    for (const auto store : {&E::crop, &E::steel, &E::oil, &E::metal, &E::gold}) {
        EXPECT_NEAR((shown.*store).hourly, (theirs.*store).hourly, 1); // of gold, for a part of a taxpayer
        EXPECT_EQ((shown.*store).room, (theirs.*store).room);
    }
    EXPECT_DOUBLE_EQ(shown.growth, theirs.growth);
    EXPECT_DOUBLE_EQ(shown.wanted, theirs.wanted);
}

// Ends the running policy before the new one starts, so that each row has one policy in force. The
// number is captured by value because the scene runs long after this call has returned.
Governor::Scene underPolicy(int policy) {
    return [=](Game& game, Player& player, City&) {
        std::erase_if(player.ptlist, [](const Timer& timer) { return timer.ttype == TimerPolicy; });
        game.enact(player, policy, 86'400'000);
    };
}

} // namespace

// Game and server ask the same rules, each with records of its own. Each row adds to those before it.
TEST(Economies, OfGameAndServerAgree) {
    // Since the rows add up, their order matters: the skills given to the first officer take
    // effect because an earlier row has made him mayor. A difference that shows up in one row may
    // therefore also need what an earlier row set.
    const std::pair<const char*, Governor::Scene> rows[] = {
        {"as it stands", [](Game&, Player&, City&) {}},
        {"technologies, some too high for the centre",
         [](Game&, Player& player, City&) {
             player.techs.insert({20102, 20103, 20601, 20602, 20603, 20801, 20901, 21202, 21203});
         }},
        {"a mayor who builds",
         [](Game&, Player& player, City& city) { city.mayorid = player.officers[0].offiid; }},
        {"a better assistant",
         [](Game&, Player& player, City& city) { city.rofficer = player.officers[1].offiid; }},
        {"a mayor who provides", [](Game&, Player& player, City&) { player.officers[0].skid = 1093; }},
        {"a mayor who teaches", [](Game&, Player& player, City&) { player.officers[0].skid = 1102; }},
        {"public works", underPolicy(1)},
        {"double shifts", underPolicy(3)},
        {"metal drive", underPolicy(6)},
        {"family aid", underPolicy(10)},
        {"war taxes", underPolicy(11)},
        {"research grants", underPolicy(12)},
        {"the group's technologies",
         [](Game& game, Player& player, City&) {
             // The new id is stored in the player and used as the key in one go, so player and
             // group agree from the start.
             Group& group = game.world.groups[player.clubid = game.world.newId()];
             group.clubid = player.clubid;
             group.clubname = "Eagles";
             group.techs = {4, 5, 7, 19, 20, 25};
             player.post = 1;
             const auto& famous = game.rules.tables.All<GameNpcCity>();
             game.world.strongholds[famous.begin()->first].group = player.clubid;
         }},
        {"a farm is begun, and a dwelling grows",
         [](Game& game, Player&, City& city) {
             // A day ahead, so that both works are still running at every comparison.
             const int64_t later = game.now() + 86'400'000;
             city.tlist = {{.timerid = 1, .tftime = later, .ttype = TimerBuild, .tpara1 = 11501},
                           {.timerid = 2, .tftime = later, .ttype = TimerBuild, .tpara1 = 10202}};
         }},
    };
    Tour tour({.home = "", .pictures = "", .speed = 1});
    std::vector<int64_t> cities;
    Governor ada(tour, [&](Game& game, Player& player, City& capital) {
        // A second city with other buildings shows whether the game mixes up values of the capital
        // with those of the city it looks at.
        City& town = Governor::addCity(game, player, "Second", 3);
        town.blist.push_back({game.world.newId(), 10702, 900, 600});
        cities = {capital.cityid, town.cityid};
    });
    ada.atServer([](Game& game, Player& player, City&) {
        for (City* city : game.cities(player)) game.city(player, city->cityid)->pnum = 10; // so that it grows
    });
    // The game must fetch the city before the comparison, since the scene changed the server's
    // records alone. The group is fetched separately and only once the player has one, which
    // begins with the row that founds it.
    const auto compare = [&](int64_t id, auto what) {
        hub().DoRefreshData(section::WholeCity | section::Technologies | section::PlayerTimers, id,
                            then::Nothing, 0);
        tour.run(0.3);
        if (self().getPlayerClubID()) {
            hub().DoRefreshClubInfo(self().getPlayerClubID(), then::Nothing);
            hub().DoRefreshGroupLand();
            tour.run(0.3);
        }
        ada.atServer(
            [&](Game& game, Player& player, City&) { what(game.rules, player, *game.city(player, id)); });
    };
    for (const auto& [name, scene] : rows) {
        ada.atServer(scene);
        for (const int64_t id : cities) {
            SCOPED_TRACE(std::string(name) + (id == cities[0] ? ", in the capital" : ", in another city"));
            compare(id, compareHouseholds);
        }
    }
    // These go through whole tables, so they run once per city, after the last row, when all that
    // the rows have added is in force.
    for (const int64_t id : cities) {
        compare(id, comparePricesAndTimes);
        compare(id, compareYields);
    }
    // No refresh is asked for here: what arrives with the log-in alone must be enough for the same
    // household.
    hub().restartGame(false);
    tour.takeUp();
    ada.atServer([&](Game& game, Player& player, City& capital) {
        SCOPED_TRACE("right after the log-in");
        compareHouseholds(game.rules, player, *game.city(player, capital.cityid));
    });
}

TEST(Economies, SupportFollowsTheTaxAndSalariesEmptyTheChestAtMost) {
    LocalServer server;
    Client(server).enter("Ada");
    // Returns a copy, because the city is reached only inside the call. Time adds up from one call
    // to the next.
    const auto after = [&](double hours) {
        City seen;
        server.pass(hours * 3600);
        server.with("Ada", [&](Game& game, Player& player) { seen = *game.city(player, player.uccid); });
        return seen;
    };
    // Gold is set to 1000 anew and a single officer is left, so the salaries depend on his level
    // alone.
    const auto change = [&](int tax, int levels) {
        server.with("Ada", [&](Game& game, Player& player) {
            City& city = *game.city(player, player.uccid);
            city.tax = tax;
            city.stock.gold = 1000;
            player.officers = {{.offiid = 1, .lv = levels, .cityid = city.cityid}};
        });
    };
    change(60, 0);
    // Support moves by 6 an hour towards 100 less the tax: 94 after one hour, and after 24 more it
    // has stopped at 100 - 60 = 40. Without tax it rises again, 40 + 2 * 6 = 52.
    EXPECT_EQ(after(1).psupport, 94);
    EXPECT_EQ(after(24).psupport, 40);
    change(0, 5);
    const City paid = after(2);
    EXPECT_EQ(paid.psupport, 52);
    // Level 5 costs 100 an hour, so two hours take 200. The next 100 hours would cost 10,000, far
    // more than the 800 left, and the gold stops at 0.
    EXPECT_EQ(paid.stock.gold, 800);
    EXPECT_EQ(after(100).stock.gold, 0);
}

TEST(Economies, TheFieldHospitalHealsAShareEveryDay) {
    LocalServer server;
    Client(server).enter("Ada");
    // A hospital of 0 adds none. Armies and wounded are set anew at each call, so the second run
    // does not depend on the first.
    const auto afterDays = [&](int days, int hospital) {
        server.with("Ada", [&](Game& game, Player& player) {
            City& city = *game.city(player, player.uccid);
            if (hospital) city.blist.push_back({game.world.newId(), hospital});
            city.armies.clear();
            city.wounded = {{30101, 100}, {30401, 1}};
        });
        server.pass(days * 86400);
        City seen;
        server.with("Ada", [&](Game& game, Player& player) { seen = *game.city(player, player.uccid); });
        return std::pair{seen.armies, seen.wounded};
    };
    EXPECT_EQ(afterDays(2, 0).first, Counts());
    // A tenth heals each day: 100 leaves 90, then 81, and 10 + 9 = 19 are back. The share is
    // rounded up, or the single 30401 would never heal.
    EXPECT_EQ(afterDays(2, 10802), std::pair(Counts{{30101, 19}, {30401, 1}}, Counts{{30101, 81}}));
}
