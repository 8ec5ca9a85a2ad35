#pragma once

#include "game/data/QV7GameDataSys.h"

#include <algorithm>

namespace formulas {

// Two kinds of help that no effect in the tables tells.
constexpr bool letsBuildOneMore(int32_t policy) { return policy == 7; }
constexpr bool sendsOneMore(int32_t policy) { return policy == 2 || policy == 4; } // troop

constexpr int32_t LongestPolicy = 24; // hours

// The seconds for which a policy can't be used again after it was in force so long.
inline double coolDown(const GamePolicy& policy, double hours) {
    return 3600 * (policy.cdbase + policy.cdaddi * std::max(0.0, hours - 1));
}

} // namespace formulas
