#pragma once

#include <string>

namespace fight {

// How a class of units fires and falls.
struct Weapon {
    const char* shot; // what flies: battlefield/shot_NAME.png
    int rounds;
    float arc;         // how high above the straight way
    const char* burst; // the animation where it lands; null for bullets
    int fire, defeat;  // effect/se_fireN.wav, effect/se_defeatN.wav
    int voice;         // effect/se_shotN.wav, while it flies

    std::string picture() const;
    std::string fireSound() const;
    std::string flightSound() const;
    std::string defeatSound() const;
};

const Weapon* weaponOf(int army);          // null for a class that has none
const Weapon& weaponOfDefence(int number); // 1 to 3

} // namespace fight
