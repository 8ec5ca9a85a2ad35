/*
 * A Connection is run here against a test server on a real socket, along with the parts it leans
 * on: the bookkeeping of open orders, the response types, the game context and the ring buffer.
 * The server's bytes are cut into lines, decoded and queued until GetResponse takes them; requests
 * go the other way through SendCommandAsync. The callbacks in netCalls are shared by the whole
 * program, so a test that sets them clears them before the locals or the fixture they capture are
 * gone.
 */
#include "support/TestPeer.h"

#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/BaseCommand.h"
#include "game/net/BaseResponse.h"
#include "game/net/Encryptor.h"
#include "game/net/LoginResponse.h"
#include "game/net/NetCalls.h"

#include <boost/make_shared.hpp>
#include <random>
#include <sys/socket.h>

namespace {

std::string line(int id) {
    return Encryptor::GetInstance().AnswerLine("{\"CMD_ID\":" + std::to_string(id) + "}");
}

class Connecting : public testing::Test {
protected:
    // The numbers of the next answers.
    std::vector<int> answers(size_t count) {
        // The list lives outside the predicate, so answers from one pass still count in the next.
        // Each pass empties the queue, so the result may hold more than was asked for, and
        // comparing whole lists shows surplus answers too.
        std::vector<int> ids;
        soon([&] {
            while (const auto answer = connection->GetResponse()) ids.push_back(answer->GetCommandId());
            return ids.size() >= count;
        });
        return ids;
    }
    int request() { return connection->SendCommandAsync(boost::make_shared<BaseCommand>(cmd::Ping)); }
    // The server has gone, or the client has given it up: nothing is sent any more.
    bool isLost() {
        // The order matters: until the connection is unusable, a request could still be accepted.
        return soon([&] { return !connection->IsUsable(); }) && !request() &&
               log.says("Connection has been closed by server!");
    }

    // Members are built in this order and destroyed in reverse: the connection needs the peer to
    // exist first, and the log outlives both.
    const Log log;
    TestPeer peer;
    boost::shared_ptr<Connection> connection = peer.connect();
};

} // namespace

TEST_F(Connecting, LinesArriveHoweverTheyAreCut) {
    const std::string three = line(30) + line(49) + line(41);
    std::mt19937 random(1);
    for (int round = 0; round < 20; ++round) {
        for (size_t at = 0; at < three.size();) {
            // Round 0 sends single bytes, round 19 pieces of 1 to 191 bytes, so cuts fall inside
            // headers, payloads and between lines.
            const size_t piece = 1 + random() % (1 + 10 * round);
            peer.send(std::string_view(three).substr(at, piece));
            at += piece;
        }
        ASSERT_EQ(answers(3), (std::vector{30, 49, 41})) << round;
    }
}

TEST_F(Connecting, JunkDelaysNothing) {
    const std::string frame = line(30).substr(1);
    // Lines without a leading '!' or with three or five fields yield no answer. The doubled '!'
    // only adds an empty field, so that frame still counts as four.
    peer.send("\r\n\n{\"CMD_ID\":31}\n!\n!1!2!3\n!1!2!3!4!5\nGET / HTTP/1.1\r\n!!" + frame + '\n' + line(49));
    EXPECT_EQ(answers(2), (std::vector{30, 49}));
    // A frame whose text can't be had is an answer to nothing.
    peer.send("!x!y!z!payload\n!71!62!0!AAAA\n" + Encryptor::GetInstance().AnswerLine("{\"CMD_ID\":30") +
              Encryptor::GetInstance().AnswerLine("[30]") + line(49));
    // The four broken frames have the right number of fields, so each yields an answer with number
    // 0: bad lengths, a bad payload, JSON cut short, and JSON that is no object.
    EXPECT_EQ(answers(5), (std::vector{0, 0, 0, 0, 49}));
}

TEST_F(Connecting, LongestLine) {
    std::string text(100000, '\0');
    std::mt19937 random(1);
    // Random letters pack badly, which keeps the payload itself long.
    for (char& letter : text) letter = 'a' + random() % 26;
    std::string longest =
        Encryptor::GetInstance().AnswerLine("{\"CMD_ID\":49,\"CMD_BODY\":\"" + text + "\"}");
    // The filling goes in before the newline and brings the line to exactly 204800 bytes with it.
    // As many bytes without a newline, sent below, end the connection.
    longest.insert(longest.size() - 1, 204800 - longest.size(), '!'); // empty fields count for nothing
    for (int i = 0; i < 50; ++i) {                                    // often round the ring
        peer.send(longest);
        ASSERT_EQ(answers(1), std::vector{49});
    }
    peer.send(std::string(204800, 'x'));
    EXPECT_TRUE(isLost());
    EXPECT_TRUE(log.says("a line without an end"));
}

TEST_F(Connecting, FloodIsGivenUp) {
    const std::string many = [] {
        std::string lines;
        while (lines.size() < 100000) lines += line(29);
        return lines;
    }();
    // Nobody takes answers meanwhile, so they pile up until the client gives up; the count only
    // bounds the loop.
    for (int i = 0; i < 100 && connection->IsUsable(); ++i) peer.send(many);
    EXPECT_TRUE(isLost());
    EXPECT_TRUE(log.says("too many answers"));
    EXPECT_EQ(connection->GetResponse()->GetCommandId(), 29); // what came before is there, whole
    // Clearing the pipe drops raw bytes, not answers already decoded.
    connection->ClearPipe();
    EXPECT_EQ(connection->GetResponse()->GetCommandId(), 29);
}

TEST_F(Connecting, ServerGoesInTheMiddleOfALine) {
    peer.send(line(30) + line(49).substr(0, 20));
    peer.close();
    EXPECT_TRUE(isLost());
    EXPECT_EQ(answers(1), std::vector{30});
    // IsConnected stays true after the server has gone; IsUsable is what tells that the line is
    // dead.
    EXPECT_TRUE(connection->IsConnected());
}

TEST_F(Connecting, ALostOrderIsToldOnceAndWhetherItWentOut) {
    std::vector<bool> lost;
    netCalls.orderLost = [&](bool wentOut) { lost.push_back(wentOut); };
    // Nothing is expected to listen on port 1, so what is sent to this connection never goes out.
    const auto nobody = Connection::GetConnection("127.0.0.1", 1, 1);
    nobody->OpenAsync();
    for (const auto& line : {connection, nobody})
        for (const auto command : {cmd::TroopMove, cmd::BuyItem, cmd::RefreshData})
            line->SendCommandAsync(boost::make_shared<BaseCommand>(command));
    EXPECT_TRUE(connection->hasSentOrder());
    EXPECT_FALSE(nobody->hasSentOrder());
    // This runs inside Disconnect, before the open order is given up.
    netCalls.sayOffline = [&] { EXPECT_TRUE(connection->hasSentOrder()) << "who leaves hears of it, too"; };
    connection->Disconnect(true);
    EXPECT_TRUE(soon([&] { return nobody->GetResponse(), !nobody->IsUsable(); }));
    // Each connection had several requests waiting but reports once: true for the one that reached
    // the server, false for the other.
    EXPECT_EQ(lost, (std::vector{true, false}));
    // The fixture's connection outlives the local list, so the callback must not stay behind.
    netCalls = {};
}

TEST(OpenOrders, EndWithTheirOwnAnswerOrThatToALaterRequest) {
    using namespace cmd;
    // RefreshData is answered under 49 and BuildArmy under 32. After 49, 32, 49 are sent, the
    // first 49 heard settles only the first request; a second belongs to the third and so closes
    // the order it passed over.
    const std::string data = R"({"CMD_ID":49})", army = R"({"CMD_ID":32})";
    const struct {
        const char* what;
        std::vector<int32_t> sent;
        std::vector<std::string> heard;
        // Whether an order is still waiting once everything in heard has been taken in.
        bool open;
    } rows[] = {
        {"its own", {RefreshData, BuildArmy, RefreshData}, {data, army}, false},
        {"a late one to the request before it", {RefreshData, BuildArmy, RefreshData}, {data}, true},
        {"to the request behind it", {RefreshData, BuildArmy, RefreshData}, {data, data}, false},
        {"to the first of two", {BuildArmy, BuildArmy}, {army}, true},
        {"a failure under another number",
         {BuildArmy},
         {R"({"CMD_ID":0,"CMD_STATUS":2,"CMD_BODY":{"invalidcid":32}})"},
         false},
        {"news, which may come unasked", {BuildArmy, Ping}, {R"({"CMD_ID":29})"}, true},
        {"somebody else's line", {Chat}, {R"({"CMD_ID":28,"CMD_BODY":{"PLAYER_ID":8}})"}, true},
        {"the own line", {Chat}, {R"({"CMD_ID":28,"CMD_BODY":{"PLAYER_ID":7}})"}, false},
        {"a refused line", {Chat}, {R"({"CMD_ID":28,"CMD_STATUS":2})"}, false},
    };
    // Chat answers reach everybody, so the player's number decides whose line it was. It must be
    // set before the rows run.
    QV7UserDataSys::GetInstance()->GetSelfInfo()->setPlayerID(7);
    for (const auto& row : rows) {
        OpenOrders orders;
        for (const int32_t command : row.sent) orders.sent(command);
        for (const std::string& text : row.heard) {
            BaseResponse answer;
            answer.Read(text);
            orders.heard(answer);
        }
        EXPECT_EQ(orders.any(), row.open) << row.what;
        // giveUp tells whether something was open and forgets it, so any has to be asked before
        // and a second call gives false.
        EXPECT_EQ(orders.giveUp(), row.open) << row.what;
        EXPECT_FALSE(orders.giveUp()) << row.what;
    }
}

TEST_F(Connecting, SilentServerHoldsNobodyUp) {
    class Long : public BaseCommand {
    public:
        Long() : BaseCommand(cmd::SendMail) { AddCommandBody("mcontent", std::string(8 << 20, 'x')); }
    };
    // It never reads: the line can't be sent whole, and the connection is closed.
    EXPECT_EQ(connection->SendCommandAsync(boost::make_shared<Long>()), 1);
    // The 1 above means only that the command was accepted, not that it arrived; the next request
    // gets 0.
    EXPECT_FALSE(connection->IsConnected());
    EXPECT_EQ(request(), 0);
}

TEST_F(Connecting, ClosingWhileSayingGoodbye) {
    // The callback runs within Disconnect, closes the connection again and drops the fixture's
    // pointer, so Disconnect must bear both. The request made first still reaches the peer.
    netCalls.sayOffline = [this] {
        EXPECT_EQ(request(), 1);
        connection->Disconnect(false); // as a failed send does
        connection.reset();
    };
    connection->Disconnect(true);
    EXPECT_EQ(peer.request()["CMD_ID"].asInt(), 29);
    netCalls = {};
}

TEST_F(Connecting, StrayLinesAreLoggedUnlessTheyHoldASecret) {
    peer.send("no frame %s\n{\"CMD_BODY\":{\"lt\":\"hush\"}}\n" + line(30));
    // Lines are handled in order, so once 30 is here both stray lines have been dealt with, and
    // the missing "hush" means something. The %s must be logged as plain text.
    EXPECT_EQ(answers(1), std::vector{30});
    EXPECT_TRUE(log.says("decoded response:no frame %s"));
    EXPECT_FALSE(log.says("hush"));
}

TEST_F(Connecting, ReconnectsWithoutAReceiver) {
    peer.close();
    ASSERT_TRUE(isLost());
    TestPeer other;
    connection->ConnectHost("127.0.0.1", other.port());
    // Ports end at 65535, so this call changes nothing and Reconnect goes to the other peer.
    connection->ConnectHost("127.0.0.1", 65536);
    ASSERT_EQ(connection->Reconnect(), 1);
    other.accept();
    EXPECT_EQ(request(), 1);
    EXPECT_EQ(other.request()["CMD_ID"].asInt(), 29);
    connection->GetSendPipe().AddRecord("piped\n\r\n");
    {
        // Leaving the scope asks the thread to stop and joins it, so nothing else is sending when
        // the heartbeat goes out.
        const std::jthread sender([&](std::stop_token stop) { connection->SendThreadFunc(stop); });
        EXPECT_TRUE(other.line().starts_with("piped"));
    }
    connection->SendHeartBeat();
    request();
    EXPECT_TRUE(other.line().starts_with("\xff\r\n"));
    connection->Disconnect(false); // with no thread to wait for
}

TEST_F(Connecting, AFailedDatagramStopsRequestsButLeavesTheLineOpen) {
    connection->Reconnect(); // no receiver that would notice first
    connection->datagramMode = true;
    // With the writing side shut, the next send fails while the socket itself stays open. That
    // request still returns 1; only the one after it is refused.
    shutdown(connection->GetSendSocket(), SHUT_WR);
    EXPECT_EQ(request(), 1);
    EXPECT_TRUE(connection->IsConnected());
    EXPECT_EQ(request(), 0);
}

TEST(Answer, OfTheLogInHasAnErrorUnlessItsCodeIsZero) {
    // Only the number 0 means success; the string "0" and a body that is no object count as
    // errors.
    const std::pair<std::string, bool> cases[] = {
        {R"({"ecode":0})", false}, {R"({"ecode":3})", true}, {R"({"ecode":"0"})", true}, {"7", true}};
    for (const auto& [body, hasError] : cases) {
        const auto answer = ResponseFactory::CreateResponse(
            Encryptor::GetInstance().AnswerLine(R"({"CMD_ID":26,"CMD_BODY":)" + body + "}"));
        // The cast isn't checked at run time and relies on number 26 giving a LoginResponse.
        EXPECT_EQ(boost::static_pointer_cast<LoginResponse>(answer)->HasError(), hasError) << body;
    }
}

TEST(GameContext, StampsThePlayerWithTheTimeOfHisLogIn) {
    GameContext context;
    // strptime leaves fields its format doesn't name alone, so the seconds are 0 only because of
    // the braces.
    std::tm landing{};
    strptime("6 June 1944, 6:30", "%d %B %Y, %H:%M", &landing);
    context.SetServerTime(landing);
    EXPECT_EQ(context.GetServerTimestamp(), "1944-06-06 06:30:00");
    EXPECT_EQ(context.GetEncryptTimestamp(), "");
    context.player = boost::make_shared<GameContext::Player>();
    context.player->id = 7;
    EXPECT_EQ(context.GetEncryptTimestamp(), "7-1944-06-06 06:30:00");
}

TEST(Pipe, IsWrittenAndReadInPlaceAcrossItsEnd) {
    STDPipe pipe;
    size_t length = STDPipe::SmallestSize;
    EXPECT_FALSE(pipe.PrepareMsg(length)) << "one byte stays free";
    // PrepareMsg may change the length it is given, so the amount is also kept in a constant.
    // Writing and reading that much leaves both positions two bytes before the ring's end.
    const size_t most = length = STDPipe::SmallestSize - 2;
    ASSERT_EQ(pipe.ConfirmAddMsg(pipe.PrepareMsg(length), most), 0);
    ASSERT_EQ(pipe.ReturnMsgBuff(pipe.GetData(length = most), most), 0);

    const auto write = [&](std::string_view bytes) {
        size_t room = bytes.size();
        uint8_t* place = pipe.PrepareMsg(room);
        std::ranges::copy(bytes, place);
        // Only the place PrepareMsg handed out can be confirmed; a refused try leaves it valid.
        EXPECT_EQ(pipe.ConfirmAddMsg(place + 1, bytes.size()), -1);
        EXPECT_EQ(pipe.ConfirmAddMsg(place, bytes.size()), 0);
        return room;
    };
    // A record is a four-byte length, lowest byte first, and its text. The length 2 is split here:
    // two bytes fit before the end, the other two go to the start.
    EXPECT_EQ(write({"\2\0", 2}), 2u);
    write({"\0\0o", 3});
    std::string record;
    EXPECT_FALSE(pipe.TakeRecord(record)) << "half a record waits for its rest";
    const uint8_t* waiting = pipe.GetData(length = 5);
    // Five bytes wait, but only the two before the end lie in one piece. Giving back three is
    // refused and consumes nothing, so the record is still whole below.
    EXPECT_EQ(length, 2u);
    EXPECT_EQ(pipe.ReturnMsgBuff(waiting, 3), -3);
    write("k");
    ASSERT_TRUE(pipe.TakeRecord(record));
    EXPECT_EQ(record, "ok");
}

TEST(Connection, UnknownServerIsTheLobby) {
    // Host and port count only together: an empty host discards port 4000 as well, and port 0
    // discards the host.
    EXPECT_EQ(Connection::GetConnection("", 4000, 1)->GetPort(), 18001);
    EXPECT_NE(Connection::GetConnection("example", 0, 1)->GetHost(), "example");
    const auto nobody = Connection::GetConnection("127.0.0.1", 1, 1);
    nobody->OpenAsync();
    // OpenAsync doesn't report the failure itself; it shows later, while GetResponse is being
    // called.
    EXPECT_TRUE(soon([&] { return nobody->GetResponse(), !nobody->IsUsable(); }));
}
