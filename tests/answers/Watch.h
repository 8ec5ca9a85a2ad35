#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

// What the answers asked of the screens, map and head-up display, which themselves stay out of the test.
namespace watch {

inline std::vector<std::string> calls;         // such as HUD::onrefreshdata(41), in their order
inline std::map<std::string, int64_t> results; // what a function answers instead of 0, by its name
inline std::set<std::string> reached;          // names of all that was called or asked

int64_t called(const char* symbol, const std::array<int64_t, 6>& registers);

} // namespace watch

// Whole numbers and addresses arrive alike for every function. An odd address would mean a virtual one.
#define WATCH(symbol)                                                                                        \
    extern "C" __attribute__((aligned(2)))                                                                   \
    int64_t __wrap_##symbol(int64_t a, int64_t b, int64_t c, int64_t d, int64_t e, int64_t f) {              \
        return watch::called(#symbol, {a, b, c, d, e, f});                                                   \
    }
