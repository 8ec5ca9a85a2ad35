/*
 * Plays the game's library inside a Java machine, against the server of a second game, the tour,
 * which runs in the test. The tour goes first: it finds where the widgets lie and turns them into
 * tap orders, which says then repeats until the machine writes the expected text. Later a scripted
 * peer takes over the port of the tour's server, to look into a single request.
 */
#include "engine/engine.h"
#include "game/net/CMainLoop.h"
#include "host/JavaMachine.h"
#include "support/TestPeer.h"
#include "support/Tour.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace {

// The order to tap a widget, found by tapping it in the tour's own game.
std::string rehearse(Tour& tour, const std::string& place) {
    tour.opens(place);
    tour.run(1);
    eng::Widget* widget = tour.at(place);
    if (!widget) return "";
    // Taken before the tap, which may close the widget. The order holds shares of the screen, with
    // y from the top: a middle at (240, 160) on 960x640 becomes 0.25 and 0.75, which fits a window
    // of any size.
    const eng::Point middle = eng::middleOf(widget);
    const eng::Size screen = eng::Stage::designSize();
    tour.tap(place);
    return "tap " + std::to_string(middle.x / screen.w) + " " + std::to_string(1 - middle.y / screen.h);
}

} // namespace

TEST(JavaMachine, PlaysTheLibraryAndServesIt) {
    const Scratch home;
    Tour tour(
        {.home = home.path, .peopled = false, .repeatable = false}); // its server serves the machine too
    tour.enterGame();
    const std::vector<std::string> buy{rehearse(tour, "ui_hud:1500"),
                                       rehearse(tour, "ui_monthcard:10000/6000")};
    hub().restartGame(false);
    const std::vector<std::string> enter{rehearse(tour, "ui_login:57/#startmenu/#startgame"),
                                         rehearse(tour, "ui_login:57/20")};
    hub().pause();
    tour.server.with("Ada", [](server::Game& game, server::Player& ada) {
        constexpr int Technology = 20702;
        ada.ptlist.push_back(
            {game.world.newId(), game.now(), game.now() + 3'600'000, TimerResearch, Technology, ada.uccid});
    });

    const int port = tour.server.port();
    // Set before the machine starts, because it inherits the environment.
    setenv("XDG_DATA_HOME", home.path.c_str(), true); // of a game without options
    JavaMachine java({"--server", "127.0.0.1:" + std::to_string(port), "--package", packageFolder(),
                      "--writable", home.path, "--headless", "--window", "320x180"});
    // Each wait begins behind the last text found, so these lines must stay in the order of the
    // output.
    ASSERT_TRUE(java.says("the game refused null: 1"));
    ASSERT_TRUE(java.says("the game refused [null]: 2"));
    ASSERT_TRUE(java.says("loading game resource", enter));
    ASSERT_TRUE(java.says("no news waits"));
    ASSERT_TRUE(java.says("news of kind 5 waits"));

    ASSERT_TRUE(java.says("paid 4.99 for Month Card", buy));
    ASSERT_TRUE(java.says("\"uiindex\":85")) << "the game asks what was bought";

    java.tell("pause");
    ASSERT_TRUE(java.says("pause!!!"));
    tour.server.stop();
    TestPeer server(port);
    server.awaitWords(); // the game calls the fight server too, and either may come first
    // Java holds the medal as two chars, so the token also tries the way from Java's strings to
    // UTF-8.
    java.tell("token Grüße 将军 🎖");
    java.tell("resume");
    ASSERT_TRUE(java.says("resume!!!"));
    server.accept();
    EXPECT_EQ(server.request()["CMD_BODY"]["ctoken"], "Grüße 将军 🎖");

    EXPECT_EQ(java.end(), 0);
    EXPECT_THAT(java.output, HasSubstr("the game refused a second start: 1"));
    // After end the output is complete, so a text missing here was not written at any time in the
    // run.
    EXPECT_THAT(java.output, Not(HasSubstr("was not found"))) << "of a method of the host";
    EXPECT_THAT(java.output, Not(HasSubstr("WARNING"))) << "of the machine's checks";
}
