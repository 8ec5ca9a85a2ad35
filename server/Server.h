#pragma once
#include "engine/core/clock.h"
#include "server/WorldFile.h"
#include "server/commands/Commands.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/thread_pool.hpp>

#include <atomic>
#include <functional>
#include <memory>

namespace server {

// Account, game, fight and chat server on one port. Everything happens on the thread that runs it; only the
// world file is written on another.
class Server {
public:
    struct Options {
        std::string address = "127.0.0.1";
        uint16_t port = 0;                             // 0: any that is free
        std::string world;                             // file; none: nothing is kept
        double speed = 1;                              // of all that takes time
        bool peopled = true;                           // a new world has commanders of its own
        int patience = 120;                            // seconds with a device that receives nothing
        std::function<int64_t()> clock = eng::clk::ms; // called on the server's thread
    };

    // Throws std::runtime_error with a plain reason when it can't start.
    Server(const QV7GameDataSys& tables, Options options);
    ~Server();

    uint16_t port() const;
    void run();  // until stop, or until the world can't be written for a minute: then it throws
    void stop(); // from any thread
    // From another thread: runs the call on the server's, with the world of now, and returns when every
    // request that has come is answered.
    void visit(const std::function<void(Game&)>& call);
    // Before it runs, or instead: the same on the caller's thread, so that nothing happens in between.
    void step(const std::function<void(Game&)>& call);
    void stopOn(const std::vector<int>& signals);

private:
    class Session;

    void accept();
    void makeRoom();
    void tick();
    void catchUp(int64_t longestStep = 10'000);
    void deliver(); // what the game has to say unasked
    void save();
    bool isBusy() const;
    void closed(const Session& session);
    std::vector<std::shared_ptr<Session>> listening(Channel channel, int64_t player) const;

    const Options options;
    Game game;
    std::optional<WorldFile> file;
    boost::asio::io_context io;
    boost::asio::ip::tcp::acceptor acceptor;
    boost::asio::steady_timer ticker;
    boost::asio::signal_set signals;
    boost::asio::thread_pool writer{1};
    std::atomic<bool> writing = false;
    std::set<std::shared_ptr<Session>> sessions;
    uint64_t signs = 0;                // of life, from all of them
    std::atomic<bool> changed = false; // since the last writing that went well
    int failures = 0;                  // of the writer, in a row
    std::chrono::steady_clock::time_point saved;
};

} // namespace server
