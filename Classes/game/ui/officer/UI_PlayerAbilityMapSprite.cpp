/*
 * Draws one octagon, or two over each other, round the sprite's origin. cornersOf turns values
 * into corners, one of the two setters stores them, and draw chooses the form by `hasSelf`. putOn
 * makes a new sprite without corners, so its caller has to set them.
 */
#include "game/ui/officer/UI_PlayerAbilityMapSprite.h"

#include "engine/core/Ref.h"
#include "engine/gfx/shapes.h"
#include "engine/ui/Widget.h"

#include <algorithm>

using Octagon = UI_PlayerAbilityMapSprite::Octagon;

UI_PlayerAbilityMapSprite* UI_PlayerAbilityMapSprite::create() {
    return eng::make<UI_PlayerAbilityMapSprite>();
}

UI_PlayerAbilityMapSprite* UI_PlayerAbilityMapSprite::putOn(eng::Widget* picture) {
    constexpr int Tag = 101;
    auto* chart = create();
    chart->setPercentPoint({0, 215});
    chart->setPos({picture->size().w / 2, picture->size().h / 2});
    // The chart before it carries the same tag and is removed first, so repeated calls do not pile
    // up charts.
    picture->skin()->removeChild(Tag);
    picture->skin()->addChild(chart, Tag, Tag);
    return chart;
}

// With `full` at 100, a value of 50 lies 95 + 215 * 0.5 = 202.5 from the middle, 0 lies at 95 and
// 100 at 310. `full` must be above 0, since it divides.
Octagon UI_PlayerAbilityMapSprite::cornersOf(const std::array<float, 8>& values, float full) {
    constexpr float Inner = 95, Way = 215, Slant = 0.7f;
    // Neighbours here are neighbours on the ring, because fill and outline join the corners in
    // this order. A Slant of 0.7 makes the diagonals about 0.99 long, nearly the same as the
    // straight ones.
    static constexpr Octagon axes{{{0, 1},
                                   {Slant, Slant},
                                   {1, 0},
                                   {Slant, -Slant},
                                   {0, -1},
                                   {-Slant, -Slant},
                                   {-1, 0},
                                   {-Slant, Slant}}};
    Octagon corners;
    for (size_t i = 0; i < corners.size(); ++i)
        corners[i] = axes[i] * (Inner + Way * std::min(values[i], full) / full);
    return corners;
}

void UI_PlayerAbilityMapSprite::setPoints(const Octagon& corners) {
    points = corners;
    // The old `selfPoints` stay but are not read while this is false.
    hasSelf = false;
}

void UI_PlayerAbilityMapSprite::setPointsAndSelfPoints(const Octagon& corners, const Octagon& own) {
    points = corners;
    selfPoints = own;
    hasSelf = true;
}

static void fill(const Octagon& corners, eng::Color color) {
    // Eight triangles meet in the middle, and the modulo joins corner 7 back to corner 0. This
    // also fills shapes with dents, where a corner lies further in than its neighbours.
    for (size_t i = 0; i < corners.size(); ++i)
        eng::shapes::triangle(corners[i], corners[(i + 1) % corners.size()], {}, color);
}

static void outline(const Octagon& corners, eng::Color color) {
    eng::shapes::lineWidth(2);
    eng::shapes::outline({corners.begin(), corners.end()}, color);
}

// Each corner glows.
static void dot(const Octagon& corners, eng::Color glow, eng::Color core) {
    // The discs go from large and faint to small and solid, so the core ends up on top.
    for (eng::Point corner : corners) {
        eng::shapes::disc(corner, 6, 36, {glow.r, glow.g, glow.b, 25});
        eng::shapes::disc(corner, 4, 16, {glow.r, glow.g, glow.b, 100});
        eng::shapes::disc(corner, 2, 8, core);
    }
}

static constexpr eng::Color Brass{255, 200, 60}, BrassGlow{255, 201, 161}, BrassCore{255, 243, 243};
static constexpr eng::Color Blue{0, 153, 255}, BlueGlow{131, 211, 255};

void UI_PlayerAbilityMapSprite::draw() {
    if (hasSelf) return drawAndSelf();
    fill(points, {138, 102, 69, 51});
    outline(points, Brass);
    dot(points, BrassGlow, BrassCore);
}

// Both outlines come last, so that neither chart's filling or dots cover them. The brass filling
// is fainter than in draw, 38 instead of 51, as a second one lies over it.
void UI_PlayerAbilityMapSprite::drawAndSelf() {
    fill(points, {138, 102, 69, 38});
    dot(points, BrassGlow, BrassCore);
    fill(selfPoints, {0, 214, 255, 38});
    dot(selfPoints, BlueGlow, BlueGlow);
    outline(points, Brass);
    outline(selfPoints, Blue);
}
