#pragma once

#include <cstdint>

// The screens behind "Manage", by the building's series. A kind that has none doesn't offer it.
bool hasScreen(int series);
void openScreen(int series, int64_t uniqueId);
