#pragma once

#include "game/ui/kit/View.h"

namespace eng {
class Sprite;
}

namespace fight {

// What the armies stand on: a meadow or snow, and below the coast the sea.
class Ground {
public:
    static constexpr float Height = 1536;

    void Load(View field);
    void dress(int weather);     // as a city has it
    void flood(float waterline); // a height on the field

private:
    eng::Sprite *land = nullptr, *beach = nullptr, *sea = nullptr;
};

} // namespace fight
