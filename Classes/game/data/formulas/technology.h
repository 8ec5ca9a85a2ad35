#pragma once

#include <cstdint>

class QV7GameDataSys;

namespace formulas {

// A technology works only in a city whose own technology centre (a building id) could have researched it.
bool worksWith(const QV7GameDataSys& tables, int32_t technology, int32_t centre);

} // namespace formulas
