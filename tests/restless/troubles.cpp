// Each trouble of the line at each step of the way in, and in the running game.
#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_Login.h"
#include "support/BattlePlayer.h"
#include "support/GroupPlayer.h"

#include <gtest/gtest.h>

namespace {

enum Trouble { LineCut, ServerSilent, GoneAndBack, Background };
constexpr const char* TroubleNames[] = {"LineCut", "ServerSilent", "GoneAndBack", "Background"};
const std::string Name = "Adella"; // long enough for the account form
const std::string Form = "ui_register:30000/300", Start = "ui_login:57/#startmenu/#startgame",
                  Enter = "ui_login:57/20", Box = "ui_questwarning:4111/5218/12";

class Troubles : public testing::TestWithParam<Trouble> {
protected:
    Troubles() { tour.enterGame(Name); }

    void suffer() {
        constexpr int Long = 45; // seconds, more than any patience of the game
        const uint16_t port = tour.server.port();
        switch (GetParam()) {
        case LineCut:
        case GoneAndBack:
            tour.server.stop();
            if (GetParam() == GoneAndBack) tour.run(Long);
            return tour.server.start(port);
        case ServerSilent: return withServerSilent(Long);
        case Background: return tour.leave(Long);
        }
    }

    // Its thread is held up: it takes connections and requests, and answers when it is too late.
    void withServerSilent(int seconds) {
        std::atomic<bool> held = false, over = false;
        std::jthread holder([&] {
            tour.server.with([&](server::Game&) {
                held = true;
                held.notify_one();
                over.wait(false);
            });
        });
        held.wait(false);
        tour.rig->step(seconds * 10, 0.1);
        over = true;
        over.notify_one();
    }

    // The trouble begins while this answer is on its way, which is lost unless the player has only looked
    // away.
    void sufferOnTheWayIn(int command) {
        hub().restartGame(false);
        tour.opens(Start);
        UI_Login::getInstance()->clearServerList();
        const auto handleAnswer = netCalls.handleAnswer;
        std::optional<BaseResponse> caught;
        netCalls.handleAnswer = [&](LoginPresenter& game, const BaseResponse& answer) {
            if (!caught && answer.GetCommandId() == command) caught = answer;
            if (!caught) handleAnswer(game, answer);
        };
        carryOnUntil([&] { return caught.has_value(); }, "the answer comes");
        netCalls.handleAnswer = handleAnswer;
        suffer();
        if (caught && GetParam() == Background) handleAnswer(*hub().game, *caught);
        carryOnUntil(gameStands, "the game stands");
        expectAnswers();
    }

    // He reads what he is told and presses the buttons that he is given.
    void carryOnUntil(const std::function<bool()>& reached, const std::string& what) {
        tour.until(
            [&] {
                if (reached()) return true;
                for (const std::string& place : {Box, Form, Start, Enter})
                    if (tour.shows(place) && tour.rig->tap(tour.rig->at(place))) break;
                return false;
            },
            what, 60);
    }

    static bool gameStands() {
        return hub().game->loggedIn && UI_Login::getInstance()->gameLoaded && hub().hud &&
               hub().hud->isShown() && !UI_Mask::getInstance()->isShown();
    }

    // What changes at the server comes to be seen.
    void expectAnswers() {
        tour.run(3);
        tour.server.with(Name, [](server::Game&, server::Player& ada) { ada.umoney = 4321; });
        refreshPlayer();
        tour.until([] { return self().getPlayerUnbindingMoney() == 4321; }, "the server answers");
        EXPECT_FALSE(tour.shows("ui_login:57"));
    }

    void TearDown() override { tour.rig->log(); } // is full of complaints

    Tour tour{{.speed = 1, .peopled = false}};
};

} // namespace

TEST_P(Troubles, BeforeTheToken) { sufferOnTheWayIn(cmd::RequestLoginToken); }
TEST_P(Troubles, BeforeTheServerList) { sufferOnTheWayIn(cmd::RefreshServerList); }
TEST_P(Troubles, BeforeTheLogIn) { sufferOnTheWayIn(cmd::Login); }
TEST_P(Troubles, BeforeThePlayerInformation) { sufferOnTheWayIn(cmd::RefreshPlayerInfo); }

TEST_P(Troubles, InTheRunningGame) {
    suffer();
    carryOnUntil(gameStands, "the game stands");
    expectAnswers();
}

TEST_P(Troubles, InABattle) {
    BattlePlayer general(tour);
    const int64_t fight =
        general.besiege({.attacker = Name, .army = {{30101, 9000}}, .garrison = {{30101, 9000}}});
    general.enter(fight);
    suffer();
    carryOnUntil([] { return BattlePlayer::isIn(FightLayer::Acting); }, "the next turn is played");
    if (tour.faults()) return;
    general.watch();
    general.expectTheServersLine(fight);
}

using LongAbsence = Troubles;
TEST_F(LongAbsence, ABattleThatEndedMeanwhileGivesTheGameBack) {
    BattlePlayer general(tour);
    general.enter(general.besiege({.attacker = Name, .army = {{30101, 9000}}, .garrison = {{30101, 10}}}));
    tour.leave(3600);
    carryOnUntil([&] { return !tour.shows("ui_combat_field"); }, "the field goes");
    carryOnUntil(gameStands, "the game stands");
    expectAnswers();
}

TEST_P(Troubles, InTheChat) {
    const std::string chat = "ui_mail:4441/4620/";
    tour.tap("ui_chat:4566");
    suffer();
    carryOnUntil([&] { return hub().game->loggedIn && !tour.shows(Box); }, "he is back");
    tour.run(3);
    Fellow bob(tour.server, "Bob");
    tour.type(chat + "4511/4513/4514", "Still there?");
    tour.tap(chat + "4511/3");
    tour.run(3);
    EXPECT_TRUE(bob.heard("Still there?"));
}

INSTANTIATE_TEST_SUITE_P(, Troubles, testing::Values(LineCut, ServerSilent, GoneAndBack, Background),
                         [](const auto& info) { return TroubleNames[info.param]; });
