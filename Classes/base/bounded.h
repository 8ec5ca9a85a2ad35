#pragma once

#include "base/JsonView.h"

#include <algorithm>

// An amount, or a time in milliseconds, from outside. It is held far above any true one, and so far below the
// end of 64 bits that it can be summed, and multiplied by some ten thousands.
inline int64_t bounded(JsonView number) {
    constexpr int64_t Most = 100'000'000'000'000;
    return std::clamp(number.big(), -Most, Most);
}

// The same for what is reckoned with in 32 bits: units and people; levels, abilities, percentages and pixels.
inline int32_t headcount(JsonView number) { return std::clamp(number.integer(), -10'000'000, 10'000'000); }
inline int32_t modest(JsonView number) { return std::clamp(number.integer(), -30'000, 30'000); }

// A name from outside, cut where no true one reaches.
inline std::string nameOf(JsonView text) {
    constexpr size_t Longest = 100;
    std::string name = text.text();
    if (name.size() <= Longest) return name;
    size_t end = Longest;
    while ((name[end] & 0xC0) == 0x80) --end; // no letter is halved
    return name.substr(0, end);
}
