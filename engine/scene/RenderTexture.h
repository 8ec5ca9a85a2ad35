#pragma once

#include "engine/scene/Sprite.h"

namespace eng {

// A picture drawn by the game: what is visited between `begin` and `end`. As a node it stands upright; a
// sprite made of its texture is upside down.
class RenderTexture : public Node {
public:
    using Node::init;
    bool init(int w, int h);
    void begin();
    void end(); // waits for the card, to keep the pixels: not for every frame
    Texture* texture() const { return picture; }
    void draw() override;

    // The sprite's outline, `width` wide, placed over the sprite's place.
    static RenderTexture* outline(Sprite*, float width, Color, int opacity = 255);

private:
    bool bind();
    void unbind();

    Ptr<Texture> picture;
    unsigned framebuffer = 0; // while it is drawn into
    int outer = 0;            // the one that was bound before
};

} // namespace eng
