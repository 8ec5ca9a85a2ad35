#pragma once

#include "engine/scene/Sprite.h"

namespace eng {

// Sparks, smoke, rain: many short-lived pictures. They stay behind when the emitter moves.
class Particles : public Node {
public:
    ~Particles() override;
    using Node::init;
    bool init(const std::string& plist); // false when the file can't be read
    void stopEmission();                 // what lives may end its life
    void restart();
    void draw() override;

private:
    struct Recipe;
    struct Grain;
    Recipe* recipe = nullptr;
    std::vector<Grain> grains;
};

}  // namespace eng
