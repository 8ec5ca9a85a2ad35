/*
 * Keeps one chat connection for the current player, sends his commands over it and turns the
 * answers into lines for the mail and chat screens. Run() has to be called regularly: it handles
 * answers, notices when an opening fails and pings to find a dead connection. Reconnect() drops
 * the connection, opens a new one and asks for a log-in; hearWelcome() then asks for the lines
 * kept for him, which arrive in hearKeptLines(). loggedIn is false from the log-in request until
 * an answer accepts it.
 */
#include "game/ui/group/chat/ChatPresenter.h"

#include "base/JsonView.h"
#include "base/bounded.h"
#include "engine/core/clock.h"
#include "engine/core/store.h"
#include "game/data/vocabulary.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/ChatCommands.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/start/UI_Login.h"

#include <boost/make_shared.hpp>

namespace {

using Line = SocialChatMsgInfo;

// In the unit of Run()'s dt: an unanswered ping is given up after 5, an answered one is followed
// by the next after 10.
constexpr float PingEvery = 10, PingMissed = 5;
constexpr char LastLogIn[] = "LastGetOfflineChatTime";

void deliver(Line line) {
    if (line.text.empty()) line.text = " ";
    UI_SocialInfo::getInstance()->ReceiveMsg(line);
    UI_Chat::getInstance()->ReceiveMsg(line);
}

Line::Party readSender(JsonView body) {
    return {nameOf(body["sname"]), body["sid"].big(), nameOf(body["cname"]), body["cid"].big(),
            body["cpos"].integer()};
}

Line::Party readReceiver(JsonView body) {
    return {nameOf(body["rname"]), body["rid"].big(), nameOf(body["rcname"]), body["rcid"].big(),
            body["rcpos"].integer()};
}

void hearLine(JsonView body) {
    Line line;
    line.sender = {nameOf(body["unick"]), body["PLAYER_ID"].big(), nameOf(body["cname"]), 0,
                   body["cpos"].integer()};
    line.partner = line.receiver.nick = nameOf(body["tar"]);
    line.said = bounded(body["t"]);
    // The server's time is moved to the device's clock, in milliseconds: if the device is 5
    // seconds ahead, 5000 is added. The field said keeps the server's time.
    line.time = line.said + 1000 * (eng::clk::sec() - rules().serverTime());
    line.text = body["cmsg"].text();
    line.channel = body["cchan"].integer();
    deliver(std::move(line));
}

// The time is stored first: it makes the kept lines old.
void hearWelcome(JsonView body) {
    UI_SocialInfo::getInstance()->ClearPrivateMsgData();
    // Seconds become milliseconds, to compare with the times of the lines in hearKeptLines().
    eng::store::setText(LastLogIn, std::to_string(rules().serverTime() * 1000));
    for (JsonView sender : body["mlist"]) hub().DoGetChatOfflineContent(sender["sid"].big());
    if (!body["gmlist"].isArray()) return;
    // Emptied first, or a second log-in could show the same backlog twice.
    UI_Chat::getInstance()->clearInfoListWorld();
    UI_Chat::getInstance()->clearInfoListClub();
    UI_SocialInfo::getInstance()->clearWorldPage();
    for (JsonView said : body["gmlist"]) {
        Line line;
        line.sender = readSender(said);
        line.time = bounded(said["mt"]);
        line.text = said["mc"].text();
        line.channel = Line::Backlog;
        deliver(std::move(line));
    }
}

void hearKeptLines(JsonView body) {
    const int64_t lastLogIn = std::strtoll(eng::store::getText(LastLogIn).c_str(), nullptr, 10);
    const Line::Party one = readSender(body), other = readReceiver(body);
    for (JsonView kept : body["clist"]) {
        Line line;
        // The answer names both parties once, and each line only its sender's id; that picks who
        // speaks and who listens.
        std::tie(line.sender, line.receiver) =
            kept["sid"].big() == one.id ? std::tie(one, other) : std::tie(other, one);
        line.partner = one.id == self().getPlayerID() ? other.nick : one.nick;
        line.time = line.said = bounded(kept["mt"]);
        line.text = kept["mc"].text();
        line.channel = Line::Private;
        // A line from the very millisecond of the log-in still counts as old.
        line.old = line.time <= lastLogIn;
        line.kept = true;
        if (!UI_SocialInfo::isClosed(line)) deliver(std::move(line));
    }
    UI_SocialInfo::getInstance()->onKeptLines();
}

} // namespace

void ChatPresenter::ProcessCommand(const boost::shared_ptr<BaseResponse>& answer) {
    const JsonView body = answer->GetCommandBody();
    const bool refused = answer->GetCommandStatus() == 2;
    switch (answer->GetCommandId()) {
    case cmd::Chat: return refused ? UI_SocialInfo::getInstance()->onLineRefused() : hearLine(body);
    case cmd::LoginChat:
        loggedIn = !refused;
        if (loggedIn) hearWelcome(body);
        break;
    case cmd::GetOfflineChatContent: return hearKeptLines(body);
    // Left outstanding, the ping makes Run() reconnect after 5 instead of pinging again after 10.
    case cmd::ChatPing: pingOutstanding = refused || !loggedIn; break; // who isn't in tries again
    default: break;
    }
}

// A ping that can't even be sent is missed like any other, so a server that comes back is found again.
void ChatPresenter::Run(float dt) {
    // Answers come first, so a ping answered in time is cleared before the clock is tested.
    HandleAnswers();
    // Entered once per opening, at its end, whether it succeeded or not.
    if (isOpening && !(connection && connection->IsOpening())) {
        isOpening = false;
        if (!connection || !connection->IsUsable()) UI_SocialInfo::getInstance()->onLineLost();
    }
    sincePing += dt;
    if (sincePing <= (pingOutstanding ? PingMissed : PingEvery)) return;
    sincePing = 0;
    const bool missed = std::exchange(pingOutstanding, false);
    if (!connection || playerId <= 0 || playerId != self().getPlayerID()) return;
    if (missed) {
        Reconnect(true);
    } else {
        send<ChatPingCommand>();
        pingOutstanding = true;
    }
}

// -- The connection

// A connection speaks for one player only.
int ChatPresenter::Connect2Chat() {
    // The new player is stored and the old one compared in one step; after a change the old
    // connection is closed.
    if (std::exchange(playerId, self().getPlayerID()) != self().getPlayerID()) Disconnect();
    if (connection) return 1;
    const UI_Login::Server* server =
        UI_Login::getInstance()->getServerByID(UI_Setting::getInstance()->loadserverid());
    if (!server) return 0;
    connection = Connection::GetConnection(server->cip, server->cport, 2);
    // This only begins the opening; Run() watches how it ends.
    isOpening = connection->OpenAsync();
    return 1;
}

int ChatPresenter::Reconnect(bool) {
    // Has to come first, since Connect2Chat() keeps any connection it finds for the same player,
    // even a dead one.
    Disconnect();
    loggedIn = false;
    if (!Connect2Chat()) return 0;
    hub().DoLoginChat();
    return 1;
}

int ChatPresenter::Disconnect() {
    isOpening = false;
    // The member is emptied before closing, so that nothing called from there finds the old
    // connection.
    if (const auto closing = std::exchange(connection, {})) closing->Disconnect(false);
    return 0;
}

// -- Requests

template<class Command, class... Arguments> int ChatPresenter::send(const Arguments&... arguments) {
    return connection ? connection->SendCommandAsync(boost::make_shared<Command>(arguments...)) : 0;
}

int ChatPresenter::LoginChat(int serverId, const std::string& nick, int64_t groupId, const std::string& group,
                             const std::string& token, int post) {
    loggedIn = false;
    return send<LoginChatCommand>(serverId, nick, groupId, group, token, post);
}

// Behind a new log-in the line doesn't wait for its answer.
int ChatPresenter::Chat(int64_t target, const std::string& text, int channel, const std::string& targetNick) {
    // A connection that is still opening is left to finish. If reconnecting fails, there is none,
    // and send() returns 0.
    if (!isOpening && !(connection && connection->IsUsable() && loggedIn)) Reconnect(true);
    return send<ChatCommand>(text, target, channel, targetNick);
}

int ChatPresenter::GetChatOfflineContent(int64_t senderId) {
    return loggedIn ? send<GetOfflineChatContent>(senderId) : 0;
}

int ChatPresenter::ChatOffline() {
    if (!connection || !loggedIn) return 0;
    UI_SocialInfo::getInstance()->ClearPrivateMsgData();
    return send<ChatOfflineCommand>();
}
