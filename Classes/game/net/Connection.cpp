#include "game/net/Connection.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "game/net/BaseCommand.h"
#include "game/net/BaseResponse.h"
#include "game/net/NetCalls.h"

#include <NetSettings.h>
#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

using eng::logLine;

namespace {

constexpr int LobbyPort = 18001;
constexpr size_t LongestLine = 204800;
constexpr timeval Patience{3, 0}; // with a server that neither accepts nor reads: the game stands still

int connectTo(const std::string& host, int port) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found)) {
        logLine("gethostbyname error!");
        return -1;
    }
    int made = ::socket(found->ai_family, found->ai_socktype | SOCK_CLOEXEC, 0);
    if (made < 0) logLine("failed to create socket!");
    const int on = 1;
    setsockopt(made, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    setsockopt(made, SOL_SOCKET, SO_SNDTIMEO, &Patience, sizeof Patience); // connect, too
    if (made >= 0 && connect(made, found->ai_addr, found->ai_addrlen)) {
        logLine("failed to connect socket!");
        close(std::exchange(made, -1));
    }
    freeaddrinfo(found);
    return made;
}

} // namespace

boost::shared_ptr<Connection> Connection::GetConnection(const std::string& host, int port, int type) {
    const bool known = !host.empty() && port;
    boost::shared_ptr<Connection> made(new Connection(known ? host : LobbyHost, known ? port : LobbyPort));
    logLine("Connection Log new connection:host = %s, port = %d, conntype = %d", made->host.c_str(),
            made->port, type);
    return made;
}

Connection::Connection(const std::string& host, int port) : host(host), port(port) {
    srand48(eng::clk::sec());
    msgno = lrand48() * 1000 / (int64_t(1) << 31) + 1;
}

int Connection::OpenAsync() {
    if (IsConnected()) return 1;
    socket = connectTo(host, port);
    if (!IsConnected()) return 0;
    closedByServer = false;
    receiver = std::thread(&Connection::RecvThreadFunc, this, socket);
    return 1;
}

int Connection::SendCommandAsync(const boost::shared_ptr<BaseCommand>& request) {
    if (IsConnected() && closedByServer) logLine("Connection Log Connection has been closed by server!");
    if (!IsUsable()) return 0;
    ++sent;
    request->setMsgNO(msgno++);
    const std::string line = request->ToString() + "\r\n";
    if (send(socket, line.data(), line.size(), MSG_NOSIGNAL) != ssize_t(line.size())) {
        logLine("Connection Log a request could not be sent whole");
        Disconnect(false);
    }
    return 1;
}

boost::shared_ptr<BaseResponse> Connection::GetResponse() {
    std::string line;
    while (lines.TakeRecord(line))
        if (auto answer = ResponseFactory::CreateResponse(line)) return answer;
    return nullptr;
}

bool Connection::IsReceiving() const {
    int unread = 0;
    return IsUsable() && ((ioctl(socket, FIONREAD, &unread) == 0 && unread > 0) || receiving);
}

void Connection::ClearPipe() {
    std::string forgotten;
    lines.TakeRecord(forgotten);
}

int Connection::Disconnect(bool offline) {
    const auto self = shared_from_this(); // saying goodbye may make the owner drop it
    if (offline) netCalls.sayOffline();
    Close();
    ClearPipe();
    return 1;
}

void Connection::Close() {
    if (!IsConnected()) return;
    logLine("Connection Log Connection Closed!");
    const int closing = std::exchange(socket, -1);
    shutdown(closing, SHUT_RDWR); // wakes the receiver
    receiver.join();
    close(closing);
}

void Connection::RecvThreadFunc(int from) {
    std::string buffer(LongestLine, '\0');
    size_t held = 0;
    for (bool open = true; open; receiving = false) {
        pollfd line{from, POLLIN, 0};
        if (poll(&line, 1, -1) < 0) continue;
        receiving = true;
        open = Receive(from, buffer, held);
    }
    closedByServer = true;
    shutdown(from, SHUT_RDWR);
}

// The first bytes of the buffer, as many as held, belong to a line that has not ended yet.
bool Connection::Receive(int from, std::string& buffer, size_t& held) {
    const ssize_t got = recv(from, &buffer[held], buffer.size() - held, 0);
    if (got <= 0) return got < 0 && errno == EINTR;
    logLine("Connection RecvThreadFunc: %zd bytes after %zu", got, held);

    const std::string_view filled(buffer.data(), held + got);
    size_t begin = 0;
    for (size_t end; (end = filled.find('\n', std::max(begin, held))) != filled.npos; begin = end + 1)
        if (!lines.AddRecord(filled.substr(begin, end - begin))) {
            logLine("Connection Log given up: too many answers wait");
            return false;
        }
    held = filled.size() - begin;
    std::memmove(buffer.data(), filled.data() + begin, held);
    if (held < buffer.size()) return true;
    logLine("Connection Log given up: a line without an end");
    return false;
}
