/*
 * Runs the game's server inside the test and talks to it over real TCP sockets, as a device would.
 * The server works on a thread of its own or, in step, only when the test gives it a turn through
 * `with`. Client sends requests as JSON and reads answers line by line; `get` rests on `ask`,
 * which rests on `send`, `await` and `next`.
 */
#include "support/LocalServer.h"

#include "game/data/UserCity.h"
#include "server/Server.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>

#include <linux/filter.h>
#include <stdexcept>

Json::Value object(std::initializer_list<std::pair<const char*, Json::Value>> members) {
    Json::Value out(Json::objectValue);
    for (const auto& [key, value] : members) out[key] = value;
    return out;
}

void razeWall(server::City& city) {
    std::erase_if(city.blist, [](const auto& each) { return each.series() == series::Wall; });
}

static const QV7GameDataSys& serversTables() {
    static QV7GameDataSys all;
    // Loaded once and shared by the servers of this process. The comma sets the package folder
    // before either load.
    static const int loaded =
        (eng::files::setPackage(packageFolder()), all.InitArmyData() + all.InitGameData());
    return loaded ? all : throw std::runtime_error("no tables");
}

LocalServer::LocalServer(std::string world, double speed, bool peopled, bool inStep)
    : inStep(inStep), world(std::move(world)), speed(speed), peopled(peopled) {
    start();
}

LocalServer::~LocalServer() { stop(); }

void LocalServer::start(uint16_t port) {
    server = std::make_unique<server::Server>(
        serversTables(), server::Server::Options{.port = port,
                                                 .world = world,
                                                 .speed = speed,
                                                 .peopled = peopled,
                                                 .patience = patience,
                                                 .clock = [this] { return now.load(); }});
    if (!inStep) runner = std::thread([this] { server->run(); });
}

void LocalServer::stop() {
    // Makes a second stop harmless, such as the destructor's after a test has stopped the server
    // itself.
    if (!server) return;
    server->stop();
    // In step, the caller's thread does the last run itself. Either way `run` must have returned
    // before `reset` destroys the server under it.
    inStep ? server->run() : runner.join(); // which writes the world
    server.reset();
}

uint16_t LocalServer::port() const { return server->port(); }

void LocalServer::with(const std::function<void(server::Game&)>& call) {
    inStep ? server->step(call) : server->visit(call);
}

void LocalServer::with(const std::string& nick,
                       const std::function<void(server::Game&, server::Player&)>& call) {
    with([&](server::Game& game) {
        // Returning at the first match also ends the loop, so `call` may add players without
        // disturbing the iteration.
        for (auto& [id, player] : game.world.players)
            if (player.unick == nick) return call(game, player);
        throw std::runtime_error("nobody is called " + nick);
    });
}

void LocalServer::settle() {
    // An empty call is enough to give the server its turn. Nothing happens while it is stopped or
    // silent.
    if (server && !silent) with([](server::Game&) {});
}

void setReachable(int socket, bool reachable) {
    // A filter of one instruction that keeps 0 bytes of each incoming packet, so the kernel drops
    // them while the socket stays open. Detaching takes no notice of the program passed.
    sock_filter nothing = BPF_STMT(BPF_RET | BPF_K, 0);
    const sock_fprog passes{1, &nothing};
    setsockopt(socket, SOL_SOCKET, reachable ? SO_DETACH_FILTER : SO_ATTACH_FILTER, &passes, sizeof passes);
}

struct Client::Line {
    boost::asio::io_context io;
    boost::asio::ip::tcp::socket socket{io};
    std::string received;
};

Client::Client(LocalServer& server, const char* address) : server(server), line(std::make_unique<Line>()) {
    using namespace boost::asio::ip;
    line->socket.open(tcp::v4());
    // Port 0 lets the system choose; the address is what tells one device from another.
    line->socket.bind({make_address(address), 0});
    line->socket.connect({make_address("127.0.0.1"), server.port()});
}

Client::~Client() = default;

void Client::sendRaw(const std::string& bytes) {
    boost::asio::write(line->socket, boost::asio::buffer(bytes));
}

void Client::vanish() { setReachable(line->socket.native_handle(), false); }

void Client::send(int32_t command, Json::Value body) {
    Json::Value request;
    // Left out until `enter` has set the player, since the log-in requests come before there is an
    // id.
    if (player) body["PLAYER_ID"] = Json::Int64(player);
    request["CMD_ID"] = command;
    request["CMD_BODY"] = body;
    sendRaw(writeJson(request) + "\n\r\n");
}

boost::shared_ptr<BaseResponse> Client::next() {
    // In step the server has no thread, so without this turn the read below would wait for an
    // answer that nobody is writing.
    if (server.inStep) server.settle();
    boost::system::error_code closed;
    // One read may bring more than a line. From "{a}\n{b" the length is 4: "{a}" is returned, and
    // "{b" stays in `received` for the next call.
    const size_t length =
        boost::asio::read_until(line->socket, boost::asio::dynamic_buffer(line->received), '\n', closed);
    if (closed) return {};
    const std::string answer = line->received.substr(0, length - 1);
    line->received.erase(0, length);
    return ResponseFactory::CreateResponse(answer);
}

boost::shared_ptr<BaseResponse> Client::ask(int32_t command, const Json::Value& body) {
    send(command, body);
    return await(command);
}

boost::shared_ptr<BaseResponse> Client::await(int32_t command) {
    // Matches by command alone, so an unread earlier answer to the same command would be taken for
    // this one. The null of a closed connection ends the loop.
    auto answer = next();
    while (answer && answer->GetCommandId() != command) answer = next();
    return answer;
}

Json::Value Client::get(int32_t command, const Json::Value& body) {
    const auto answer = ask(command, body);
    if (!answer || answer->GetCommandStatus() != 1)
        throw std::runtime_error("command " + std::to_string(command) + " failed");
    return answer->GetCommandBody();
}

Json::Value Client::data(const Json::Value& city, int32_t sections) {
    const Json::Value asked = object({{"rdtype", sections}, {"rcid", city}, {"ropid", 0}, {"uiindex", 5}});
    return get(cmd::RefreshData, asked)["rdbody"];
}

void Client::enter(const std::string& name) {
    const Json::Value account = object({{"uname", name}, {"upwd", "secret"}});
    // The answer is not looked at: for a name already registered, the token request that follows
    // serves to come back.
    ask(cmd::RegisterNewuser, account);
    known = object({{"uname", name}, {"lt", ask(cmd::RequestLoginToken, account)->GetCommandBody()["lt"]}});
    Json::Value self = ask(cmd::Login, known)->GetCommandBody();
    if (!self["aexist"].asBool()) {
        // Works on a copy, so `known` keeps just the name and token for later log-ins.
        Json::Value chosen = known;
        chosen["unick"] = name;
        chosen["faction"] = 1;
        self = ask(cmd::NewUser, chosen)->GetCommandBody();
    }
    player = self["PLAYER_ID"].asInt64();
    if (!player) throw std::runtime_error(name + " can't enter");
}
