#include "game/fight/scene/Ground.h"

#include "engine/engine.h"
#include "game/fight/model/weather.h"

namespace fight {
namespace {

constexpr float Width = 1920, Beach = 64; // the sea's picture begins with the beach
constexpr char Meadow[] = "background/bg.png", Snow[] = "background/snow.png", Sea[] = "background/sea.png";

eng::Sprite* layOn(View field, bool covers) {
    auto* ground = eng::make<eng::Sprite>();
    ground->setAnchor({0, 0});
    if (covers) ground->setBlend({.source = 1, .target = 0}); // it replaces what is behind it: drawn faster
    field->addChild(ground, -1);
    return ground;
}

} // namespace

void Ground::Load(View field) {
    land = layOn(field, true);
    sea = layOn(field, true);
    beach = layOn(field, false);
    land->setTexture(eng::textures::get(Meadow));
}

void Ground::dress(int sky) { land->setTexture(eng::textures::get(sky == weather::Snow ? Snow : Meadow)); }

// Land and sea end where they meet, so that nothing is painted twice.
void Ground::flood(float waterline) {
    const float coast = std::min(waterline, Height);
    land->setTexture(land->texture(), {0, 0, Width, Height - coast});
    land->setPos({0, coast});
    eng::Texture* water = eng::textures::get(Sea);
    sea->setTexture(water, {0, Beach, Width, coast});
    beach->setTexture(water, {0, 0, Width, Beach});
    beach->setPos({0, coast});
}

} // namespace fight
