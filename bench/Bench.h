#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <malloc.h>
#include <string>
#include <vector>

// A measurement against a peer that does the same work: ours may take `most` times as long. The program of a
// group is int main() { return bench::run({{"what is done", 1.3, ours, peer}, ...}); }
namespace bench {

struct Row {
    std::string name;
    double most;
    std::function<void()> ours, peer;
};

inline double millisecondsOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

inline double median(std::vector<double> times) {
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    return times[times.size() / 2];
}

// Both sides work in turn, and each turn gives a ratio: a machine that changes its speed on the way hits both
// alike. Answers the exit status.
inline int run(const std::vector<Row>& rows) {
    mallopt(M_MXFAST, 0); // else what one turn frees lies about in splinters, and slows the next by chance
    constexpr size_t fewest = 11, most = 1001;
    constexpr double enough = 2000; // milliseconds a row
    bool good = true;
    for (const Row& row : rows) {
        row.ours(), row.peer(); // warms the caches
        std::vector<double> ours, peer, ratios;
        for (double spent = 0; ours.size() < fewest || (spent < enough && ours.size() < most);) {
            ours.push_back(millisecondsOf(row.ours));
            peer.push_back(millisecondsOf(row.peer));
            ratios.push_back(ours.back() / peer.back());
            spent += ours.back() + peer.back();
        }
        const double ratio = median(ratios);
        const bool met = ratio <= row.most;
        good &= met;
        std::printf("%-58s %10.3f %10.3f %7.2f %7.2f%s\n", row.name.c_str(), median(ours), median(peer),
                    ratio, row.most, met ? "" : "  MISSED");
        std::fflush(stdout);
    }
    return good ? 0 : 1;
}

} // namespace bench
