#pragma once

#include "engine/scene/Sprite.h"

namespace eng {

// Many quads of one texture, drawn in one call: those written into `quads()` and one for each render child,
// which must be a sprite of that texture. Ordinary children are drawn over them as everywhere.
class SpriteBatch : public Node {
public:
    SpriteBatch() { Node::setAnchor({0, 0}); }
    using Node::init;
    bool init(const std::string& file, int capacity);
    Texture* texture() const { return picture; }
    QuadBuffer& quads() { return buffer; }

    void addRenderChild(Node* child, int z, bool add) override;
    void addOnlyRenderChild(Node* child) override;
    void removeAllRenderChild() override;
    void removeRenderChild(Sprite* sprite);
    void draw() override;

protected:
    void visitInside() override;

private:
    Ptr<Texture> picture;
    QuadBuffer buffer;
    std::vector<Sprite*> members; // the render children in the order of their quads, which are the first ones
};

} // namespace eng
