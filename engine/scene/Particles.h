#pragma once

#include "engine/gfx/Quad.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Node.h"

namespace eng {

// Sparks, smoke, rain: many short-lived pictures. They stay behind when the emitter moves.
class Particles : public Node {
public:
    Particles();
    ~Particles() override;
    using Node::init;
    bool init(const std::string& plist); // false when the file can't be read
    void stopEmission();                 // what lives may end its life
    void restart();
    void draw() override;

private:
    struct Recipe;
    struct Grain;
    void emit(float dt);

    std::unique_ptr<Recipe> recipe;
    std::vector<Grain> grains;
    std::vector<Quad> quads;
    float running = 0, owed = 0; // seconds of emission; grains not yet made
    double last = 0;             // when it was drawn
    bool emitting = true;
};

} // namespace eng
