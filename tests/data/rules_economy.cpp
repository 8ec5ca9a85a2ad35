#include "rules_world.h"

#include "engine/core/clock.h"
#include "game/data/DataCalls.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/ResourceDataUtil.h"

#include <gtest/gtest.h>

static const UserCity* city() { return QV7UserDataSys::GetInstance()->GetCurrentCity(); }

static int64_t made(int kind) {
    int64_t goods[4];
    ResourceDataUtil::CalcResourceProduceRate(city(), goods[0], goods[1], goods[2], goods[3]);
    return goods[kind];
}

static int64_t storage(int kind) {
    int64_t goods[5];
    ResourceDataUtil::CalcCityMaxResource(city(), goods[0], goods[1], goods[2], goods[3], goods[4]);
    return goods[kind];
}

// What the recount gives an hour after the report; the city held 1000 of the goods then.
template<class Result> static double afterAnHour(Result (UI_DataSimulate::*recount)()) {
    eng::clk::fake(worldTime + 3600);
    return double((rulesOf().*recount)());
}

// Worked out by hand from the tables: 101 makes room for 200 people a level, 102 for 60 and 300 births, a
// works brings in 90 L L + 90 L + 40. All towns: policy crop + 20 %; group 15 % on building, training and
// prices; famous city crop + 10 %, training + 5 %, growth + 10 %. The officers' best third is 0, 23.33 and 50
// %.
TEST(Rules, WorkedEconomyOfTheSampleWorld) {
    using S = UI_DataSimulate;
    struct {
        const char* what;
        double (*value)();
        double outpost, capital, bastion;
    } cases[] = {
        // 500 for every city. 1620 x 161.33 %, 131.33 %: technologies 8, officers 23.33. 10440 x 225 %, 195
        // %:
        // technologies 20, mayor's skill 25.
        {"crop an hour", [] { return double(made(0)); }, 650, 2613, 23490},
        {"steel an hour", [] { return double(made(1)); }, 500, 2127, 20358},
        {"oil an hour", [] { return double(made(2)); }, 500, 2127, 20358},
        {"metal an hour", [] { return double(made(3)); }, 500, 2127, 20358},
        {"crop", [] { return afterAnHour(&S::countcitycurrentcrop); }, 1650, 3613, 24490},
        {"steel", [] { return afterAnHour(&S::countcitycurrentsteel); }, 1500, 3127, 21358},
        {"oil", [] { return afterAnHour(&S::countcitycurrentoil); }, 1500, 3127, 21358},
        {"metal", [] { return afterAnHour(&S::countcitycurrentmetal); }, 1500, 3127, 21358},
        // 210 people x 20 % tax; 1000 x 20 % x 123.33 %; 5000 x 30 % x 150 %; without the salaries.
        {"gold", [] { return afterAnHour(&S::countcitycurrentgold); }, 1042, 1126, 3010},
        {"salary", [] { return double(ResourceDataUtil::CalcCityTotalSalary(city())); }, 0, 120, 240},
        {"steel storage", [] { return double(storage(1)); }, 10000, 20000, 60000},
        {"gold storage", [] { return double(storage(4)); }, 12000, 26000, 80000},

        {"room for people", [] { return double(ResourceDataUtil::CalcCityMaxPopulation(city())); }, 300, 2500,
         14100},
        {"people", [] { return double(rulesOf().countcitycurrentpopulation()); }, 210, 1000, 5000},
        // (births + 900 of the group) x 105 % for three cities and two lands, a tenth of it, x 110 %.
        {"growth", [] { return double(rulesOf().calculatePopulationAddtion()); }, 103, 1143, 7033},
        {"free people", [] { return afterAnHour(&S::calculatefreepopulation); }, 290, 1905, 10520},

        // 20 s by 115 %; 100 + 7 technologies + 70 rear + 10 Foreman; 100 + 35 + 150 + 15 of the group.
        {"headquarters 2, time", [] { return double(rulesOf().countbuildtime(10302)); }, 17.3913, 10.6952,
         6.6667},
        // 6 s by 120, 100 + 8 + 70 + 20, 100 + 20 + 50 + 20 %.
        {"riflemen, time", [] { return double(rulesOf().counttraintime(30101)); }, 5, 3.0303, 3.1579},
        // 30 s by 100, 100 + 3 + 30, 100 + 15 + 50 %.
        {"drill 1, time", [] { return double(rulesOf().countreserchtime(20101)); }, 30, 22.5564, 18.1818},
        // 240 crop, by 115 % outside the capital.
        {"headquarters 2, crop",
         [] {
             auto building = QV7GameDataSys::GetInstance()->GetGameBuildingByID(10302);
             return double(rulesOf().getBuildResourceCost(building, ResCrop));
         },
         208, 240, 208},

        // 1000 gold / 10, by 115 %.
        {"captured pistol, group shop", [] { return double(rulesOf().countgroupshopsellprice(200112)); }, 86,
         86, 86},

        // 200 a level of the wall, + 10 % and 25 % by Fortification; a pillbox takes 3, a gun in training 4.
        {"wall space", [] { return double(rulesOf().CountCityMaxDefenceSpace()); }, 200, 660, 2500},
        {"wall space left", [] { return double(rulesOf().countcityremaindefencespace()); }, 200, 360, 2000},
        {"free pillboxes", [] { return double(rulesOf().CountCityFreeDefenceByID(31501)); }, 7, 22, 75},
        {"held back from robbers", [] { return double(rulesOf().CountCityAntiRobMaxArmy(city()->id)); }, 200,
         600, 2000},
    };
    for (auto& c : cases)
        for (auto [which, expected] :
             {std::pair(Outpost, c.outpost), {Capital, c.capital}, {Bastion, c.bastion}}) {
            makeWorld(which);
            EXPECT_NEAR(c.value(), expected, 0.0001) << c.what << " of town " << which;
        }
}

TEST(Rules, StoresAreCountedFromTheirReportOn) {
    makeWorld(Capital);
    const auto cropAfter = [](int64_t seconds) {
        eng::clk::fake(double(worldTime + seconds));
        return rulesOf().countcitycurrentcrop();
    };
    for (int second = 1; second < 3600; ++second) cropAfter(second);
    EXPECT_EQ(cropAfter(3600), 3613) << "no fraction is lost between two counts";
    EXPECT_EQ(cropAfter(0), 3613) << "a clock that was set back takes nothing";

    town(Capital).crop = 19999;
    town(Capital).steel = 30000;
    cropAfter(36000);
    EXPECT_EQ(town(Capital).crop, 20000) << "full";
    EXPECT_EQ(town(Capital).steel, 30000) << "more than full";

    player().currentCityId = 0;
    EXPECT_EQ(cropAfter(36000), 0);
    player().currentCityId = Outpost; // it has gone on all the while
    EXPECT_EQ(cropAfter(36000), 7500);
}

TEST(Rules, PeopleLeaveACityThatSupportsTooFew) {
    makeWorld(Capital);
    town(Capital).support = 10; // 250 wanted, 1000 there
    EXPECT_EQ(rulesOf().calculatePopulationAddtion(), -5);
    eng::clk::fake(worldTime + 3600);
    EXPECT_EQ(rulesOf().calculatefreepopulation(), 757);
    eng::clk::fake(worldTime + 3600'000);
    EXPECT_EQ(rulesOf().calculatefreepopulation(), 12) << "238 are employed";
}

TEST(Rules, PowersOfThePlayer) {
    makeWorld(Capital);
    const double expected[] = {
        12.5,    // 0.2; 0.8 + 0.9 + 0.6; 5 + 3 + 2
        10.2833, // 2.4833, 2.0667; 2.5 + 2.5 + 0.6 + 2 / 15
        3.2574,  // (4 x 1377 + 4 x 14910) / 20000
        9.7284,  // 25 of 91 technologies: 4.5284; 13 levels of centres: 5.2
        9.818,   // 600 of wall space: 0.018; 14 levels of walls: 9.8
        6.8035,  // 9.7284 x 0.3; 20000 soldiers: 0.8; 10.2833 x 0.3
        7.9789,  // title 3; 10 of 33: 1.8365; 12000 goods: 0.0023; 13 factories: 1.0833; officers: 2.0567
        10.7151, // growth 5 + 5; goods 0.0551 + 0.5964; 2800 places: 0.0625; a farm: 0.0011
    };
    for (int i = 0; i < 8; i++)
        EXPECT_NEAR(rulesOf().getPlayerAbilityByType(Player_Ability_type(i + 1)), expected[i], 0.0001)
            << i + 1;
    EXPECT_EQ(rulesOf().getPlayerAbilityByType(Player_Ability_type(9)), 0);
}

TEST(Rules, ShortNumbers) {
    for (auto [value, text] : {std::pair<int64_t, const char*>(999999, "999999"),
                               {1000000, "1.00M"},
                               {1234567, "1.23M"},
                               {12345678, "12.3M"},
                               {123456789, "123M"},
                               {999999999, "999M"},
                               {1000000000, "1.00B"},
                               {1234567890123, "1234B"},
                               {-5, "-5"}})
        EXPECT_EQ(UI_DataSimulate::showscientificnotation(value), text);
    for (auto [value, text] :
         {std::pair(5.25F, "5.25"), {12.5F, "12.5"}, {100.0F, "100"}, {0.5F, "0.50"}, {1234.5F, "1234"}})
        EXPECT_EQ(UI_DataSimulate::showpercentnotation(value), text);
}
