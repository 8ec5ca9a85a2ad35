#include "game/net/LoginPresenter.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_Login.h"
#include "support/Tour.h"

#include <gtest/gtest.h>

namespace {

class BrokenLine : public testing::Test {
protected:
    BrokenLine() { tour.enterGame(); }

    void cut() {
        port = tour.server.port();
        tour.server.stop();
        tour.expect("connect"); // fails, and the log says so
    }
    void mend() { tour.server.start(port); }
    void toTheStartButton() {
        hub().restartGame(false);
        tour.opens(Start);
    }
    void expectGame() {
        tour.until([] { return hub().game->loggedIn && hub().hud && hub().hud->isShown(); },
                   "the game stands", 45);
        tour.closes("ui_login");
    }

    static constexpr char Start[] = "ui_login:57/#startmenu/#startgame", Enter[] = "ui_login:57/20";
    Tour tour{{.peopled = false}};
    uint16_t port = 0;
};

} // namespace

TEST_F(BrokenLine, ARunningGameFindsItsServerAgainByItself) {
    cut();
    tour.run(25);
    EXPECT_FALSE(hub().game->loggedIn);
    mend();
    for (const char* chat : {"\"CMD_ID\":402", "\"CMD_ID\":406"})
        tour.expect(chat); // may be back before the game
    expectGame();
}

TEST_F(BrokenLine, BetweenTokenAndServerListGivesAButtonBack) {
    toTheStartButton();
    UI_Login::getInstance()->clearServerList();
    tour.tap(Start);
    tour.run(0.3); // the token is on its way
    cut();
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::NoAnswer); }, "the server is blamed");
    mend();
    tour.run(4);
    tour.takeUp();
    expectGame();
}

TEST_F(BrokenLine, AShortAbsenceBeforeTheFirstLoadDoesNotHideTheGame) {
    toTheStartButton();
    hub().DosetLogoutTime(eng::clk::sec());
    hub().DoSetReconFlag(true);
    tour.takeUp();
    expectGame();
}

TEST_F(BrokenLine, ARefusedReturnLeadsBackToTheStart) {
    tour.server.with([](server::Game& game) { game.world.accounts.clear(); });
    tour.expect("CMD_STATUS");
    hub().DoReconnet(true);
    tour.readBox();
    tour.opens(Start);
}
