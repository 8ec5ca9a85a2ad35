#include "server/Server.h"

#include "game/net/Encryptor.h"
#include "server/settlers.h"
#include "server/world/olderWorlds.h"

#include <boost/asio/packaged_task.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>

#include <deque>
#include <netinet/tcp.h>
#include <stdexcept>

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace server {

// A device that vanished says no goodbye, and its address may soon be another's. So its line ends by itself,
// also while something is under way to it. Several probes find out: a sound line may lose one.
static void limitSilence(tcp::socket& socket, int seconds) {
    const int apart = std::max(seconds / 8, 1);
    const struct {
        int level, name, value;
    } options[] = {
        {SOL_SOCKET, SO_KEEPALIVE, 1},
        {IPPROTO_TCP, TCP_KEEPIDLE, 2 * apart}, // longer than the pause between two heartbeats
        {IPPROTO_TCP, TCP_KEEPINTVL, apart},
        {IPPROTO_TCP, TCP_USER_TIMEOUT, 1000 * seconds}, // of the probes, too
    };
    for (const auto& [level, name, value] : options)
        setsockopt(socket.native_handle(), level, name, &value, sizeof value);
}

// One connection: reads requests line by line and writes the answers in their order.
class Server::Session : public std::enable_shared_from_this<Session> {
public:
    Session(Server& server, tcp::socket taken) : server(server), socket(std::move(taken)) {
        error_code failed;
        const tcp::endpoint from = socket.remote_endpoint(failed), to = socket.local_endpoint(failed);
        caller.address = from.address().to_string();
        caller.local = from.address().is_loopback();
        caller.host = to.address().to_string();
        caller.port = to.port();
        socket.set_option(tcp::no_delay(true), failed);
        limitSilence(socket, server.options.patience);
        heard = ++server.signs;
    }

    void read() {
        asio::async_read_until(socket, asio::dynamic_buffer(received, LongestLine), '\n',
                               [self = shared_from_this()](error_code failed, size_t length) {
                                   if (failed) return self->close();
                                   const std::string line = self->received.substr(0, length - 1);
                                   self->received.erase(0, length);
                                   self->take(line);
                                   if (self->socket.is_open()) self->read();
                               });
    }

    void send(int32_t command, const Answer& answer) {
        Json::Value message;
        message["CMD_ID"] = command;
        message["CMD_STATUS"] = answer.good ? 1 : 2;
        message["CMD_BODY"] = answer.body;
        waiting.push_back(Encryptor::GetInstance().AnswerLine(writeJson(message)));
        waitingBytes += waiting.back().size();
        if (waitingBytes > MostWaiting) return close(); // reads nothing any more
        if (waiting.size() == 1) write();
    }

    void close() {
        error_code ignored;
        socket.close(ignored);
        server.closed(*this);
    }

    bool isBusy() const {
        error_code ignored;
        return socket.available(ignored) || received.find('\n') != received.npos;
    }

    Caller caller;
    uint64_t heard = 0; // the number of its last sign of life

private:
    static constexpr size_t LongestLine = 256 << 10, MostWaiting = 16 << 20;

    void take(const std::string& line) {
        if (line.empty() || line == "\r") return;
        Json::Value request;
        // Who sends no request isn't the game.
        if (!parseJson(line, request) || !request.isObject()) return close();
        heard = ++server.signs;
        const JsonView view(request);
        const int32_t command = view["CMD_ID"].integer();
        server.catchUp();
        server.deliver(); // what has happened is told before the answer to who didn't know it
        const Answer answer = perform(server.game, caller, command, view["CMD_BODY"]);
        server.changed = true;
        if (!answer.silent) send(command, answer);
        server.deliver();
    }

    void write() {
        asio::async_write(socket, asio::buffer(waiting.front()),
                          [self = shared_from_this()](error_code failed, size_t) {
                              if (failed) return self->close();
                              self->waitingBytes -= self->waiting.front().size();
                              self->waiting.pop_front();
                              if (!self->waiting.empty()) self->write();
                          });
    }

    Server& server;
    tcp::socket socket;
    std::string received;
    std::deque<std::string> waiting;
    size_t waitingBytes = 0;
};

Server::Server(const QV7GameDataSys& tables, Options wanted)
    : options(std::move(wanted)), game(tables, options.speed), acceptor(io), ticker(io), signals(io) {
    if (!game.loadMaps()) throw std::runtime_error("The package has no maps.");
    settlers::check(game);
    if (!options.world.empty()) file.emplace(options.world);
    const bool isNew = !file || !file->read(game.world);
    if (!isNew) bringUpToDate(game);
    constexpr int64_t Month = 30 * 86400'000LL; // a longer step comes from a clock that was wrong
    catchUp(Month);
    if (isNew && options.peopled) settlers::moveIn(game);
    if (file) file->write(game.world); // before anybody relies on it

    try {
        const tcp::endpoint endpoint(asio::ip::make_address(options.address), options.port);
        acceptor.open(endpoint.protocol());
        acceptor.set_option(tcp::acceptor::reuse_address(true));
        acceptor.bind(endpoint);
        acceptor.listen();
    } catch (const boost::system::system_error& failed) {
        throw std::runtime_error("Nobody can connect to " + options.address + " port " +
                                 std::to_string(options.port) + ": " + failed.code().message());
    }
    accept();
}

Server::~Server() { writer.join(); }

uint16_t Server::port() const { return acceptor.local_endpoint().port(); }

void Server::run() {
    tick();
    io.run();
    writer.join();
    if (file) file->write(game.world);
}

void Server::stop() {
    asio::post(io, [this] { io.stop(); });
}

void Server::visit(const std::function<void(Game&)>& call) {
    const auto inTurn = [this](auto work) { return asio::post(io, std::packaged_task<bool()>(work)).get(); };
    inTurn([&] { return catchUp(), call(game), deliver(), true; });
    while (inTurn([this] { return isBusy(); })) {
    }
}

void Server::step(const std::function<void(Game&)>& call) {
    io.poll();
    catchUp();
    call(game);
    deliver();
    io.poll();
}

bool Server::isBusy() const {
    return std::ranges::any_of(sessions, [](const auto& session) { return session->isBusy(); });
}

void Server::stopOn(const std::vector<int>& numbers) {
    for (int number : numbers) signals.add(number);
    signals.async_wait([this](error_code failed, int) {
        if (!failed) io.stop();
    });
}

void Server::accept() {
    acceptor.async_accept([this](error_code failed, tcp::socket socket) {
        if (!failed) {
            auto session = std::make_shared<Session>(*this, std::move(socket));
            sessions.insert(session);
            session->read();
            makeRoom();
        }
        accept();
    });
}

// A line that breaks without a goodbye stays open for a while: the one that was silent longest goes. Those by
// which nobody is logged in, as a newcomer's at first, may be some; a crowd of them makes room among itself.
void Server::makeRoom() {
    constexpr ptrdiff_t Most = 200, MostStrangers = 50;
    if (std::ssize(sessions) <= Most) return;
    const auto isStranger = [](const auto& session) { return session->caller.players.empty(); };
    const bool isCrowd = std::ranges::count_if(sessions, isStranger) > MostStrangers;
    const auto quietest = *std::ranges::min_element(sessions, {}, [&](const auto& session) {
        return std::pair(isCrowd && !isStranger(session), session->heard);
    });
    quietest->close();
}

// A clock that is set back doesn't stop the world: it goes on by the clock's steps, until the clock is there
// again. A long one is no time that has passed, unless the server was off.
void Server::catchUp(int64_t longestStep) {
    const int64_t clock = options.clock(), step = clock - std::exchange(game.world.clock, clock);
    const bool isStep = step > 0 && step < longestStep;
    game.advance(std::max(clock, game.world.now + (isStep ? step : 0)));
}

void Server::tick() {
    catchUp();
    deliver();
    save();
    ticker.expires_after(std::chrono::milliseconds(100));
    ticker.async_wait([this](error_code) { tick(); });
}

std::vector<std::shared_ptr<Server::Session>> Server::listening(Channel channel, int64_t player) const {
    std::vector<std::shared_ptr<Session>> found;
    for (const auto& session : sessions)
        if (game.present.hears(session->caller, channel, player)) found.push_back(session);
    return found;
}

void Server::deliver() {
    for (const Game::Push& push : std::exchange(game.outbox, {}))
        for (const auto& session : listening(push.channel, push.player))
            session->send(push.command, push.body);
}

// Twice a second at most, so that a killed server has lost less than the last one. A disk that is full may
// soon have room again: only after a minute of that does the server end.
void Server::save() {
    constexpr int MostFailures = 120;
    const auto now = std::chrono::steady_clock::now();
    if (!changed || !file || writing || now - saved < std::chrono::milliseconds(500)) return;
    changed = false;
    saved = now;
    writing = true;
    asio::post(writer, [this, world = game.world] {
        try {
            file->write(world);
            failures = 0;
        } catch (const std::runtime_error&) {
            changed = true;
            if (++failures >= MostFailures) stop(); // which tries once more, and says why
        }
        writing = false;
    });
}

void Server::closed(const Session& session) {
    game.present.leave(session.caller);
    std::erase_if(sessions, [&](const auto& each) { return each.get() == &session; });
}

} // namespace server
