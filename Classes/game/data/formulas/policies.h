#pragma once

#include "game/data/QV7GameDataSys.h"

#include <algorithm>

namespace formulas {

constexpr int32_t LongestPolicy = 24; // hours

// The seconds for which a policy can't be used again after it was in force so long.
inline double coolDown(const GamePolicy& policy, double hours) {
    return 3600 * (policy.cdbase + policy.cdaddi * std::max(0.0, hours - 1));
}

} // namespace formulas
