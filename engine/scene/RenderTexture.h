#pragma once

#include "engine/scene/Sprite.h"

namespace eng {

// A picture drawn by the game: what is visited between `begin` and `end`. As a node it stands upright; a
// sprite made of its texture is upside down.
class RenderTexture : public Node {
public:
    ~RenderTexture() override;
    using Node::init;
    bool init(int w, int h);
    void begin();
    void end();
    Texture* texture() const { return picture; }
    void draw() override;

    // The sprite's outline, `width` wide, placed over the sprite's place.
    static RenderTexture* outline(Sprite*, float width, Color, int opacity = 255);

private:
    Ptr<Texture> picture;
    unsigned framebuffer = 0;
};

} // namespace eng
