// What the restless player has come upon.
#include "game/fight/Local_Fight_Center.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/UI_Mapmove.h"
#include "game/net/Encryptor.h"
#include "game/net/LoginPresenter.h"
#include "game/presenter/Answers.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "support/BattlePlayer.h"
#include "support/Shopper.h"

#include <gtest/gtest.h>

TEST(Found, AScreenThatALateAnswerOpensTakesTheFrameForItself) {
    Tour tour({.peopled = false});
    tour.enterGame();
    // The answer to this opens the commander's screen, but the trade screen is shown before it
    // arrives. The later one must replace it, so that closing the frame once leads back to the
    // display.
    refreshPlayer(then::Commander);
    UI_Trade::getInstance()->showTrade(0);
    tour.opens("ui_commanderinfo");
    EXPECT_FALSE(tour.shows("ui_jiaoyihang"));
    tour.run(1);
    tour.closeFrame();
    tour.closes("ui_commanderinfo");
    EXPECT_TRUE(tour.shows("ui_hud"));
}

TEST(Found, AScreenThatALateAnswerOpensBuriesNoPopUp) {
    Tour tour({.peopled = false});
    tour.enterGame();
    refreshPlayer(then::Commander);
    // Starts the pop-up while the answer is still on its way, so the screen comes up over it and
    // must still close.
    UI_Mapmove::getInstance()->startmapmove();
    tour.opens("ui_commanderinfo");
    tour.run(1);
    tour.closeFrame();
    tour.closes("ui_commanderinfo");
}

TEST(Found, TheMallThatTheAdviserOpensBuriesNoPopUp) {
    Tour tour({.peopled = false});
    tour.enterGame();
    tour.tap("ui_hud:1500");
    tour.opens("ui_monthcard");
    // The box comes up over the month card, and reading it leads to the mall. The mall must then
    // close like any other screen.
    say(msg::NoDiamonds);
    tour.run(1);
    tour.readBox();
    tour.opens("ui_shangcheng");
    tour.run(1);
    tour.closeFrame();
    tour.closes("ui_shangcheng");
}

TEST(Found, TwoFingersPressOnlyTheButtonThatIsLeftFirst) {
    Tour tour({.peopled = false});
    tour.enterGame();
    // Finger 0 goes down on the first place and finger 1 on the second, with no frame between
    // them, so both are held when the first is lifted.
    for (int finger = 0; const char* place : {"ui_hud:1500", "ui_hud:4700/11861"}) {
        tour.rig->down(finger++, eng::inView(eng::middleOf(tour.at(place))));
    }
    tour.run(0.1);
    // Lifted in the order 0, 1, so only the screen of the first button may open.
    for (int finger : {0, 1}) tour.rig->up(finger);
    tour.run(1);
    EXPECT_TRUE(tour.shows("ui_monthcard"));
    EXPECT_FALSE(tour.shows("ui_bawang"));
}

TEST(Found, ALateRefusalOfAServersBattleLeavesALocalOneRunning) {
    Tour tour({.peopled = false});
    tour.enterGame();
    BattlePlayer player(tour);
    Local_Fight_Center::getInstance()->settestdata();
    player.awaitField();
    // An empty report stands for the refusal, which comes when the local battle already has the
    // field. It must neither warn nor end that battle, so the second turn is awaited as proof.
    hub().onFightBeginResponse(std::make_shared<FightReport>());
    tour.run(0.5);
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(msg::BattleCannotOpen));
    tour.until([&] { return player.battle().turn == 2; }, "the second turn comes", 60);
}

TEST(Found, ATroopOnAnotherMapThanItsCityComesHome) {
    LocalServer local;
    Client(local).enter("Ada");
    local.with("Ada", [](server::Game& game, server::Player& ada) {
        server::City& home = *game.city(ada, ada.uccid);
        home.armies = {{30101, 50}};
        server::Troop& troop =
            game.setOut({.cid = home.cityid, .tat = server::Troop::Withdraw, .army = {{30101, 50}}},
                        {home.cell + 1, home.cell});
        // Changed only after it has set out, so the troop returns on a map where its city isn't.
        // Advancing to tftime settles the arrival at once, without any frames.
        troop.mid = server::Game::Europe;
        game.advance(troop.tftime);
        EXPECT_TRUE(game.world.troops.empty());
        EXPECT_EQ(home.armies[30101], 50);
    });
}

TEST(Found, OtherNewsFreesNobodyWhoWaitsForHisOrder) {
    Tour tour({.peopled = false});
    tour.enterGame();
    // The pieces begin with the number that follows "CMD_ID" and get their last brace at the end,
    // so each makes one whole answer.
    std::vector<boost::shared_ptr<BaseResponse>> news;
    for (const char* late : {R"(49,"CMD_BODY":{"rcid":0,"rdtype":0,"rdbody":{},"uiindex":5})",
                             R"(98,"CMD_BODY":{"tralist":[]})", R"(108,"CMD_BODY":{})"})
        news.push_back(ResponseFactory::CreateResponse(
            Encryptor::GetInstance().AnswerLine(std::string(R"({"CMD_STATUS":1,"CMD_ID":)") + late + "}")));
    // Once the order goes out at once, and once it has to wait because the game isn't ready. In
    // both cases the mask must outlast every foreign answer.
    for (const bool goesAtOnce : {true, false}) {
        tour.server.silent = true;
        hub().game->ready = goesAtOnce;
        order([] { return hub().DoSetCityTax(currentCityId(), 30); });
        for (const auto& late : news) {
            // Handed over directly, since the silent server lets nothing through.
            handleAnswer(*hub().game, *late);
            EXPECT_TRUE(UI_Mask::getInstance()->isShown()) << goesAtOnce << late->GetCommandId();
        }
        tour.server.silent = false;
        tour.until([] { return !UI_Mask::getInstance()->isShown(); }, "the answer frees her", 3);
    }
}

TEST(Found, WhatAsksForNoAnswerOfItsOwnHoldsUpNoOrder) {
    Tour tour({.peopled = false});
    tour.enterGame();
    tour.server.silent = true;
    IntelligenceSystem::GetInstance()->RefreshList(); // troops have come home while she drags it
    const UserBuilding& moved = currentCity()->buildingList.front();
    // Moved to where it already stands, so the request goes out and the city stays as it was.
    hub().DoMoveBuilding(currentCityId(), moved.uniqueId, moved.x, moved.y);
    tour.server.silent = false;
    tour.until([] { return hub().game->ready; }, "she can build", 3);
    tour.until([] { return !UI_Mask::getInstance()->isShown(); }, "no mask is left", 3);
}

TEST(Found, APageOfSeveralAnswersOpensOnASlowLine) {
    Tour tour({.peopled = false});
    tour.enterGame();
    Shopper(tour).open(HUD::Events, "ui_huodong");
    const auto line = hub().game->connection;
    tour.server.silent = true;
    tour.tap("ui_huodong:60000/20");
    // Three silences of 1.7 seconds, each with a short gap for an answer, make 5.16 seconds. That
    // is more than the five after which a line is given up, but no single silence is, so the
    // connection must be the same at the end.
    for (int answers = 0; answers < 3; ++answers) {
        tour.run(1.7);
        tour.server.silent = false;
        tour.run(0.02);
        tour.server.silent = true;
    }
    tour.run(0.5);
    EXPECT_TRUE(tour.shows("ui_huodong:5757/20000"));
    EXPECT_EQ(hub().game->connection, line);
}

TEST(Found, ASlowLineIsNoDeadOne) {
    Tour tour({.peopled = false});
    tour.enterGame();
    const auto line = hub().game->connection;
    tour.server.silent = true;
    // Holds the order back, so the first 2.5 seconds are spent waiting for another answer and must
    // not count against the line.
    hub().game->ready = false;
    order([] { return hub().DoSetCityTax(currentCityId(), 30); });
    tour.run(2.5);
    hub().game->ready = true; // the answer for which the order has waited
    tour.run(4.5);
    // Seven seconds have passed since the order was given, but only 4.5 since it could go out.
    // Another 1.5 make six, which is over the limit of five.
    EXPECT_EQ(hub().game->connection, line);
    tour.run(1.5);
    EXPECT_NE(hub().game->connection, line) << "nothing has come for five seconds";
    tour.server.silent = false;
    tour.hears(msg::NoAnswer);
}
