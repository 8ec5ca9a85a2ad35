#pragma once

#include "game/net/STDPipe.h"

#include <atomic>
#include <boost/enable_shared_from_this.hpp>
#include <boost/shared_ptr.hpp>
#include <cstdint>
#include <string>
#include <thread>

class BaseCommand;
class BaseResponse;

// A TCP connection to a server. Requests are sent at once; while it is open, a thread of its own receives
// lines into a pipe, from which GetResponse takes them. All calls come from the main thread.
class Connection : public boost::enable_shared_from_this<Connection> {
public:
    // To the lobby server, when the host is empty or the port 0. Type 1 game, account and fight, 2 chat.
    static boost::shared_ptr<Connection> GetConnection(const std::string& host, int port, int type);
    ~Connection() { Close(); }

    int OpenAsync();
    bool IsConnected() const { return socket >= 0; }
    // False also when the server has closed the connection, which can then only be replaced.
    bool IsUsable() const { return IsConnected() && !closedByServer; }
    bool IsReceiving() const; // something has come that GetResponse doesn't see yet
    // 1 when the request was handed over. A line that can't be sent whole closes the connection.
    int SendCommandAsync(const boost::shared_ptr<BaseCommand>& request);
    // The next answer, or null when none waits. Lines that are no answer are skipped.
    boost::shared_ptr<BaseResponse> GetResponse();
    // Forgets the oldest line that waits.
    void ClearPipe();
    int Disconnect(bool offline); // offline: says goodbye to the servers first

    inline static int64_t sent = 0; // requests, over all connections

    const std::string& GetHost() const { return host; }
    int GetPort() const { return port; }

private:
    Connection(const std::string& host, int port);
    void Close();
    void RecvThreadFunc(int from);
    bool Receive(int from, std::string& buffer, size_t& held);

    const std::string host;
    const int port;
    int socket = -1;
    int32_t msgno; // of the next request
    STDPipe lines;
    std::thread receiver;
    std::atomic<bool> closedByServer = false, receiving = false;
};
