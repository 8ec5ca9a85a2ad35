/*
 * Loads a local server with one thread and one client for each player. The threads log in, prepare
 * their requests, wait for one another and then measure, each into its own list. The lists are
 * merged under a lock, and after all threads have joined, the 99th percentile decides the exit
 * code.
 */
#include "Bench.h"
#include "support/LocalServer.h"
#include "support/Scratch.h"

#include <barrier>
#include <mutex>

// Two hundred players in a peopled world, each asking five times a second for what the game asks for most,
// while the server keeps its world on disk. An answer within the mark is one that nobody waits for.
int main() {
    constexpr int players = 200, requests = 50, mark = 50;
    std::freopen("/dev/null", "w", stderr); // the log
    // Declared before the server so that it is destroyed after it; the server's world file lies in
    // this folder.
    const Scratch home;
    LocalServer server(home.path + "/world.json", 1, true);
    std::vector<double> times;
    std::mutex guard;
    std::barrier entered(players);

    std::vector<std::thread> threads;
    for (int number = 0; number < players; ++number)
        threads.emplace_back([&, number] {
            Client client(server);
            client.enter("P" + std::to_string(number));
            const Json::Value home = client.get(cmd::RefreshPlayerInfo)["citylit"][0];
            const Json::Value city = home["cityid"];
            // The window of 20 by 20 cells starts 10 left of and 10 below the home city in cell
            // numbers. A city at x 100, y 50 gives 90 + 40 * 600 = 24090.
            const int corner = home["cposx"].asInt() - 10 + (home["cposy"].asInt() - 10) * 600;
            const Json::Value window =
                object({{"mapID", 0}, {"mgridpos", corner}, {"mgridw", 20}, {"mgridh", 20}});
            const std::function<void()> asks[] = {
                [&] { client.get(cmd::Ping); },
                [&] { client.data(city, 148); },
                [&] { client.get(cmd::RequestIntelligence); },
                [&] { client.data(city, 0xff); },
                [&] { client.get(cmd::RefreshMap, window); },
            };
            // The barrier counts exactly as many arrivals as there are threads, so no log-in falls
            // into the measured time. The sleep after it spreads the players over 200 milliseconds
            // instead of letting them all ask at once.
            entered.arrive_and_wait();
            std::this_thread::sleep_for(std::chrono::milliseconds(number));
            std::vector<double> own;
            for (int i = 0; i < requests; ++i) {
                // Players start at different requests: number 3 begins with the fourth. With 50
                // rounds each of the five is asked ten times.
                own.push_back(bench::millisecondsOf(asks[(i + number) % std::size(asks)]));
                std::this_thread::sleep_for(std::chrono::milliseconds(200));
            }
            // Taken once, after the last request, so waiting for the lock does not count in any
            // answer's time.
            const std::lock_guard lock(guard);
            times.insert(times.end(), own.begin(), own.end());
        });
    for (std::thread& thread : threads) thread.join();

    std::ranges::sort(times);
    // Of 200 * 50 = 10,000 sorted times this is number 9900 counted from zero, which leaves 99
    // slower or equal ones above it.
    const double slowest = times[times.size() * 99 / 100];
    const bool met = slowest <= mark;
    std::printf("%-58s %10.3f %10s %7s %7d%s\n", "99 of 100 answers to 200 players, within (ms)", slowest, "",
                "", mark, met ? "" : "  MISSED");
    return met ? 0 : 1;
}
