/*
 * A TCP server on the loopback address for one client at a time, which the test plays by hand, and
 * a collector of the game's log. connect() opens a client and takes it from the queue; then line()
 * and request() read what it sends, while send() and answer() reply. Bytes are kept between the
 * reads, for one recv may bring half a request or several. accept() or connect() has to come
 * before reading and writing.
 */
#include "support/TestPeer.h"

#include "base/JsonView.h"
#include "engine/core/log.h"
#include "game/net/Encryptor.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

// Limits the blocking accept and recv calls, so a silent client becomes a test failure and not a
// hang.
static constexpr timeval Patience{60, 0};

TestPeer::TestPeer(int port) {
    listener = socket(AF_INET, SOCK_STREAM, 0);
    setsockopt(listener, SOL_SOCKET, SO_RCVTIMEO, &Patience, sizeof Patience);
    const int yes = 1;
    // Lets a fixed port be bound again while connections of an earlier run still linger.
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_port = htons(uint16_t(port));
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), length), 0) << "the port is taken";
    listen(listener, 8);
    // For port 0 the system picks a free one at bind, so the real number has to be read back.
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &length);
    listeningAt = ntohs(address.sin_port);
}

TestPeer::~TestPeer() {
    close();
    ::close(listener);
}

static bool opened(Connection& connection) {
    return soon([&] { return connection.GetResponse(), connection.IsConnected(); });
}

boost::shared_ptr<Connection> TestPeer::connect() {
    auto connection = Connection::GetConnection("127.0.0.1", listeningAt, 1);
    // This has to return without waiting for the other side, since accept() follows on the same
    // thread.
    connection->OpenAsync();
    accept();
    EXPECT_TRUE(opened(*connection));
    return connection;
}

void TestPeer::awaitWords() {
    const int seconds = Patience.tv_sec;
    setsockopt(listener, IPPROTO_TCP, TCP_DEFER_ACCEPT, &seconds, sizeof seconds);
}

void TestPeer::jam() {
    // On Linux a backlog of 0 still holds one finished connection. The plug takes that place and
    // is never accepted, so the attempts of later clients stay unanswered.
    listen(listener, 0);
    plug = Connection::GetConnection("127.0.0.1", listeningAt, 1);
    plug->OpenAsync();
    EXPECT_TRUE(opened(*plug));
}

void TestPeer::accept() {
    close();
    client = ::accept(listener, nullptr, nullptr);
    ASSERT_GE(client, 0) << "nobody connects";
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &Patience, sizeof Patience);
}

void TestPeer::close() {
    if (client >= 0) ::close(client);
    client = -1;
    // What is left of this client must not be read as the start of the next one's first request.
    received.clear();
}

std::string TestPeer::line() {
    size_t end;
    while ((end = received.find("\n\r\n")) == received.npos) {
        char bytes[4096];
        const ssize_t got = recv(client, bytes, sizeof bytes, 0);
        if (got <= 0) {
            ADD_FAILURE() << "no request comes";
            return "";
        }
        received.append(bytes, got);
    }
    const std::string line = received.substr(0, end);
    // The end mark has three bytes: "ab\n\r\ncd" answers "ab" and leaves "cd" for the next call.
    received.erase(0, end + 3);
    return line;
}

Json::Value TestPeer::request() {
    Json::Value request;
    parseJson(line(), request);
    return request;
}

bool TestPeer::isQuiet() {
    char byte;
    // The peek leaves the byte for line(). A connection that the client has closed gives 0 and so
    // doesn't count as quiet.
    return received.empty() && recv(client, &byte, 1, MSG_PEEK | MSG_DONTWAIT) < 0;
}

void TestPeer::send(std::string_view bytes) {
    while (!bytes.empty()) {
        // Room to write must be the only event: a hang-up, an error or five seconds without room
        // ends the sending, and the rest of the bytes is dropped.
        pollfd room{client, POLLOUT | POLLRDHUP, 0};
        if (poll(&room, 1, 5000) <= 0 || room.revents != POLLOUT) return; // the client has gone
        // Without MSG_NOSIGNAL a broken connection would raise a signal that ends the whole test
        // process. A partial write is normal, and the loop goes on with what remains.
        const ssize_t sent = ::send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent > 0) bytes.remove_prefix(sent);
    }
}

void TestPeer::answer(int id, const char* body, int status) {
    // The body goes in as it stands, so it must be JSON itself; a text needs its own quotes.
    send(Encryptor::GetInstance().AnswerLine("{\"CMD_BODY\":" + std::string(body) +
                                             ",\"CMD_ID\":" + std::to_string(id) +
                                             ",\"CMD_STATUS\":" + std::to_string(status) + "}"));
}

Log::Log() {
    eng::readLog([this](const std::string& line) {
        const std::lock_guard lock(guard);
        lines += line + '\n';
    });
}

// The reader holds a pointer to this object, so it is taken out before the lines and their guard
// are gone.
Log::~Log() { eng::readLog(nullptr); }

bool Log::says(const std::string& text) const {
    const std::lock_guard lock(guard);
    return lines.find(text) != lines.npos;
}
