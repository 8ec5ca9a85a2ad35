#pragma once

#include "engine/scene/Sprite.h"

namespace eng {

// Many sprites of one texture, drawn in one call. Its children and render children are sprites of that
// texture.
class SpriteBatch : public Node {
public:
    using Node::init;
    bool init(const std::string& file, int capacity);
    Texture* texture() const { return picture; }
    QuadBuffer& quads() { return buffer; }

    void addChild(Node* child) override;
    void addChild(Node* child, int z, int tag = -1) override;
    void addRenderChild(Node* child, int z, bool add) override;
    void addOnlyRenderChild(Node* child) override;
    void removeAllRenderChild() override;
    void removeRenderChild(Sprite*);
    void draw() override;

protected:
    void visitInside() override;

private:
    Ptr<Texture> picture;
    QuadBuffer buffer;
    std::vector<Sprite*> members; // render children, in the order of their quads
};

}  // namespace eng
