#pragma once

#include <cstdint>

// The screens behind "Enter", by the building's series. A kind that has none doesn't offer it. Who opens one
// from elsewhere asks rules().CanUseCityManagementByBuildingSeries() first: it says what the city lacks.
bool hasScreen(int series);
void openScreen(int series, int64_t uniqueId);
