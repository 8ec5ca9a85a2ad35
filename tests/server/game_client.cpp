/*
 * Runs the real client code against a LocalServer in one process: registration, token, login, a
 * new player, a heartbeat, then the loss and return of the server. Two netCalls hooks tie them
 * together: findServer leads to the current port, and handleAnswer files each answer's body under
 * its command id, where await picks it up.
 */
#include "support/LocalServer.h"
#include "support/Scratch.h"
#include "support/TestPeer.h"

#include "engine/core/clock.h"
#include "engine/core/store.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <map>

// The game's own client on the local server, which goes and comes back; both live in the test's time.
TEST(GameClient, StaysThroughTheLossOfItsServer) {
    const Scratch folder;
    eng::files::setWritable(folder.path);
    eng::store::setInt("serverid", 1);
    LocalServer server(folder.path + "/world");
    int port = server.port();
    // The port is captured by reference, so it must be read again after server.start() and before
    // Reconnect.
    netCalls.findServer = [&](int, NetCalls::Address& address) {
        address = {"127.0.0.1", port};
        return true;
    };

    std::map<int, Json::Value> answers;
    // A refused answer fails the test here, even if nobody awaits it.
    netCalls.handleAnswer = [&](LoginPresenter& game, const BaseResponse& answer) {
        EXPECT_EQ(answer.GetCommandStatus(), 1) << answer.GetCommandId();
        answers[answer.GetCommandId()] = answer.GetCommandBody();
        game.ready = true;
        if (answer.GetCommandId() == cmd::Ping) game.unansweredHeartbeats = 0;
    };
    const auto game = LoginPresenter::CreatePresenter();
    // Server and client clocks advance in equal quarter seconds; 0.25 is exact in binary, so 20.25
    // gives 81 steps.
    const auto pass = [&](float seconds) {
        for (; seconds > 0; seconds -= 0.25f) {
            server.pass(0.25);
            eng::clk::fake(server.now / 1000.);
            game->Run(0.25f);
        }
    };
    // Run(0) handles answers without letting game time pass. The answer is erased, so awaiting the
    // same command again needs a new one.
    const auto await = [&](int command) {
        EXPECT_TRUE(soon([&] { return game->Run(0), answers.contains(command); })) << command;
        const Json::Value body = answers[command];
        answers.erase(command);
        return body;
    };

    CMainLoop::CreateInstace()->account = "Tester";
    CMainLoop::CreateInstace()->password = "secret";
    game->connection = Connection::GetConnection("127.0.0.1", port, 1); // in the account server's role
    ASSERT_EQ(game->connection->OpenAsync(), 1);
    game->RegisterNewuser("Tester", "secret", "0000", 1);
    await(cmd::RegisterNewuser);
    game->RequestLoginToken("Tester", "secret");
    // The hook merely stores bodies, so the test itself must hand token, player id and login state
    // to the client.
    game->token = await(cmd::RequestLoginToken)["lt"].asString();
    game->tokenReceived = true;
    game->RefreshServerList();
    EXPECT_EQ(await(cmd::RefreshServerList)["sl"].size(), 1u);
    game->Disconnect();

    ASSERT_EQ(game->Login("Tester", "secret", false), 1);
    EXPECT_FALSE(await(cmd::Login)["aexist"].asBool());
    game->NewUser("Tester", 1, 1);
    const int64_t player = await(cmd::NewUser)["PLAYER_ID"].asInt64();
    ASSERT_GT(player, 0);
    QV7UserDataSys::GetInstance()->GetSelfInfo()->setPlayerID(player);
    game->loggedIn = true;
    pass(20.25f);
    EXPECT_EQ(await(cmd::Ping)["stime"].asInt64(), server.now);
    game->RefreshPlayerInfo(0);
    const Json::Value city = await(cmd::RefreshPlayerInfo)["citylit"][0];

    server.stop();
    EXPECT_TRUE(soon([&] { return !game->connection->IsUsable(); }));
    EXPECT_EQ(game->BuildTech(1, 1), 0);
    game->Reconnect(true);
    EXPECT_TRUE(soon([&] { return game->Run(0), !game->connection->IsUsable(); }));

    server.start();
    port = server.port();
    EXPECT_EQ(game->Reconnect(true), 1);
    // No Login is sent by the test here; Reconnect has to cause it.
    EXPECT_EQ(await(cmd::Login)["PLAYER_ID"].asInt64(), player);
    game->loggedIn = true;
    game->RefreshPlayerInfo(0);
    EXPECT_EQ(await(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"], city["cityid"]);
    game->connection.reset();
}
