/*
 * Plays the server, through a TestPeer, for a LoginPresenter and checks how it logs in, keeps a
 * line alive and comes back after losing one. Two kinds of time are kept apart: pass moves the
 * faked clock in quarter-second ticks, while Run(0) inside soon lets the network be served without
 * game time passing. Answers end in netCalls.handleAnswer, which sets the flags the presenter acts
 * on and notes the command ids in handled. The usual order is Login, accept, expectLogin, since
 * the request is read from the accepted connection.
 */
#include "support/TestPeer.h"

#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "engine/core/store.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/CommandId.h"
#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"

#include <filesystem>

namespace {

// A player with one account and one server, whose answers do what the game does with them.
class Login : public testing::Test {
protected:
    void SetUp() override {
        // POSIX writes the sign the other way round: JST-9 lies nine hours east of UTC, so
        // expectLogin finds a zone of 9 * 3600 = 32400 seconds whatever the machine's own zone is.
        setenv("TZ", "JST-9", 1);
        char folder[] = "/tmp/qv7_loginXXXXXX";
        eng::files::setWritable(mkdtemp(folder));
        eng::store::setInt("serverid", 3);
        eng::clk::fake(now);
        netCalls.findServer = [this](int id, NetCalls::Address& address) {
            address = {"127.0.0.1", peer.port()};
            return id == 3;
        };
        netCalls.handleAnswer = [this](LoginPresenter& game, const BaseResponse& answer) {
            handled.push_back(answer.GetCommandId());
            if (answer.GetCommandId() == cmd::Login) game.loggedIn = true;
            if (answer.GetCommandId() == cmd::Ping) game.unansweredHeartbeats = 0, game.ready = true;
        };
        hub.account = "Tester";
        hub.password = "secret";
        hub.hostToken = "host";
        game->token = "token";
        game->tokenReceived = true;
        QV7UserDataSys::GetInstance()->GetSelfInfo()->setPlayerID(7);
    }
    void TearDown() override {
        std::filesystem::remove_all(eng::files::writable());
        netCalls = {};
    }

    // Game time passes in the ticks of the main loop.
    void pass(float seconds) {
        // Quarters are exact in binary, so the count of ticks is exact too: pass(20.25f) makes 81.
        // The clock moves before Run, so a tick sees the time at its end.
        for (; seconds > 0; seconds -= 0.25f) {
            eng::clk::fake(now += 0.25);
            game->Run(0.25f);
        }
    }
    void accept() {
        peer.accept();
        EXPECT_TRUE(soon([this] { return game->Run(0), game->connection->IsConnected(); }));
    }
    void logIn() {
        EXPECT_EQ(game->Login("Tester", "secret", false), 1);
        accept();
        expectLogin();
    }
    void expectLogin() {
        const Json::Value request = peer.request();
        EXPECT_EQ(request["CMD_ID"], 26);
        EXPECT_EQ(request["CMD_BODY"]["uname"], "Tester");
        EXPECT_EQ(request["CMD_BODY"]["lt"], "token");
        EXPECT_EQ(request["CMD_BODY"]["ctoken"], "host");
        EXPECT_EQ(request["CMD_BODY"]["zone"], 9 * 3600);
        EXPECT_EQ(request["CMD_BODY"].size(), 6u);
        peer.answer(26, R"({"aexist":true,"PLAYER_ID":7})");
        EXPECT_TRUE(soon([this] { return game->Run(0), game->loggedIn; }));
    }
    void expectHeartbeat() {
        const Json::Value request = peer.request();
        EXPECT_EQ(request["CMD_ID"], 29);
        EXPECT_EQ(request["CMD_BODY"]["PLAYER_ID"], 7);
        EXPECT_EQ(request["CMD_BODY"].size(), 1u);
    }

    double now = 1700000000;
    TestPeer peer;
    boost::shared_ptr<LoginPresenter> game = LoginPresenter::CreatePresenter();
    CMainLoop& hub = *CMainLoop::CreateInstace();
    std::vector<int> handled;
};

} // namespace

TEST_F(Login, ColdStartHeartbeatLossAndReturn) {
    logIn();
    pass(20);
    EXPECT_TRUE(peer.isQuiet());
    pass(0.25f);
    expectHeartbeat();
    peer.answer(29, "{}");
    EXPECT_TRUE(soon([this] { return game->Run(0), !game->unansweredHeartbeats; }));

    game->ready = false; // a request is under way when the server goes in the middle of its answer
    peer.send("!71!62!0!u3e827b|3I9F");
    peer.close();
    // Run is left out of this wait, so nothing reconnects yet and it is the ticks of pass below
    // that have to act on the loss.
    EXPECT_TRUE(soon([this] { return !game->connection->IsUsable(); }));
    pass(1.25f); // a line that is known to be closed waits for no heartbeat
    EXPECT_FALSE(game->loggedIn);
    EXPECT_TRUE(game->ready);
    accept();
    expectLogin();
    pass(20.25f);
    expectHeartbeat();
    // The cut-off line never reached the handler, and the second heartbeat was left unanswered, so
    // 29 stands here once.
    EXPECT_EQ(handled, (std::vector{26, 29, 26}));
}

TEST_F(Login, WhoIsInBeforeTheFirstTickHasHisTwentySecondsToo) {
    game->Login("Tester", "secret", false);
    peer.accept();
    // Set by hand before the first Run, without any answer. The first tick must start the twenty
    // seconds and not take them as already over.
    game->loggedIn = true;
    EXPECT_TRUE(soon([this] { return game->Run(0), game->connection->IsConnected(); }));
    EXPECT_EQ(peer.request()["CMD_ID"], cmd::Login);
    EXPECT_TRUE(peer.isQuiet());
    pass(20.25f);
    expectHeartbeat();
}

TEST_F(Login, SilentServerIsCalledAgainUntilItLetsThePlayerIn) {
    logIn();
    pass(20.25f);
    expectHeartbeat();
    pass(30);
    EXPECT_TRUE(game->loggedIn);
    // The heartbeat went out after 20.25 seconds; 30 more without an answer are borne, and the
    // tick after them gives the player up.
    pass(0.25f);
    EXPECT_FALSE(game->loggedIn);
    accept(); // and says nothing to this log-in either
    pass(20.25f);
    accept();
    expectLogin();
    EXPECT_TRUE(game->loggedIn);
}

TEST_F(Login, WaitsForTokenAndServer) {
    game->tokenReceived = false;
    EXPECT_EQ(game->Login("Tester", "secret", false), 1);
    accept();
    EXPECT_TRUE(peer.isQuiet());
    game->tokenReceived = true;
    EXPECT_EQ(game->Login("Tester", "secret", false), 0); // on the open connection
    expectLogin();

    game->Disconnect();
    eng::store::setInt("serverid", 0);
    bool entered = false;
    netCalls.enterGame = [&] { entered = true; };
    // With server 0 stored and none selected there is nothing to connect to, so Login returns 0
    // and calls enterGame. Once selectedServer gives 3, which findServer knows, a connection is
    // opened.
    EXPECT_EQ(game->Login("Tester", "secret", false), 0);
    EXPECT_TRUE(entered);
    netCalls.selectedServer = [] { return 3; };
    EXPECT_EQ(game->Login("Tester", "secret", false), 1);
}

TEST_F(Login, AnswersMayDropTheConnection) {
    logIn();
    netCalls.handleAnswer = [this](LoginPresenter& game, const BaseResponse& answer) {
        handled.push_back(answer.GetCommandId());
        if (answer.GetCommandId() == 69) game.Disconnect();
        if (answer.GetCommandId() == 28) game.Reconnect(true);
    };
    handled.clear();
    peer.answer(49, "{}");
    peer.answer(28, "{}");
    peer.answer(30, "{}"); // belongs to the connection that is no more
    // Reconnect is called by the handler while Run is still handing out answers. What is left of
    // the old connection must be dropped, so two answers are all to wait for here, and the list at
    // the end shows that 30 never came.
    EXPECT_TRUE(soon([this] { return game->Run(0), handled.size() >= 2; }));
    accept();
    peer.answer(69, "{}");
    peer.answer(30, "{}");
    EXPECT_TRUE(soon([this] { return game->Run(0), !game->connection; }));
    game->Run(0);
    EXPECT_EQ(handled, (std::vector{49, 28, 69}));
}

TEST_F(Login, AbsenceClosesTheMenu) {
    int closed = 0;
    netCalls.closeMenu = [&] { ++closed; };
    logIn();
    game->Disconnect();
    EXPECT_EQ(game->logoutTime, int64_t(now));
    // The limit is 600 seconds after logoutTime: exactly 600 is no absence, 601 is one. now itself
    // does not move.
    eng::clk::fake(now + 600);
    game->Reconnect(true);
    EXPECT_FALSE(game->reconnectedAfterAbsence);
    game->loggedIn = true;
    eng::clk::fake(now + 601);
    game->Reconnect(true);
    EXPECT_TRUE(game->reconnectedAfterAbsence);
    EXPECT_EQ(closed, 1);
}

// One that tells nothing of the real server must not be asked for ever.
TEST_F(Login, DeadConnectionIsReplaced) {
    logIn();
    peer.close();
    EXPECT_TRUE(soon([this] { return !game->connection->IsUsable(); }));
    EXPECT_EQ(game->Login("Tester", "secret", false), 1);
    accept();
    expectLogin();
}

TEST_F(Login, AHostThatSwallowsPacketsStopsNoFrame) {
    peer.jam();
    const auto begun = std::chrono::steady_clock::now();
    for (int attempt = 0; attempt < 5; ++attempt) {
        game->Reconnect(true);
        game->Run(0.25f);
        EXPECT_TRUE(game->connection->IsOpening());
    }
    // Real time is measured, since the faked clock stands still here. Five attempts that each
    // blocked for 3 seconds would take 15 and break the limit of 10.
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(10)) << "five that wait take 15";
}
