#pragma once

#include "engine/core/files.h"
#include "game/net/BaseResponse.h"
#include "server/commands/Commands.h"
#include "support/folders.h"

#include <atomic>
#include <functional>
#include <memory>
#include <thread>

namespace server {
class Server;
}

Json::Value object(std::initializer_list<std::pair<const char*, Json::Value>> members);
void razeWall(server::City& city); // whose free weapons would fight beside those that a test has set up

// A server on a thread of its own, on any free port, whose time moves only when the test moves it.
class LocalServer {
public:
    // `peopled`: a new world has its own commanders, as in the game; else the test's players are alone.
    // `inStep`: it has no thread, and works only within `with` and `settle`.
    explicit LocalServer(std::string world = "", double speed = 1, bool peopled = false, bool inStep = false);
    ~LocalServer();

    void start(uint16_t port = 0); // again, after stop
    void stop();
    void pass(double seconds) { now += int64_t(seconds * 1000); }
    uint16_t port() const;

    // Sets the scene in the server's world, or looks at it.
    void with(const std::function<void(server::Game&)>& call);
    void with(const std::string& nick, const std::function<void(server::Game&, server::Player&)>& call);
    void settle(); // until all that was asked is answered

    std::atomic<int64_t> now = 1'700'000'000'000;
    int patience = 120; // with a device that has vanished, from the next start on
    const bool inStep;
    bool silent = false; // in step only: connections and requests wait

private:
    const std::string world;
    const double speed;
    const bool peopled;
    std::unique_ptr<server::Server> server;
    std::thread runner;
};

void setReachable(int socket, bool reachable); // for whatever is sent to it

// One connection of a game to it.
class Client {
public:
    explicit Client(LocalServer& server, const char* address = "127.0.0.1"); // of its device
    ~Client();

    void sendRaw(const std::string& bytes);
    void vanish(); // nothing reaches the device any more
    void send(int32_t command, Json::Value body = Json::Value());
    // The next line of any command; null when the server has closed the connection.
    boost::shared_ptr<BaseResponse> next();
    // The answer to a request; what the server says unasked meanwhile is dropped.
    boost::shared_ptr<BaseResponse> ask(int32_t command, const Json::Value& body = Json::Value());
    boost::shared_ptr<BaseResponse> await(int32_t command);
    // The body of the answer to a request that must not fail.
    Json::Value get(int32_t command, const Json::Value& body = Json::Value());
    // One section of the player's data.
    Json::Value data(const Json::Value& city, int32_t sections);

    // Makes an account and a player of this name, or comes back as him.
    void enter(const std::string& name);

    int64_t player = 0;
    Json::Value known; // account and token, as the log-in brings them

private:
    struct Line;
    LocalServer& server;
    std::unique_ptr<Line> line;
};
