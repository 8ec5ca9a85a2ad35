#pragma once

#include <cstdint>

class QV7GameDataSys;

// How officers rise.
namespace formulas {

constexpr int32_t HighestRank = 12;

struct Career {
    int32_t rank = 0, experience = 0;
};
// What an heir has once another officer has handed on his rank and experience. When their experience together
// reaches the mark of the giver's rank, it buys the rank above.
struct Succession {
    Career heir;
    int32_t gain = 0; // to each ability
};
Succession succeed(const QV7GameDataSys& tables, Career giver, Career heir);

} // namespace formulas
