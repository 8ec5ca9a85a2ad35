/*
 * Runs a Java process and talks with it over one socket pair. The constructor starts it, tell
 * writes orders as lines, and says and end read through listen, which gathers what comes in
 * output. heard marks how far says has searched, so waits must follow the order in which the texts
 * are written.
 */
#include "host/JavaMachine.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

using namespace std::chrono_literals;

static constexpr auto Patience = 90s, BetweenOrders = 1s;
static auto now() { return std::chrono::steady_clock::now(); }

JavaMachine::JavaMachine(const std::vector<std::string>& gameOptions) {
    std::vector<std::string> words{JAVA, "-Xcheck:jni", "--enable-native-access=ALL-UNNAMED"};
    words.insert(words.end(), {"-Djava.library.path=" LIBRARIES, "-cp", JAR, "TestHost"});
    words.insert(words.end(), gameOptions.begin(), gameOptions.end());
    std::vector<char*> arguments;
    // These pointers reach into words, which must not change from here until the spawn.
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int ends[2];
    socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends);
    line = ends[0];
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (int standard : {0, 1, 2}) posix_spawn_file_actions_adddup2(&files, ends[1], standard);
    posix_spawn_file_actions_addclosefrom_np(&files, 3); // or it would keep the server's port open
    if (posix_spawn(&process, JAVA, &files, nullptr, arguments.data(), environ) != 0) process = 0;
    posix_spawn_file_actions_destroy(&files);
    // With this end still open here, read would not report that the machine has ended.
    close(ends[1]);
}

JavaMachine::~JavaMachine() {
    if (process && kill(process, SIGKILL) == 0) waitpid(process, nullptr, 0);
    close(line);
}

void JavaMachine::tell(const std::string& order) {
    // Without MSG_NOSIGNAL, writing to a machine that has ended would raise SIGPIPE and end the
    // test program.
    send(line, (order + "\n").c_str(), order.size() + 1, MSG_NOSIGNAL);
}

bool JavaMachine::listen() {
    pollfd waiting{line, POLLIN, 0};
    // Silence for 50 ms does not mean the machine has ended, so this answers true.
    if (poll(&waiting, 1, 50) <= 0) return true;
    char bytes[4096];
    const ssize_t count = read(line, bytes, sizeof bytes);
    if (count <= 0) return false;
    output.append(bytes, size_t(count));
    std::fwrite(bytes, 1, size_t(count), stderr);
    return true;
}

bool JavaMachine::says(const std::string& text, const std::vector<std::string>& orders) {
    const auto start = now();
    for (int given = 0; output.find(text, heard) == output.npos;) {
        if (!listen() || now() > start + Patience) return false;
        // Order n is due n seconds after the start: of two orders, the first goes out at 0 s and 2
        // s, the second at 1 s.
        if (!orders.empty() && now() > start + given * BetweenOrders) tell(orders[given++ % orders.size()]);
    }
    heard = output.find(text, heard) + text.size();
    return true;
}

int JavaMachine::end() {
    shutdown(line, SHUT_WR);
    for (const auto start = now(); listen();)
        if (!process || now() > start + Patience) return -1;
    int status = -1;
    // Clears process, so the destructor has nothing to kill. The status is the raw one of waitpid:
    // 0 for exit code 0, but 256 for exit code 1.
    waitpid(std::exchange(process, 0), &status, 0);
    return status;
}
