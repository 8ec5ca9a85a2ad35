#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>
#include <string>
#include <vector>

struct GameBuilding;
class UserCity;
namespace eng {
class ImageView;
class Label;
} // namespace eng

constexpr eng::Color EnoughColor{87, 235, 72}, ShortColor{244, 55, 55};

// One thing that a building or a technology needs, as it is shown to the player.
struct Need {
    std::string picture, text;
    bool met = false;
    void write(eng::ImageView* icon, eng::Label* label) const;
};
std::vector<Need> needsOf(const GameBuilding& building);                       // what must stand or be known
std::vector<Need> priceOf(const GameBuilding& building, const UserCity& city); // crop, steel, oil, metal
std::string nameOf(const GameBuilding& building);                              // with its level
