/*
 * Checks the march, army and mining formulas directly on the game's tables, without server or map.
 * The fixture loads the tables, and the tests pass backings, forces and ways to the formulas. Most
 * results are compared with fixed numbers; one test instead searches all units and grounds for an
 * order that must hold between flying and marching.
 */
#include "support/Shell.h"

#include "game/data/GridType.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/march.h"
#include "game/data/kinds.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace formulas;

namespace {

struct Figures : testing::Test {
    Figures() {
        tables.InitArmyData();
        tables.InitGameData();
    }
    Shell shell;
    QV7GameDataSys tables;
};

// Worked out by hand from the tables of units, grounds, skills, technologies and policies.
TEST_F(Figures, OfAMarch) {
    constexpr int Forest = 28;
    // The road names cells 0, 10 and 3010, and the callback puts only the last of them in Forest.
    const Way road =
        overland(tables, {0, 10, 10 + 5 * 600}, [](int cell) { return cell <= 10 ? ground::Plain : Forest; });
    const Way air = flight(0, 30 + 40 * 600);
    const Force rifles{{30101, 100}}, fighters{{30901, 10}}, mixed{{30101, 100}, {30401, 10}, {30901, 10}};
    const Backing engines{.technologies = {20701, 21501}};
    const Backing staff{.officers = {{{40, 1051}, {70, 1061}}},
                        .mayorSkill = 1091,
                        .groupFuelTech = 1,
                        .technologies = {21101},
                        .policies = {9, 4}};
    // Rows are meant to be read against each other. Loads add up by unit: 2000 for the rifles, 600
    // for ten of 30401 and 300 for the fighters make 2900. The two engine technologies raise
    // flight from 13000 to 14040, or 8 per cent, but the march from 200 to 208, or 4. A garrison
    // loses the staff's speed yet keeps part of its load: 3074 lies between 2900 and 3364.
    const struct {
        const char* name;
        Backing backing;
        Force force;
        Way way;
        float speed, seconds;
        int64_t oil, crop, load;
    } marches[] = {
        {"nobody", {}, {{30101, 0}}, road, 0, 0, 0, 0, 0},
        {"on foot", {}, rifles, road, 200, 454.57f, 0, 26, 2000},
        {"mixed", {}, mixed, road, 200, 454.57f, 55, 38, 2900},
        {"by air", {}, fighters, air, 13000, 626.47f, 417, 7, 300},
        {"aero engines in the air", engines, fighters, air, 14040, 602.82f, 417, 7, 300},
        {"but not on the ground", engines, mixed, road, 208, 445.74f, 55, 38, 2900},
        {"officers, mayor, group and policies", staff, mixed, road, 250, 406.58f, 47, 31, 3364},
        {"a garrison goes without them", forGarrison(tables, staff), mixed, road, 200, 454.57f, 55, 35, 3074},
        {"newcomers with an airfield",
         {.depots = {11002}, .amongNewcomers = true},
         rifles,
         road,
         412,
         316.71f,
         0,
         18,
         2000},
    };
    for (const auto& march : marches) {
        SCOPED_TRACE(march.name);
        const MarchCosts costs = marchCosts(tables, march.backing, march.force, march.way);
        EXPECT_FLOAT_EQ(costs.speed, march.speed);
        EXPECT_NEAR(costs.seconds, march.seconds, 0.01);
        EXPECT_EQ(costs.oil, march.oil);
        EXPECT_EQ(costs.crop, march.crop);
        EXPECT_EQ(capacity(tables, march.backing, march.force), march.load);
    }
}

TEST_F(Figures, NobodyOnTheGroundOutrunsAnAircraft) {
    constexpr int FirstTechnology = 20101;
    Backing learnt;
    // Buildings and technologies share one table, and ids from 20101 upwards are taken as
    // technologies.
    for (const auto& [id, level] : tables.All<GameBuilding>())
        if (id >= FirstTechnology) learnt.technologies.push_back(id);
    for (const auto& [id, policy] : tables.All<GamePolicy>()) learnt.policies.push_back(id);
    for (const Backing& backing : {Backing(), learnt}) {
        // Both start at values that the first real time replaces. Every flight and march goes from
        // cell 0 to cell 1, so only unit and ground differ; ground units with no speed are left
        // out.
        float slowestFlight = 0, fastestMarch = 1e6;
        for (const auto& [id, army] : tables.All<GameArmy>()) {
            const auto seconds = [&](const Way& way) {
                return marchCosts(tables, backing, {{id, 1}}, way).seconds;
            };
            if (army.atype == unit::Air)
                slowestFlight = std::max(slowestFlight, seconds(flight(0, 1)));
            else if (army.aspeed)
                for (const auto& [type, ground] : tables.All<GameGridInfo>())
                    fastestMarch =
                        std::min(fastestMarch, seconds(overland(tables, {0, 1}, [&](int) { return type; })));
        }
        EXPECT_LT(slowestFlight, fastestMarch);
    }
}

TEST_F(Figures, TheThirdOfficerAddsNothingToTheArmyLimit) {
    const Backing backing{.officers = {{{40}, {70}, {200}}},
                          .headquarters = 10302,
                          .title = 1102,
                          .technologies = {21401},
                          .policies = {2}};
    // The sum has no share for the third officer: 11000 is a hundred times 40 + 70, and the whole
    // comes to 12400 * 115 / 100 = 14260.
    EXPECT_EQ(armyLimit(tables, backing), (1000 + 400 + 11000) * 115 / 100);
}

TEST_F(Figures, AMineIsFullAfterFiveDays) {
    GameGridInfo mine;
    mine.gobase = 100;
    mine.goaddi = 10;
    // Time before the start yields nothing. The limit works on whole hours: 120.5 hours still give
    // 14086, while 121 give the 14028 of 120 again. The long spans may differ by 1, the short ones
    // not at all.
    for (auto [hours, amount] : {std::pair(-1.0, 0), {1, 116}, {120, 14028}, {120.5, 14086}, {121, 14028}})
        EXPECT_NEAR(mined(mine, 2, int64_t(hours * 3600)), amount, hours < 100 ? 0 : 1) << hours;
}

} // namespace
