/*
 * Breaks the line between the game and its server in several ways and checks that the player gets
 * back into the game or is left at a screen from which he can start anew. The fixture enters the
 * game before each test; cut() and mend() stop and restart the server, in that order, since mend()
 * needs the port that cut() has noted. Other tests keep the server running but silent, or put a
 * host in its place that answers nothing. The outcome is read from the screen, from the game's own
 * state and from what the server holds.
 */
#include "game/data/SocialChatMsgInfo.h"
#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_Login.h"
#include "support/GroupPlayer.h"
#include "support/TestPeer.h"

#include <ctime>
#include <fstream>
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
    void mend() {
        tour.server.start(port);
        for (const char* chat : {"\"CMD_ID\":402", "\"CMD_ID\":406"})
            tour.expect(chat); // may be back before the game
    }
    void toTheStartButton() {
        hub().restartGame(false);
        tour.opens(Start);
    }
    // Being logged in isn't enough: the HUD has to be shown too, and the log-in screen has to go.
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
    const std::function<int()> orders[] = {
        [] { return hub().DoTroopMove(nullptr, {1}, currentCityId(), 1, false); },
        [] { return hub().DoAutoTransport(currentCityId(), currentCityId(), 1, 0, 0, 0, 0); },
        [] { return hub().DoStartMining(currentCityId(), 1); },
    };
    for (const auto& send : orders) {
        // The count carries on from earlier warnings, so it is the difference that tells: one more
        // for each order that returns 0.
        const int spoken = UI_Warning::getInstance()->spoken;
        EXPECT_EQ(send(), 0);
        EXPECT_EQ(UI_Warning::getInstance()->spoken, spoken + 1) << "she hears that it didn't go out";
    }
    mend();
    expectGame();
}

TEST_F(BrokenLine, TakesNoWordsFromTheLeaderOfAGroup) {
    const std::string hall = "ui_zhengfudalou:", form = "ui_sendmail:64/";
    const int64_t eagles = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow"});
    tour.server.with([=](server::Game& game) {
        game.world.groups.at(eagles).cdesc = "We fly first";
        game.world.groups.at(eagles).cbulletin = "Muster on Sunday";
    });
    GroupPlayer(tour).openGroup();
    tour.tap("ui_guild_new:1/30");
    tour.tap(hall + "289");
    tour.tap(hall + "307/143/123/121");
    tour.type(form + "55", "The bridge");
    cut();
    // Waits until the game has noticed the break, so that the tap below meets a line already known
    // to be down.
    tour.until([] { return !hub().game->loggedIn; }, "the line is gone");
    tour.tap(form + "54");
    tour.hears(msg::NoAnswer);
    mend();
    expectGame();
    // Nothing is typed again, so the title must have outlasted both the failed sending and the new
    // log-in.
    tour.tap(form + "54");
    tour.closes("ui_sendmail");
    tour.run(0.5);
    tour.server.with("Marlow", [](server::Game&, server::Player& marlow) {
        ASSERT_FALSE(marlow.mails.empty());
        EXPECT_EQ(marlow.mails.back().mtitle, "The bridge");
    });

    tour.tap(hall + "144");
    tour.tap(hall + "307/288/274/250");
    tour.hears(msg::BoardSaved);
    tour.server.with([=](server::Game& game) {
        // The board was saved without any typing. Had the form lost the group's texts with the
        // line, saving it would have overwritten them here.
        EXPECT_EQ(game.world.groups.at(eagles).cdesc, "We fly first");
        EXPECT_EQ(game.world.groups.at(eagles).cbulletin, "Muster on Sunday");
    });
}

TEST_F(BrokenLine, BetweenTokenAndServerListGivesAButtonBack) {
    toTheStartButton();
    UI_Login::getInstance()->clearServerList();
    std::string* token = nullptr;
    // Emptied so that text in it proves that the server has issued a new token. As the server list
    // was cleared too, that is the moment between the two answers, and there the line is cut.
    tour.server.with([&](server::Game& game) { token = &game.world.accounts.begin()->second.token; });
    token->clear();
    tour.tap(Start);
    tour.until([=] { return !token->empty(); }, "the token is on its way");
    cut();
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::NoAnswer); }, "the server is blamed");
    mend();
    tour.run(4);
    tour.takeUp();
    expectGame();
}

// Whatever a server says after the log-in was given up, also one that had let the player in before its line
// broke.
TEST_F(BrokenLine, ALogInThatWasGivenUpDoesNotBeginTheGame) {
    const auto handleAnswer = netCalls.handleAnswer;
    // In the first round the server is silent from the tap on, so the log-in gets no answer. In
    // the second it lets the player in, falls silent and then loses the line, so it is the return
    // that gets no answer.
    for (const bool wasIn : {false, true}) {
        toTheStartButton();
        tour.tap(Start);
        tour.opens(Enter);
        tour.run(1);
        tour.server.silent = !wasIn;
        if (wasIn)
            netCalls.handleAnswer = [&](LoginPresenter& game, const BaseResponse& answer) {
                // The real handler goes first, as silence before it could keep the player from
                // being let in. It was copied above because this wrapper stands in its place until
                // the round ends.
                handleAnswer(game, answer);
                tour.server.silent = true;
            };
        tour.tap(Enter);
        if (wasIn) {
            tour.until([] { return hub().game->loggedIn; }, "he is let in");
            cut();
            mend();
        }
        tour.until([] { return UI_Warning::getInstance()->isShowing(msg::NoAnswer); },
                   "the server is blamed");
        netCalls.handleAnswer = handleAnswer;
        tour.server.silent = false;
        // Time for a late answer to arrive, now that the server speaks again; it must not move the
        // player on from the log-in.
        tour.run(25);
        EXPECT_TRUE(tour.shows(Enter)) << wasIn;
        EXPECT_FALSE(hub().game->loggedIn || tour.shows("ui_hud")) << wasIn;
    }
}

TEST_F(BrokenLine, AShortAbsenceBeforeTheFirstLoadDoesNotHideTheGame) {
    toTheStartButton();
    hub().DosetLogoutTime(eng::clk::sec());
    hub().DoSetReconFlag(true);
    tour.takeUp();
    expectGame();
}

// Signing out, or an order of the server, while an answer is awaited.
TEST_F(BrokenLine, ARestartOnTheWayInBeginsAnew) {
    for (const std::vector<std::string>& touches : {std::vector<std::string>{Start}, {Start, Enter}}) {
        toTheStartButton();
        for (const std::string& place : touches) {
            tour.opens(place);
            tour.run(1);
            // Only the last touch goes unanswered. With Start and Enter, Start still gets its
            // answer, without which Enter wouldn't open.
            tour.server.silent = place == touches.back();
            tour.tap(place);
        }
        tour.run(8); // most of its patience
        toTheStartButton();
        tour.server.silent = false;
        // Long enough for the request given up above to run out or be answered. Neither may show
        // up over the new start screen.
        tour.run(15);
        EXPECT_TRUE(tour.shows(Start)) << touches.back();
        EXPECT_FALSE(tour.shows("ui_register") || tour.shows("ui_questwarning")) << touches.back();
        tour.takeUp();
        expectGame();
    }
}

TEST_F(BrokenLine, ARefusedReturnLeadsBackToTheStart) {
    tour.server.with([](server::Game& game) { game.world.accounts.clear(); });
    tour.expect("CMD_STATUS");
    hub().DoReconnet(true);
    tour.readBox();
    tour.opens(Start);
}

// -- A host from which nothing comes back

// Seconds in which this thread neither worked nor waited for a processor.
static double standstill() {
    const auto seconds = [](clockid_t clock) {
        timespec now{};
        clock_gettime(clock, &now);
        return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
    };
    double worked = 0, waited = 0;
    // The second field is the time spent runnable but not running, in nanoseconds. The first is
    // read only to get past it, since the thread's clock gives the computing time.
    std::ifstream("/proc/thread-self/schedstat") >> worked >> waited;
    return seconds(CLOCK_MONOTONIC) - seconds(CLOCK_THREAD_CPUTIME_ID) - waited / 1e9;
}

TEST_F(BrokenLine, AHostThatSwallowsPacketsStopsNoFrame) {
    TestPeer host;
    host.jam();
    UI_Login* login = UI_Login::getInstance();
    const auto home = login->accountServer;
    // Points all three ports of the first server at the jammed host. The entry is copied before
    // the list is cleared, and is then the only one in it.
    const auto moveServers = [&] {
        UI_Login::Server entry = login->getServers().begin()->second;
        entry.port = entry.fport = entry.cport = host.port();
        login->clearServerList();
        login->addServerList(entry);
    };
    const auto callsGame = [] { return hub().game->connection && hub().game->connection->IsOpening(); };
    // Runs 25 seconds of game time in steps of 1/20, about 500, and returns the longest standstill
    // within one of them. With a nap of 10 ms after each step, the 20 seconds before a new call
    // take at least 4 true seconds, so a call that rings for three has ended by then and the gap
    // can be seen.
    const auto longestStop = [&] {
        constexpr int Nap = 10'000; // a call rings for three true seconds, and the game calls anew after 20
        double longest = 0;
        bool called = false, gaveUp = false;
        for (const double end = tour.rig->time() + 25; tour.rig->time() < end; usleep(Nap)) {
            // The nap sits in the loop's header, outside the two readings, or it would count as a
            // standstill itself.
            const double before = standstill();
            tour.rig->step(1, 1 / 20.);
            longest = std::max(longest, standstill() - before);
            called |= callsGame();
            // Counts only after a call was seen, so a run in which the game never called fails
            // too.
            gaveUp |= called && !callsGame();
        }
        EXPECT_TRUE(gaveUp);
        return longest;
    };
    const std::pair<const char*, std::function<void()>> rows[] = {
        {"in the game",
         [&] {
             moveServers();
             hub().DoReconnet(true);
             hub().DoFightCampaignOpen(1);
             hub().DoReconnectChat();
             hub().DoChat(0, "Anybody?", SocialChatMsgInfo::World, "");
         }},
        {"at the start button",
         [&] {
             login->accountServer = {"127.0.0.1", host.port()};
             toTheStartButton();
             tour.rig->tap(tour.at(Start));
         }},
        {"at the log-in",
         [&] {
             // The row before left the account server at the jammed host. Here the first tap needs
             // the real one to get as far as Enter, and only then are the game's servers moved.
             login->accountServer = home;
             toTheStartButton();
             tour.tap(Start);
             tour.opens(Enter);
             tour.run(1);
             moveServers();
             tour.rig->tap(tour.at(Enter));
         }},
    };
    for (const auto& [where, call] : rows) {
        // Starts above the limit so that there is at least one attempt, and stops at the first
        // quick one: after 0.3 and 0.05 there is no third, and 0.05 passes. A standstill that the
        // game itself causes would come back in all three.
        double least = 1;
        for (int attempt = 0; attempt < 3 && least > 0.1; ++attempt) { // a slow disk may have stopped one
            call();
            least = std::min(least, longestStop());
        }
        EXPECT_LT(least, 0.1) << where;
    }
    tour.expect("connect");
}
