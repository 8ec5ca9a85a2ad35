/*
 * Follows the start menu from the account server's answers to the choice of a game server, the
 * news and the log-in. The tests play the server: tell fills the two lists and then reports them
 * complete, and netCalls.findServer is replaced to count attempts. The way in appears only after
 * both reports, and the chosen server is kept through UI_Setting.
 */
#include "game/net/NetCalls.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/start/UI_Login.h"
#include "support/Shell.h"

#include <gtest/gtest.h>

namespace {

const std::string enter = "ui_login:57/20", server = "ui_login:57/40", news = "ui_login:57/50";

// The start menu after the account server has answered.
class LogIn : public testing::Test {
protected:
    LogIn() {
        CommmonOp::FinishOpeningAnimation();
        UI_Warning::getInstance()->LoadWarning();
        login.showmenu();
        login.runstartmenu();
        shell.run(2.5);
        login.updateSuccess();
    }
    void tell(const std::map<int, int>& stateOfServer, int noticeCount = 0) {
        // Both lists are emptied first, as a test may call tell several times, and the reports
        // come last, when the lists are full.
        login.clearServerList();
        login.clearLoginNoticeList();
        for (const auto& [id, state] : stateOfServer) {
            UI_Login::Server entry;
            entry.id = id;
            entry.name = "Server" + std::to_string(id);
            entry.state = state;
            login.addServerList(entry);
        }
        for (int i = 1; i <= noticeCount; ++i)
            login.addLoginNoticeList({i, "Notice " + std::to_string(i), "..."});
        login.refreshServerListSuccess();
        login.refreshLoginNoticeListSuccess();
        shell.run(0.6);
    }
    bool canEnter() { return dynamic_cast<eng::Button*>(shell.at(enter))->usable(); }

    Shell shell;
    UI_Login& login = *UI_Login::getInstance();
};

} // namespace

TEST_F(LogIn, WaitsForServersAndNewsInWhateverOrder) {
    // The reverse of the order in tell: the first report alone must not show the way in.
    login.refreshLoginNoticeListSuccess();
    EXPECT_FALSE(shell.at(enter)->visible());
    login.refreshServerListSuccess();
    EXPECT_TRUE(shell.at(enter)->visible());
}

TEST_F(LogIn, OffersTheStoredServerElseTheNewest) {
    // With 0 stored, the highest id is offered. A stored server is kept as long as it is listed,
    // even in state 4, where the button is locked; state 3 still lets the player in.
    const struct {
        int stored;
        std::map<int, int> servers;
        int chosen;
        bool open;
    } cases[] = {{0, {{1, 1}, {2, 1}, {5, 1}}, 5, true},
                 {2, {{1, 1}, {2, 3}, {5, 1}}, 2, true},
                 {1, {{1, 4}, {2, 1}}, 1, false},
                 {9, {{1, 1}, {2, 1}}, 2, true},         // it has left the list
                 {2, {{1, 1}, {2, 1}, {9, 1}}, 9, true}, // and is back
                 {9, {}, 9, true}};
    // The rows share one menu and their order matters. In the fourth, 9 is missing and 2 takes its
    // place; in the fifth, 9 is listed again and wins although 2 is stored. An empty list leaves
    // the stored id alone.
    for (const auto& [stored, servers, chosen, open] : cases) {
        UI_Setting::getInstance()->saveserverid(stored);
        tell(servers);
        EXPECT_EQ(UI_Setting::getInstance()->loadserverid(), chosen);
        // The last row lists no server, so there is no name to compare.
        if (servers.contains(chosen)) {
            EXPECT_EQ(shell.text(server + "/48"), std::to_string(chosen) + ". server");
        }
        EXPECT_EQ(canEnter(), open) << chosen;
    }
}

TEST_F(LogIn, ListedServerIsChosenByTwoTouches) {
    tell({{1, 1}, {2, 1}, {7, 1}});
    ASSERT_TRUE(shell.tap(server));
    shell.run(2);
    // The first touch picks the entry in the list; the second takes it over and closes the list.
    ASSERT_TRUE(shell.tap("ui_login:57/53/4445/51/2"));
    ASSERT_TRUE(shell.tap("ui_login:57/53/4720"));
    shell.run(0.6);
    EXPECT_EQ(login.selectedServer, 2);
    EXPECT_EQ(shell.text(server + "/48"), "2. server");
    EXPECT_FALSE(shell.shows("ui_login:57/53"));
}

TEST_F(LogIn, NewsIsReadToTheEndAndComesOnlyWhenThereIsSome) {
    tell({{1, 1}});
    EXPECT_FALSE(shell.shows(news));
    tell({{1, 1}}, 3);
    ASSERT_TRUE(shell.tap(news));
    shell.run(0.6);
    for (int i = 1; i <= 3; ++i) {
        // The same two paths serve for each notice: the button turns to the next one, and after
        // the third it closes the window.
        EXPECT_EQ(shell.text("ui_login:57/30000/10"), "Notice " + std::to_string(i));
        ASSERT_TRUE(shell.tap("ui_login:57/30000/50"));
    }
    shell.run(0.6);
    EXPECT_FALSE(shell.shows("ui_login:57/30000"));
    EXPECT_TRUE(shell.shows(enter));
}

TEST_F(LogIn, SilentServerIsAskedThreeTimes) {
    int asked = 0;
    // The comma counts the call and then returns false, so no server is ever found.
    netCalls.findServer = [&](int, auto&) { return ++asked, false; };
    const auto wait = [&](int ticks) {
        while (ticks--) login.run();
    };
    // ASSERT leaves only this lambda, not the test around it.
    const auto touchEnter = [&](double seconds) {
        shell.run(0.6);
        ASSERT_TRUE(shell.tap(enter));
        shell.run(seconds);
        ASSERT_TRUE(login.logInPending);
    };
    tell({{1, 1}});
    touchEnter(1);
    // One tick short of the 39 at which the menu gives up.
    wait(3 * 13 - 1);
    login.giveButtonsBack(); // he was let in, but has heard no more
    // A new attempt has to count from the start: had the 38 ticks been carried over, the first
    // tick of the next wait would end it.
    touchEnter(1);
    asked = 0;
    wait(3 * 13 - 1);
    EXPECT_TRUE(login.logInPending);
    // The counter was cleared after the touch had already sent the first request, so only the
    // repeats of the second and third round are counted.
    EXPECT_EQ(asked, 2) << "and once at first";

    login.logInPending = false; // he is refused
    login.enterGame();
    // Waits only 0.55 seconds instead of 1, and a single tick then ends the attempt with warning
    // 103. The count must stay at 2 even after the menu has come back.
    touchEnter(0.55);
    wait(1);
    EXPECT_FALSE(login.logInPending);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(103));
    shell.run(0.6);
    EXPECT_TRUE(shell.shows(enter));
    EXPECT_EQ(asked, 2) << "nothing goes out behind his back";
    // The replacement refers to the local counter, and netCalls outlives this test, so it is reset
    // here.
    netCalls = {};
}
