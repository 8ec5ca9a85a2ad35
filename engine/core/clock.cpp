/*
 * Tells the time from the system clock or, while one is set, from a faked one; sec builds on ms
 * and ms on now, so fake reaches all three.
 */
#include "engine/core/clock.h"

#include <atomic>
#include <cmath>

namespace eng::clk {

// NAN stands for no faked time.
static std::atomic<double> faked = NAN;

bool now(double& seconds) {
    seconds = faked;
    if (!std::isnan(seconds)) return true;
    timespec t;
    if (clock_gettime(CLOCK_REALTIME, &t) != 0) return false;
    seconds = t.tv_sec + t.tv_nsec / 1e9;
    return true;
}

int64_t ms() {
    double t = 0;
    now(t);
    return int64_t(std::floor(t * 1000 + 1e-3)); // 1e-3: a faked 0.29 is 290, not 289
}

int64_t sec() { return int64_t(std::floor(ms() / 1000.)); }

tm local(int64_t sec) {
    time_t t = sec;
    tm result{};
    localtime_r(&t, &result);
    return result;
}

void fake(double seconds) { faked = seconds; }
void real() { faked = NAN; }

} // namespace eng::clk
