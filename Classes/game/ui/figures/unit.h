#pragma once

#include "game/ui/kit/View.h"

#include <map>

// The widgets that show a kind of unit; a screen names those that it has.
struct UnitViews {
    View picture{}, ground{}, name{}, model{}, count{}; // `model`: the name of its make
};
// The ground is that of the player's side. A count below 0 is left out.
void showUnit(const UnitViews& views, int unitId, int64_t count = -1);

int countOf(const std::map<int32_t, int32_t>& army, int unitId);
std::string unitPicture(int unitId);
std::string unitIcon(int unitId); // square
std::string unitGround(int side, bool chosen = false);
