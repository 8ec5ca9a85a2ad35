#include "support/CityPlayer.h"

#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"

#include <gtest/gtest.h>

// The first whole turn of the game, played by touches against the local server. It builds so slowly that a
// new building takes four minutes, which the player may end for nothing, and the next level eight.
class FirstTurn : public testing::Test {
protected:
    FirstTurn()
        : tour({.home = "", .pictures = getenv("SHOTS") ? getenv("SHOTS") : "", .speed = 0.04}),
          player(tour) {
        tour.enterGame();
        tour.goToCity();
    }
    ~FirstTurn() override { EXPECT_EQ(tour.faults(), 0); }

    static int64_t diamonds() { return QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerMoney(); }
    // What the sheet below the resource bar says.
    int cropAnHour() {
        tour.tap("ui_hud:1030/#crop");
        tour.run(0.4);
        const int made = std::stoi(tour.text("ui_hud_resource_block:#crop/100/3"));
        tour.rig->tap({960, 540});
        tour.run(0.1);
        return made;
    }
    void stands(int id) {
        tour.until([&] { return player.stands(id); }, std::to_string(id) + " stands");
    }
    // Orders the next level of the building there and opens the ways to have it sooner.
    void upgrade(eng::Point place) {
        player.upgrade(place);
        player.hasten(place);
        tour.opens("ui_speedup:10000/1000/400/100000");
    }

    Tour tour;
    CityPlayer player;
};

TEST_F(FirstTurn, FromAnEmptyCityToItsFifthBuilding) {
    const int cropOfNothing = cropAnHour();

    // A farm rises while its time runs down.
    const eng::Point farm{760, 576}, steelworks{1000, 496};
    player.build(1, 11501, farm);
    tour.until([&] { return player.countdown() != ""; }, "the farm rises");
    const std::string begun = player.countdown();
    tour.run(2.2);
    EXPECT_LT(player.countdown(), begun);
    EXPECT_GT(player.countdown(), "00:04:00");
    EXPECT_FALSE(player.stands(11501));
    player.hasten(farm);
    stands(11501);
    const int cropOfFarm = cropAnHour();
    EXPECT_GT(cropOfFarm, cropOfNothing);

    // The next level, with two items of five minutes each.
    upgrade(farm);
    tour.tap("ui_speedup:10000/1000/400/100000");
    tour.run(1);
    tour.tap("ui_speedup:10000/1000/300/30");
    tour.run(1);
    tour.tap("ui_speedup:10000/1000/500");
    stands(11502);
    tour.closes("ui_speedup");
    EXPECT_GT(cropAnHour(), cropOfFarm);

    // Four more buildings, and a second level for diamonds: one for each three minutes beyond the last five.
    for (const auto& [tab, id, place] : {std::tuple{1, 11601, steelworks},
                                         {1, 10201, eng::Point{1240, 616}},
                                         {2, 10301, eng::Point{1160, 816}},
                                         {1, 11701, eng::Point{640, 716}}}) {
        player.build(tab, id, place);
        player.hasten(place);
        stands(id);
    }
    const int64_t before = diamonds();
    upgrade(steelworks);
    EXPECT_EQ(tour.text("ui_speedup:10000/4000/100"), "2");
    tour.tap("ui_speedup:10000/4000/200");
    tour.tap("ui_diamondsure:10000/5000");
    stands(11602);
    EXPECT_EQ(diamonds(), before - 2);
}

TEST_F(FirstTurn, ABuildingMovesAndGoes) {
    const eng::Point first{760, 576}, second{1000, 456};
    player.build(1, 11501, first);
    tour.until([&] { return player.countdown() != ""; }, "the farm rises");
    player.tap(first);
    player.useTool(HUD::StopTool);
    tour.answerBox(true);
    tour.until([&] { return player.countdown() == ""; }, "the work stops");
    EXPECT_EQ(player.city().selectedBuilding, nullptr);

    player.build(1, 11501, first);
    player.hasten(first);
    stands(11501);
    player.tap(first);
    player.drag(second);
    player.drop();
    player.touchGround();
    player.build(1, 11601, first); // the answer brings the server's view of the city
    player.hasten(first);
    stands(11601);
    EXPECT_EQ(player.city().placedBuilding(11501)->pos(), second);

    player.tap(second);
    player.useTool(HUD::DemolishTool);
    tour.answerBox(true);
    tour.until([&] { return !player.stands(11501); }, "the farm is gone");
    EXPECT_TRUE(player.stands(11601));
}
