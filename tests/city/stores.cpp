// What the game shows between two answers is what the server has.
#include "game/data/formulas/market.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/kit/order.h"
#include "server/commands/Groups.h"
#include "support/Governor.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace server;

namespace {

// Holds the stock figures shown in the game's bar and screens against the state the server keeps:
// after an answer, between answers, after a long absence, and from a city other than the capital.
// A test seeds the server's world through the callback given to its Governor, or later through
// atServer, then lets the tour run and reads widgets by path. The compare method does the
// reckoning for the bar, with a tolerance that follows the hourly rates. TearDown also demands
// that the tour met no faults, so a test can fail there though its own expectations held.
class Stores : public testing::Test {
protected:
    void TearDown() override {
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }

    // To the unit, but for what the last second brought.
    void compare(Governor& ada, double lag = 1) {
        const City city = ada.capital();
        formulas::CityEconomy economy;
        ada.atServer([&](Game& game, Player& player, City& capital) {
            economy = game.rules.economy(player, capital);
        });
        // The bar shows whole units, hence the floor. The tolerance is one unit plus what the rate
        // moves in lag seconds: at 7200 an hour and a lag of 5 it is 1 + 5 * 7200 / 3600 = 11.
        // Without abs a falling stock would shrink the tolerance, even below zero.
        const auto expect = [&](const char* label, double there, double hourly) {
            EXPECT_NEAR(double(ada.number("ui_hud:1030/" + std::string(label))), std::floor(there),
                        1 + lag * std::abs(hourly) / 3600)
                << label;
        };
        expect("10312", city.stock.crop, economy.crop.hourly);
        expect("10322", city.stock.steel, economy.steel.hourly);
        expect("10332", city.stock.oil, economy.oil.hourly);
        expect("10342", city.stock.metal, economy.metal.hourly);
        expect("10352", city.stock.gold, economy.gold.hourly);
        // People have no hourly field of their own here, so the city's growth takes its place in
        // the tolerance.
        expect("10362", city.pnum, economy.growth);
    }

    Tour tour{{.home = "", .pictures = "", .speed = 1}};
};

} // namespace

TEST_F(Stores, SayWhenTheyAreFull) {
    // Only oil is lowered. Steel keeps the amount the city starts with, which the test counts on
    // being full.
    Governor ada(tour, [](Game&, Player&, City& city) { city.stock.oil = 100; });
    for (const auto& [good, full] : {std::pair("steel", true), {"oil", false}}) {
        tour.tap("ui_hud:1030/#" + std::string(good));
        EXPECT_EQ(tour.shows("ui_hud_resource_block:#" + std::string(good) + "/100/10"), full) << good;
    }
    UI_Info::getInstance()->showinfo(UI_Info::Production);
    EXPECT_TRUE(tour.shows("ui_info:2000/12")) << "steel";
    EXPECT_FALSE(tour.shows("ui_info:2000/13")) << "oil";
}

TEST_F(Stores, AreCountedAsTheServerCountsThem) {
    Governor ada(tour, [](Game& game, Player& player, City& city) {
        city.stock = {1000, 2000, 3000, 4000, 30000};
        city.pnum = 100;
        // Needs at least one officer to copy. Each copy gets a new id, since otherwise all would
        // share the first one's.
        while (player.officers.size() < 10) {
            player.officers.push_back(player.officers[0]);
            player.officers.back().offiid = game.world.newId();
        }
        // The level sets the pay, which must outweigh the taxes for the gold to fall as expected
        // further down.
        for (Officer& paid : player.officers) paid.lv = 8;
    });
    compare(ada);
    const int64_t gold = ada.number("ui_hud:1030/10352");
    ada.wait(900); // no answer comes meanwhile
    {
        SCOPED_TRACE("by the game alone");
        compare(ada, 5); // people and their taxes grow together
    }
    EXPECT_LT(ada.number("ui_hud:1030/10352"), gold) << "ten officers cost more than the taxes bring";
    // Back to a lag of one second: after this run the bar must agree with the server as closely as
    // at the start.
    tour.run(21);
    compare(ada);

    // Eight hours pass, yet the comparison afterwards allows no more than usual, so the whole
    // night has to be accounted for.
    tour.leave(8 * 3600);
    tour.run(5);
    tour.closeFrame(); // the news of his absence
    SCOPED_TRACE("after a night");
    compare(ada);
}

TEST_F(Stores, FollowWhatTroopsBringAndWhatAPolicyNoLongerGives) {
    constexpr int ThirdBuilder = 7;
    Governor ada(tour, [](Game& game, Player& player, City& city) {
        city.stock = {1000, 1000, 1000, 1000, 1000};
        game.enact(player, ThirdBuilder, 60'000);
    });
    EXPECT_EQ(tour.text("ui_hud:3500/2"), "0/3");
    ada.atServer([](Game& game, Player& player, City& city) {
        // The troop is put into the world already on its way back, one cell from the city and due
        // 1000 after now, so no march has to be ordered first.
        Troop home{.tid = game.world.newId(), .player = player.id, .cid = city.cityid};
        home.mid = city.map;
        home.cell = home.from = city.cell + 1;
        home.ts = Troop::Marching;
        home.tat = Troop::Withdraw;
        home.cargo.crop = 15000;
        home.army = {{30101, 1000}};
        home.tglist = {city.cell};
        home.tbtime = game.now();
        home.tftime = game.now() + 1000;
        game.world.troops[home.tid] = home;
    });
    // The city began with 1000 crop and the cargo adds 15000. Only more than 16000 shows that the
    // load is in and the bar has gone on counting.
    tour.until([&] { return ada.number("ui_hud:1030/10312") > 16000; }, "the bar has what came home", 30);
    compare(ada);

    // The policy was enacted for 60'000 and this run outlasts it, so the third builder drops out
    // of the count.
    tour.run(70);
    EXPECT_EQ(tour.text("ui_hud:3500/2"), "0/2");
}

// Market, transport and the group's research take from the capital, wherever the player stands.
TEST_F(Stores, OfTheCapitalAreOfferedFromEveryCity) {
    // Filled in by the callback below. The later lambdas copy it, so they must be created after
    // the Governor, or they would carry 0.
    int64_t second = 0;
    Governor ada(tour, [&](Game& game, Player& player, City&) {
        City& town = Governor::addCity(game, player, "Second", 3);
        // One of each good, so a screen that took its figures from this town could not match the
        // capital's.
        town.stock = {1, 1, 1, 1, 1};
        second = town.cityid;
        Group& group = groups::found(game, player, "Anvils");
        group.honour = 1'000'000;
    });
    order([=] {
        return hub().DoRefreshData(section::WholeCity | section::Technologies, second, then::WholeCityShown,
                                   0);
    });
    tour.until([=] { return currentCityId() == second; }, "she stands in the second city");
    // Changed only after she has moved, so the figures expected below are not those the capital
    // had when she left it.
    ada.atServer([](Game&, Player&, City& capital) {
        capital.stock = {150'000, 80'000, 90'000, 70'000, 60'000};
    });

    UI_Trade::getInstance()->showTrade(1);
    ada.tap("ui_jiaoyihang:40");
    ada.tap("ui_jiaoyihang:85/27/4105/58");
    tour.run(1);
    // Goods are offered in whole lots; the integer division drops any remainder.
    EXPECT_EQ(tour.text("ui_jiaoyihang:85/27/4105/57/4522/4718"), std::to_string(150'000 / formulas::Lot));
    ada.tap("ui_jiaoyihang:85/27/4105/57/56");
    ada.leave();

    // The group was founded directly on the server, so the game asks for it before the menu opens.
    hub().DoRefreshClubInfo(self().getPlayerClubID(), then::Nothing);
    tour.run(0.5);
    GroupTech::getInstance()->showmenu();
    tour.run(1);
    ada.tap("ui_guildtec:10000/2/800");
    EXPECT_EQ(tour.text("ui_guildtec:30000/5000/300"), "150000");
    ada.tap("ui_guildtec:30000/3000/800");
    EXPECT_LT(ada.capital().stock.steel, 80'000) << "the research is paid";
}
