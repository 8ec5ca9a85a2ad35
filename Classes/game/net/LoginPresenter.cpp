/*
 * Keeps the line to the server open and lets requests out onto it. Login and Reconnect pick the
 * server and open a connection; OnConnected then sends the log-in, provided the account server's
 * token is there. Run takes in the answers, sends heartbeats and calls Reconnect once the line has
 * closed or been silent too long. Send asks Pass about the connection, loggedIn and ready;
 * Reconnect sets ready again, so that a request lost with the old line doesn't block later ones.
 */
#include "game/net/LoginPresenter.h"

#include "engine/core/clock.h"
#include "engine/core/store.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/ServiceRecords.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/GameException.h"
#include "game/net/NetCalls.h"
#include "game/net/Requests.h"

namespace {

// In seconds. The second is longer, so an unanswered heartbeat is followed by another after 20,
// and the line is given up after 30.
constexpr float HeartbeatEvery = 20, HeartbeatMissed = 30;
constexpr float ShortestLine = 1; // seconds: a server that hangs up at once isn't called every tick
constexpr int64_t LongAbsence = 600;

class LoginCommand : public BaseCommand {
public:
    LoginCommand(const std::string& uname, const std::string& lt, const std::string& ctoken)
        : BaseCommand(cmd::Login) {
        if (uname.empty()) throw GameException(GameException::BadParameter, "Bad parameter:username");
        AddCommandBody("uname", uname);
        AddCommandBody("lt", lt);
        if (!ctoken.empty()) AddCommandBody("ctoken", ctoken);
        AddCommandBody("type", 1);
        AddCommandBody("local", 1);
        // Seconds east of UTC, daylight saving included: 7200 for UTC+2.
        AddCommandBody("zone", int(eng::clk::local(eng::clk::sec()).tm_gmtoff)); // his days begin there
    }
};

class PingCommand : public PlayerCommand {
public:
    PingCommand() : PlayerCommand(cmd::Ping) {}
};

} // namespace

// Answers 1 only when it starts to open a connection. On an open one the log-in goes out as well,
// but the answer is 0.
int LoginPresenter::Login(const std::string& account, const std::string& password, bool reconnect) {
    if (!HasConnection()) {
        int server = eng::store::getInt("serverid");
        if (!server) server = netCalls.selectedServer();
        NetCalls::Address address;
        if (!netCalls.findServer(server, address)) {
            netCalls.enterGame();
            return 0;
        }
        connection = Connection::GetConnection(address.host, address.port, 1);
    }
    reconnects = reconnect;
    this->account = account;
    this->password = password;
    const bool wasOpen = connection->IsConnected();
    // Relies on a new connection not being usable before OpenAsync.
    if (!wasOpen && connection->IsUsable()) return 0; // an earlier log-in waits for it to open
    connection->OpenAsync();
    OnConnected();
    return !wasOpen;
}

void LoginPresenter::OnConnected() {
    // The password must be there but isn't sent; the token goes instead. A call before the token
    // has arrived does nothing, so another is needed afterwards.
    if (account.empty() || password.empty() || !tokenReceived || !connection) return;
    connection->SendCommandAsync(
        boost::make_shared<LoginCommand>(account, token, CMainLoop::CreateInstace()->hostToken));
}

int LoginPresenter::Reconnect(bool reconnect) {
    // Must come before loggedIn is cleared below. With logoutTime 1000, a return at 1600 is still
    // short, one at 1601 is long.
    if (loggedIn && !netCalls.isInIntroduction() && !netCalls.isLoading() &&
        eng::clk::sec() - logoutTime > LongAbsence) {
        netCalls.closeMenu();
        reconnectedAfterAbsence = true;
    }
    reconnects = reconnect;
    if (connection) connection->Disconnect(false);
    connection.reset();
    // Or-ed, because at a second try loggedIn is already false and comingBack must last until Run
    // sees the log-in.
    comingBack |= std::exchange(loggedIn, false);
    heartbeatTimer = 0;
    ready = true;
    unansweredHeartbeats = 0;
    account = CMainLoop::CreateInstace()->account;
    password = CMainLoop::CreateInstace()->password;

    const int server = eng::store::getInt("serverid");
    NetCalls::Address address;
    if (!server || !netCalls.findServer(server, address)) return 0;
    connection = Connection::GetConnection(address.host, address.port, 1);
    connection->OpenAsync();
    OnConnected();
    return 1;
}

int LoginPresenter::Disconnect() {
    if (!connection) return 0;
    connection->Disconnect(true);
    connection.reset();
    // loggedIn stays set: Reconnect measures the absence only of a player who was logged in.
    if (loggedIn && !netCalls.isLoading()) logoutTime = eng::clk::sec();
    return 0;
}

void LoginPresenter::Run(float dt) {
    const int64_t now = eng::clk::sec(), before = std::exchange(lastRun, now);
    const bool hasSlept = before && now - before > HeartbeatEvery; // the whole machine
    HandleAnswers();
    if (loggedIn || !tokenReceived) comingBack = false;
    if (!(loggedIn || comingBack) || CMainLoop::CreateInstace()->paused) return;
    heartbeatTimer += dt;
    silence = unansweredHeartbeats > 0 ? silence + dt : 0;
    if (comingBack) {
        if (heartbeatTimer > HeartbeatEvery) Reconnect(true);
        return;
    }
    const bool closed = connection && !connection->IsUsable() && heartbeatTimer > ShortestLine;
    if (closed || silence > HeartbeatMissed) {
        logoutTime = eng::clk::sec(); // the player hasn't been away
        Reconnect(true);
        return;
    }
    const bool isDue = heartbeatTimer > HeartbeatEvery || hasSlept; // its line may be dead
    if (!isDue || !QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID()) return;
    if (connection) connection->SendCommandAsync(boost::make_shared<PingCommand>());
    // Counted even without a connection: closed is false then, and only the growing silence leads
    // to Reconnect.
    heartbeatTimer = 0;
    ++unansweredHeartbeats;
}

void LoginPresenter::ProcessCommand(const boost::shared_ptr<BaseResponse>& answer) {
    if (connection) connection->sendFailed = false;
    netCalls.handleAnswer(*this, *answer);
}

const GameServer* LoginPresenter::getserver() { return QV7GameDataSys::GetInstance()->GetGameServerByID(0); }

int LoginPresenter::OfficerEvent(int, int64_t) { return connection ? 1 : 0; }

// More than a question: it drops a connection that is no longer usable, so that the caller opens a
// new one.
bool LoginPresenter::HasConnection() {
    if (connection && !connection->IsUsable()) connection.reset();
    return connection != nullptr;
}

void LoginPresenter::ConnectToAccountServer() {
    const GameServer* server = getserver();
    if (HasConnection() || !server) return;
    connection = Connection::GetConnection(server->svip, server->svport, 1);
    connection->OpenAsync();
}

// Asking can change things: the one-at-a-time gates clear ready even when they then find no
// connection, so a request may ask them only once.
bool LoginPresenter::Pass(Gate gate) {
    switch (gate) {
    case Gate::LoggedIn: return connection && loggedIn;
    case Gate::Connected: return connection != nullptr;
    case Gate::OneAtATime: return std::exchange(ready, false) && connection && loggedIn;
    case Gate::OneAtATimeMasked:
        // The mask appears only if another request is under way, and then the gate below stays
        // shut.
        if (!ready) netCalls.showBigMask();
        return Pass(Gate::OneAtATime);
    case Gate::OneAtATimeConnected: return std::exchange(ready, false) && connection;
    case Gate::AccountServer: ConnectToAccountServer(); return connection != nullptr;
    }
    return false;
}

int LoginPresenter::Send(Gate gate, const boost::shared_ptr<BaseCommand>& request) {
    // Each gate that opens has found a connection, so the pointer needs no test here.
    return Pass(gate) && connection->SendCommandAsync(request) ? 1 : NotSent(request->GetCommandId());
}

int LoginPresenter::NotSent(int32_t command) const {
    const bool isOnline = loggedIn && connection && connection->IsUsable();
    if (!isOnline && isOrder(command))
        netCalls.orderLost(connection && connection->hasSentOrder()); // an earlier one may have
    return 0;
}
