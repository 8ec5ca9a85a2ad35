#pragma once
#include "engine/core/files.h"
#include "game/net/BaseResponse.h"
#include "server/Server.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>

#include <atomic>
#include <stdexcept>
#include <thread>

inline Json::Value object(std::initializer_list<std::pair<const char*, Json::Value>> members) {
    Json::Value out(Json::objectValue);
    for (const auto& [key, value] : members) out[key] = value;
    return out;
}

// A server on a thread of its own, on any free port, whose time moves only when the test moves it.
class LocalServer {
public:
    explicit LocalServer(std::string world = "", double speed = 1) : world(std::move(world)), speed(speed) {
        start();
    }
    ~LocalServer() { stop(); }

    void start() {
        server = std::make_unique<server::Server>(
            tables(),
            server::Server::Options{.world = world, .speed = speed, .clock = [this] { return now.load(); }});
        runner = std::thread([this] { server->run(); });
    }
    void stop() {
        if (!server) return;
        server->stop();
        runner.join();
        server.reset();
    }
    void pass(double seconds) { now += int64_t(seconds * 1000); }
    uint16_t port() const { return server->port(); }

    std::atomic<int64_t> now = 1'700'000'000'000;

private:
    static const QV7GameDataSys& tables() {
        static QV7GameDataSys all;
        static const int loaded = (eng::files::setPackage(PACKAGE), all.InitArmyData() + all.InitGameData());
        return loaded ? all : throw std::runtime_error("no tables");
    }

    const std::string world;
    const double speed;
    std::unique_ptr<server::Server> server;
    std::thread runner;
};

// One connection of a game to it.
class Client {
public:
    explicit Client(const LocalServer& server) : socket(io) {
        socket.connect({boost::asio::ip::make_address("127.0.0.1"), server.port()});
    }

    void sendRaw(const std::string& bytes) { boost::asio::write(socket, boost::asio::buffer(bytes)); }

    void send(int32_t command, Json::Value body = Json::Value()) {
        Json::Value request;
        if (player) body["PLAYER_ID"] = Json::Int64(player);
        request["CMD_ID"] = command;
        request["CMD_BODY"] = body;
        sendRaw(writeJson(request) + "\n\r\n");
    }

    // The body of the answer to a request that must not fail.
    Json::Value get(int32_t command, const Json::Value& body = Json::Value()) {
        const auto answer = ask(command, body);
        if (!answer || answer->GetCommandStatus() != 1)
            throw std::runtime_error("command " + std::to_string(command) + " failed");
        return answer->GetCommandBody();
    }
    // One section of the player's data.
    Json::Value data(const Json::Value& city, int32_t sections) {
        const Json::Value asked =
            object({{"rdtype", sections}, {"rcid", city}, {"ropid", 0}, {"uiindex", 5}});
        return get(cmd::RefreshData, asked)["rdbody"];
    }

    // The next line of any command; null when the server has closed the connection.
    boost::shared_ptr<BaseResponse> next() {
        boost::system::error_code closed;
        const size_t length =
            boost::asio::read_until(socket, boost::asio::dynamic_buffer(received), '\n', closed);
        if (closed) return {};
        const std::string line = received.substr(0, length - 1);
        received.erase(0, length);
        return ResponseFactory::CreateResponse(line);
    }

    // The answer to a request; what the server says unasked meanwhile is dropped.
    boost::shared_ptr<BaseResponse> ask(int32_t command, const Json::Value& body = Json::Value()) {
        send(command, body);
        return await(command);
    }
    boost::shared_ptr<BaseResponse> await(int32_t command) {
        auto answer = next();
        while (answer && answer->GetCommandId() != command) answer = next();
        return answer;
    }

    // Makes an account and a player of this name, or comes back as him.
    void enter(const std::string& name) {
        const Json::Value account = object({{"uname", name}, {"upwd", "secret"}});
        ask(cmd::RegisterNewuser, account);
        known =
            object({{"uname", name}, {"lt", ask(cmd::RequestLoginToken, account)->GetCommandBody()["lt"]}});
        Json::Value self = ask(cmd::Login, known)->GetCommandBody();
        if (!self["aexist"].asBool()) {
            Json::Value chosen = known;
            chosen["unick"] = name;
            chosen["faction"] = 1;
            self = ask(cmd::NewUser, chosen)->GetCommandBody();
        }
        player = self["PLAYER_ID"].asInt64();
        if (!player) throw std::runtime_error(name + " can't enter");
    }

    int64_t player = 0;
    Json::Value known; // account and token, as the log-in brings them

private:
    boost::asio::io_context io;
    boost::asio::ip::tcp::socket socket;
    std::string received;
};
