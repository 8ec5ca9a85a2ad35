#pragma once

#include "game/net/OpenOrders.h"
#include "game/net/STDPipe.h"

#include <atomic>
#include <boost/enable_shared_from_this.hpp>
#include <boost/shared_ptr.hpp>
#include <cstdint>
#include <memory>
#include <netinet/in.h>
#include <string>
#include <thread>
#include <vector>

class BaseCommand;
class BaseResponse;

// A TCP connection to a server. It opens in the background, however long the server lets it wait. Requests
// are sent at once, or as soon as it is open; from then on a thread of its own receives lines into a pipe,
// from which GetResponse takes them. All calls come from the main thread.
class Connection : public boost::enable_shared_from_this<Connection> {
public:
    // To the lobby server, when the host is empty or the port 0. Type 1 game, account and fight, 2 chat.
    static boost::shared_ptr<Connection> GetConnection(const std::string& host, int port, int type);
    ~Connection() { Close(); }
    static int InitNetwork() { return 1; } // these sockets need no preparing
    static int Cleanup() { return 0; }

    int OpenAsync();        // always 1
    bool IsOpening() const; // the server has said neither yes nor no so far
    // The server of the next opening; an empty host or a port that can't be changes nothing.
    void ConnectHost(const std::string& newHost, int newPort);
    void SetMaxReconnectCount(int count) { maxReconnectCount = count; }
    int Reconnect(); // a new socket, from which nothing is received
    bool IsConnected() const { return socket >= 0; }
    // Takes requests. A connection that the server has refused or closed can only be replaced.
    bool IsUsable() const { return call || (IsConnected() && !closedByServer()); }
    bool IsReceiving() const; // something has come that GetResponse doesn't see yet
    // 1 when the request was taken. A line that can't be sent whole closes the connection.
    int SendCommandAsync(const boost::shared_ptr<BaseCommand>& request);
    // Nothing waits for an answer: these two give none and send nothing. Answers come by GetResponse.
    boost::shared_ptr<BaseResponse> SendCommandSync(const boost::shared_ptr<BaseCommand>&) { return {}; }
    boost::shared_ptr<BaseResponse> RecvCommandAsynv() { return {}; }
    void SendHeartBeat(); // the byte 0xFF on a line of its own
    // Sends the records of the send pipe ten times a second. Who runs it stops it before he disconnects.
    void SendThreadFunc(std::stop_token stop);
    // The next answer, or null when none waits. Lines that are no answer are skipped.
    boost::shared_ptr<BaseResponse> GetResponse();
    // Forgets the oldest line that waits, and the oldest of the resend pipe. The player is told of orders
    // that have no answer.
    void ClearPipe();
    int Disconnect(bool offline); // offline: says goodbye to the servers first
    bool awaitsOrder() const { return openOrders.any(); }
    bool awaitsNothing() const { return openOrders.isEmpty(); }
    bool hasSentOrder() const { return hasSent && awaitsOrder(); } // it doesn't wait for the opening

    inline static int64_t sent = 0; // requests, over all connections
    // A failed send doesn't close the connection but sets sendFailed, and lines keep their line feed.
    bool datagramMode = false;
    std::atomic<bool> sendFailed = false; // no request goes out until the next answer

    const std::string& GetHost() const { return host; }
    int GetPort() const { return port; }
    int GetSendSocket() const { return socket; } // -1 while closed
    int GetRecvSocket() const { return socket; }
    STDPipe& GetSendPipe() { return sendPipe; }
    STDPipe& GetRecvPipe() { return lines; }
    STDPipe& GetResendPipe() { return resendPipe; }

private:
    static constexpr int Chat = 2;            // the type
    static constexpr bool bInsertHead = true; // every line begins a record of its own
    struct Call;

    Connection(const std::string& host, int port, int type);
    std::atomic<bool>& closedByServer() const { return type == Chat ? m_chat_bkicked : m_login_bkicked; }
    void takeOpened();
    void Close();
    int SendRequest(const boost::shared_ptr<BaseCommand>& request);
    bool Send(std::string_view bytes) const;
    void RecvThreadFunc(int from);
    bool Receive(int from, std::string& buffer, size_t& held);
    bool DealWithStream(std::string_view& stream, size_t searched);

    std::string host;
    int port, type;
    int socket = -1;
    std::shared_ptr<Call> call;                          // while it opens
    std::vector<boost::shared_ptr<BaseCommand>> waiting; // for that
    sockaddr_in localAddress{};                          // while the receiver runs, it is his
    int maxReconnectCount = 3;                           // the presenters reconnect by rules of their own
    int32_t msgno;                                       // of the next request
    STDPipe lines, sendPipe, resendPipe;
    OpenOrders openOrders;
    bool hasSent = false; // anything: what waited went out with the first request
    std::thread receiver;
    std::atomic<bool> receiving = false, bQuitThread = false;
    mutable std::atomic<bool> m_login_bkicked = false, m_chat_bkicked = false;
};
