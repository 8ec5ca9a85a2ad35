#pragma once

#include <cstdint>

// What it costs to have running work done at once.
namespace formulas {

enum class Work { Building, Research, Training };

// The last minutes of building and research cost nothing.
constexpr int64_t freeSeconds(Work work) { return work == Work::Training ? 0 : 300; }

// A diamond for every three minutes begun.
constexpr int32_t hastePrice(Work work, int64_t secondsLeft) {
    constexpr int64_t SecondsOfADiamond = 180;
    const int64_t paid = secondsLeft - freeSeconds(work);
    return paid > 0 ? int32_t((paid + SecondsOfADiamond - 1) / SecondsOfADiamond) : 0;
}

} // namespace formulas
