#pragma once

#include "game/ui/figures/colors.h"
#include "game/ui/kit/Rows.h"

#include <cstdint>
#include <string>
#include <vector>

struct GameArmy;
struct GameBuilding;
class UserCity;

// One thing that a building, a technology or a unit needs, as it is shown to the player.
struct Need {
    std::string picture, text;
    bool met = false;
    bool ownRow = false; // a technology: their names are long
    void write(View icon, View label) const;
};
std::vector<Need> needsOf(const GameBuilding& building);                       // what must stand or be known
std::vector<Need> priceOf(const GameBuilding& building, const UserCity& city); // crop, steel, oil, metal
// Cells of two columns: what must stand first, then on a new row the price. `label`: the tag within a cell.
void showNeeds(Rows& cells, int label, const std::vector<Need>& needs, const std::vector<Need>& price);
std::string nameOf(const GameBuilding& building); // with its level

std::vector<Need> needsOf(const GameArmy& unit);
std::vector<Need> priceOf(const GameArmy& unit, int64_t count,
                          const UserCity& city); // the same four, as shares
Need shareOf(int64_t needed, int64_t held);      // "300/1.20M"
