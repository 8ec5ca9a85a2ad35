/*
 * Opens a TCP connection on a detached thread, sends requests from the calling thread and cuts
 * what comes back into lines on a receiver thread. OpenAsync only starts the opening; GetResponse
 * has to be called regularly, because it notices the end of the opening through takeOpened, which
 * starts the receiver and sends the requests that waited. The receiver hands whole lines over in
 * the pipe from which GetResponse makes answers. Close raises bQuitThread, wakes the receiver and
 * joins it before the descriptor is closed.
 */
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
constexpr std::chrono::milliseconds SendPause{100};
constexpr timeval Patience{3, 0};         // with a server that doesn't accept
constexpr timeval SendPatience{0, 50000}; // with one that doesn't read: the game stands still

// Gives a connected descriptor, or -1. Only the first IPv4 address found is tried. Patience bounds
// the connecting, not the name lookup before it.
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
    // Otherwise Nagle's algorithm could hold a short request back until the server has
    // acknowledged the one before.
    setsockopt(made, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    setsockopt(made, SOL_SOCKET, SO_SNDTIMEO, &Patience, sizeof Patience); // connect, too
    if (made >= 0 && connect(made, found->ai_addr, found->ai_addrlen)) {
        logLine("failed to connect socket!");
        logLine("Connection Closed!");
        close(std::exchange(made, -1));
    }
    // The same option serves twice: 3 seconds for the connect above, 50 ms for each later send. A
    // send that runs out of time reports fewer bytes than asked, which Send takes for a failure.
    setsockopt(made, SOL_SOCKET, SO_SNDTIMEO, &SendPatience, sizeof SendPatience);
    freeaddrinfo(found);
    return made;
}

} // namespace

// Rings on a thread of its own, for which nobody waits: who hangs up early leaves it to end by itself.
struct Connection::Call {
    // Differs from -1, so that an opening that goes on can be told from one that failed.
    static constexpr int Ringing = -2;
    std::atomic<int> socket = Ringing; // -1: no answer

    // Closes a socket that nobody took. takeOpened leaves -1 here when it takes the descriptor
    // over, so it has one owner at a time.
    ~Call() {
        if (socket >= 0) close(socket);
    }
    static std::shared_ptr<Call> to(const std::string& host, int port) {
        const auto call = std::make_shared<Call>();
        // The thread copies the pointer and so holds a share of the call. When Close drops the
        // connection's share first, the call lives until the thread is done, and its destructor
        // closes the socket.
        std::thread([=] { call->socket = connectTo(host, port); }).detach();
        return call;
    }
};

boost::shared_ptr<Connection> Connection::GetConnection(const std::string& host, int port, int type) {
    // Host and port go together: a host with port 0 still leads to LobbyHost and LobbyPort.
    const bool known = !host.empty() && port;
    boost::shared_ptr<Connection> made(
        new Connection(known ? host : LobbyHost, known ? port : LobbyPort, type));
    logLine("Connection Log new connection:host = %s, port = %d, conntype = %d", made->host.c_str(),
            made->port, type);
    return made;
}

Connection::Connection(const std::string& host, int port, int type) : host(host), port(port), type(type) {
    srand48(eng::clk::sec());
    // With a 64-bit long, the first number lies between 1 and 1000: if lrand48 gives 2^30, it is
    // 1000 * 2^30 / 2^31 + 1 = 501.
    msgno = lrand48() * 1000 / (int64_t(1) << 31) + 1;
}

int Connection::OpenAsync() {
    if (!IsConnected() && !call) call = Call::to(host, port);
    return 1;
}

bool Connection::IsOpening() const { return call && call->socket == Call::Ringing; }

void Connection::takeOpened() {
    if (!call || IsOpening()) return;
    socket = std::exchange(call, {})->socket.exchange(-1);
    // Taken out before anything is sent: a failing SendRequest may disconnect, and Close clears
    // the member while the loop below still runs over its requests.
    const auto requests = std::exchange(waiting, {});
    // After a refusal the requests that waited are dropped, and ClearPipe gives up their orders.
    if (!IsConnected()) return ClearPipe();
    socklen_t size = sizeof localAddress;
    getsockname(socket, reinterpret_cast<sockaddr*>(&localAddress), &size);
    localAddress.sin_addr = {};
    // Reset before the thread starts, because a bQuitThread left from an earlier Close would end
    // its loop at once.
    closedByServer() = bQuitThread = false;
    receiver = std::thread(&Connection::RecvThreadFunc, this, socket);
    for (const auto& request : requests)
        if (IsConnected()) SendRequest(request);
}

void Connection::ConnectHost(const std::string& newHost, int newPort) {
    if (newHost.empty() || newPort < 1 || newPort > 65535) return;
    host = newHost;
    port = newPort;
}

// Blocks the caller while it connects, unlike OpenAsync. Disconnect comes first, so that the old
// receiver is joined before the socket is replaced.
int Connection::Reconnect() {
    Disconnect(false);
    socket = connectTo(host, port);
    if (IsConnected()) closedByServer() = false;
    return IsConnected();
}

// False unless all of them went out.
bool Connection::Send(std::string_view bytes) const {
    if (errno && errno != ENOENT) logLine("lastError:%d", std::exchange(errno, 0));
    // Without the flag, writing to a connection that the other side has closed raises SIGPIPE,
    // which by default ends the process.
    const ssize_t count = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (count != ssize_t(bytes.size())) logLine("SendBytes:%zd", count);
    return count == ssize_t(bytes.size());
}

void Connection::SendHeartBeat() {
    if (IsConnected() && !Send("\xff\r\n")) sendFailed = true;
}

// Empties the pipe in each round and then pauses. The stop is looked at between rounds only, so it
// can take a pause and the rest of the records to work.
void Connection::SendThreadFunc(std::stop_token stop) {
    for (std::string record; !stop.stop_requested(); std::this_thread::sleep_for(SendPause))
        while (IsUsable() && !sendFailed && sendPipe.TakeRecord(record))
            if (!Send(record)) sendFailed = true;
}

int Connection::SendCommandAsync(const boost::shared_ptr<BaseCommand>& request) {
    if (sendFailed) return 0;
    if (IsConnected() && closedByServer()) logLine("Connection Log Connection has been closed by server!");
    if (!IsUsable()) return 0;
    ++sent;
    // Noted before the sending, so that a failure that disconnects gives this order up as well.
    openOrders.sent(request->GetCommandId());
    // While the call exists, even if it has been answered, requests queue up. takeOpened sends
    // them in the order they came, before any later one.
    if (!call) return SendRequest(request);
    waiting.push_back(request);
    return 1;
}

int Connection::SendRequest(const boost::shared_ptr<BaseCommand>& request) {
    // Set before the attempt: if it fails, ClearPipe already passes on that something may have
    // gone out.
    hasSent = true;
    request->setMsgNO(msgno++);
    if (Send(request->ToString() + "\r\n")) return 1;
    if (datagramMode)
        sendFailed = true;
    else
        Disconnect(false);
    return 1;
}

boost::shared_ptr<BaseResponse> Connection::GetResponse() {
    // Nothing else calls takeOpened; without this an opening would never be completed.
    takeOpened();
    std::string line;
    while (lines.TakeRecord(line)) {
        if (!datagramMode && line.ends_with('\n')) line.pop_back();
        auto answer = ResponseFactory::CreateResponse(line);
        if (!answer) continue;
        openOrders.heard(*answer);
        return answer;
    }
    return nullptr;
}

// Bytes count from the moment they lie in the socket until their lines are in the pipe: the
// receiver sets its flag before it reads them and clears it after adding them.
bool Connection::IsReceiving() const {
    int unread = 0;
    return IsUsable() && ((ioctl(socket, FIONREAD, &unread) == 0 && unread > 0) || receiving);
}

void Connection::ClearPipe() {
    std::string forgotten;
    resendPipe.TakeRecord(forgotten);
    lines.TakeRecord(forgotten);
    if (openOrders.giveUp()) netCalls.orderLost(hasSent);
}

int Connection::Disconnect(bool offline) {
    const auto self = shared_from_this(); // saying goodbye may make the owner drop it
    if (offline) {
        const OpenOrders before = openOrders;
        netCalls.sayOffline();
        openOrders = before; // nobody waits for the answer to a goodbye
    }
    // Goes before ClearPipe: with the receiver joined, no further line arrives meanwhile.
    Close();
    ClearPipe();
    return 1;
}

void Connection::Close() {
    call.reset();
    waiting.clear();
    if (!IsConnected()) return;
    logLine("Connection Log Connection Closed!");
    const int closing = std::exchange(socket, -1);
    // Raised before the shutdown, or the woken receiver would report that the server had closed
    // the connection.
    bQuitThread = true;
    shutdown(closing, SHUT_RDWR); // wakes the receiver
    // Joined before the close, since the system may give a closed number to a new descriptor,
    // which the receiver would then read.
    if (receiver.joinable()) receiver.join();
    close(closing);
}

void Connection::RecvThreadFunc(int from) {
    std::string buffer(LongestLine, '\0');
    size_t held = 0;
    for (bool open = true; open && !bQuitThread; receiving = false) {
        pollfd line{from, POLLIN, 0};
        if (poll(&line, 1, -1) < 0) continue;
        receiving = true;
        open = Receive(from, buffer, held);
    }
    if (bQuitThread) return;
    closedByServer() = true;
    // The descriptor stays open, because the connection still holds its number; Close is what
    // closes it.
    shutdown(from, SHUT_RDWR);
}

// The first bytes of the buffer, as many as held, belong to a line that has not ended yet.
bool Connection::Receive(int from, std::string& buffer, size_t& held) {
    socklen_t size = sizeof localAddress;
    // Appends to the unfinished line. At least one byte of room is left, as a full buffer ends the
    // receiving below, so a result of 0 means that the server has closed.
    const ssize_t got = recvfrom(from, &buffer[held], buffer.size() - held, 0,
                                 reinterpret_cast<sockaddr*>(&localAddress), &size);
    if (got < 0 && errno == EINTR) return true;
    if (got < 0) logLine("SendBytes:%zd", got);
    if (got <= 0) return false;
    // Not the bytes themselves: they may hold a token, under a key that every copy of the game has.
    logLine("Connection RecvThreadFunc: recvPacket.buff = (%zd bytes)", got);
    logLine("Connection RecvThreadFunc: unReceivedBytes = %zu", held);

    std::string_view stream(buffer.data(), held + got);
    if (!DealWithStream(stream, held)) return false;
    held = stream.size();
    // The unfinished rest moves to the front; both ranges may overlap. With 3 bytes held and 10
    // read, a last line feed at the 8th byte leaves 5.
    std::memmove(buffer.data(), stream.data(), held);
    if (held < buffer.size()) return true;
    logLine("Connection Log given up: a line without an end");
    return false;
}

// Moves the whole lines from the stream into the pipe. Its first bytes, as many as searched, end none.
bool Connection::DealWithStream(std::string_view& stream, size_t searched) {
    // Only the first search skips bytes already searched. Once a line is removed, the stream
    // begins with new ones, so later searches start at 0.
    for (size_t end; (end = stream.find('\n', std::exchange(searched, 0))) != stream.npos;) {
        logLine("pipe = %x", unsigned(reinterpret_cast<uintptr_t>(&lines)));
        if (!lines.AddRecord(stream.substr(0, end + 1), bInsertHead)) {
            logLine("Connection Log given up: too many answers wait");
            return false;
        }
        stream.remove_prefix(end + 1);
    }
    return true;
}
