#pragma once

#include "engine/scene/Sprite.h"

#include <array>

namespace eng {
class Widget;
}

// The chart of a player's eight abilities: an octagon with its corners pulled out, over the own player's when
// there is one. It lies round the sprite's own (0, 0).
class UI_PlayerAbilityMapSprite : public eng::Sprite {
public:
    using Octagon = std::array<eng::Point, 8>;

    static UI_PlayerAbilityMapSprite* create();
    // In the middle of the picture, in the place of the one before.
    static UI_PlayerAbilityMapSprite* putOn(eng::Widget* picture);
    // A value of 0 lies on the inner ring, one of `full` or more on the outer.
    static Octagon cornersOf(const std::array<float, 8>& values, float full = 100);
    void setPercentPoint(eng::Point point) { percentPoint = point; }
    void setPoints(const Octagon& corners);
    void setPointsAndSelfPoints(const Octagon& corners, const Octagon& own);
    void draw() override;

private:
    void drawAndSelf();

    Octagon points{}, selfPoints{};
    eng::Point percentPoint;
    bool hasSelf = false;
};
