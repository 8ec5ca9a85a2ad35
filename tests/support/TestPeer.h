#pragma once

#include "game/net/Connection.h"

#include <gtest/gtest.h>
#include <json/value.h>
#include <mutex>
#include <string>
#include <string_view>
#include <unistd.h>

// A server of one client that the test plays line by line. Everything waits at most a minute.
class TestPeer {
public:
    explicit TestPeer(int port = 0); // 0: any that is free
    ~TestPeer();

    int port() const { return listeningAt; }
    boost::shared_ptr<Connection> connect(); // a client's connection to this server
    void accept();                           // the next client, in place of the one before
    void awaitWords();                       // from now on a client that says nothing doesn't count as one
    void close();
    void jam(); // from now on a client hears neither yes nor no, as from a host that is out of reach

    std::string line(); // the next request without its end
    Json::Value request();
    bool isQuiet(); // no request has arrived

    void send(std::string_view bytes);
    void answer(int id, const char* body, int status = 1);

private:
    int listener = -1;
    int client = -1;
    boost::shared_ptr<Connection> plug; // takes the only place in the queue
    int listeningAt = 0;
    std::string received;
};

// What the game logs meanwhile, on any thread.
class Log {
public:
    Log();
    ~Log();
    bool says(const std::string& text) const;

private:
    mutable std::mutex guard;
    std::string lines;
};

// Lets the receive thread work until the condition holds.
template<class Condition> bool soon(Condition condition) {
    for (int naps = 0; naps < 60'000; ++naps) {
        if (condition()) return true;
        usleep(1000);
    }
    return false;
}
