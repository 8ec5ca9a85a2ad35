/*
 * Tells how a class of units or a city's defence fires, and builds the file names of its picture
 * and sounds. The tables last for the whole run, so callers may keep the pointers and references
 * and must not free them.
 */
#include "game/fight/scene/Weapon.h"

#include "game/fight/model/Turninfo.h"

#include <iterator>

namespace fight {
namespace {

constexpr int FirstClass = 301;
constexpr const char *Shelled = "beipaoji", *Bombed = "beihongzha";

// A row is found by its place, class 301 first, so rows may not be swapped or left out.
constexpr Weapon ofUnits[] = {
    {"bullet", 3, 0, nullptr, 3, 3, 301},    // riflemen
    {"flame", 7, 14, Shelled, 3, 3, 302},    // engineers
    {"grenade", 1, 150, Bombed, 3, 1, 303},  // howitzer
    {"shell", 3, 0, Shelled, 1, 1, 304},     // light tank
    {"shell", 1, 12, Shelled, 1, 1, 305},    // medium tank
    {"heavy", 1, 12, Bombed, 1, 1, 306},     // heavy tank
    {"tracer", 2, 0, nullptr, 4, 2, 307},    // scout plane
    {"bomb", 1, 50, Bombed, 2, 2, 308},      // dive bomber
    {"tracer", 6, 0, nullptr, 4, 2, 309},    // fighter
    {"load", 4, 70, Bombed, 2, 2, 310},      // heavy bomber
    {"torpedo", 2, -24, Shelled, 1, 1, 311}, // destroyer
    {"heavy", 3, 120, Bombed, 1, 1, 312},    // cruiser
    {"plane", 3, 90, Shelled, 1, 1, 313},    // carrier
};
constexpr Weapon ofDefences[] = {
    {"bullet", 6, 0, nullptr, 1, 1, 301},
    {"shell", 1, 0, Shelled, 1, 1, 305},
    {"tracer", 4, 30, Shelled, 4, 1, 304},
};

std::string sound(const char* kind, int number) {
    return std::string("effect/se_") + kind + std::to_string(number) + ".wav";
}

} // namespace

std::string Weapon::picture() const { return std::string("battlefield/shot_") + shot + ".png"; }
std::string Weapon::fireSound() const { return sound("fire", fire); }
std::string Weapon::flightSound() const { return sound("shot", voice); }
std::string Weapon::defeatSound() const { return sound("defeat", defeat); }

const Weapon* weaponOf(int army) {
    const int index = classOf(army) - FirstClass;
    // Class 305 gives index 4, the medium tank; classes below 301 or above 313 give null.
    return index >= 0 && index < std::ssize(ofUnits) ? &ofUnits[index] : nullptr;
}

// Counts from 1, hence the subtraction; keeping to the range is up to the caller.
const Weapon& weaponOfDefence(int number) { return ofDefences[number - 1]; }

} // namespace fight
