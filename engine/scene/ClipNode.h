#pragma once

#include "engine/scene/Node.h"

namespace eng {

// Shows its children only where the stencil's alpha is above the threshold. Without a stencil nothing shows.
class ClipNode : public Node {
public:
    ~ClipNode() override;
    bool init() override { return init(nullptr); }
    bool init(Node* stencil);
    Node* stencil() const { return shape; }
    bool inverted() const { return opposite; }
    void setStencil(Node* stencil);
    void setThreshold(float t) { least = t; }
    void setInverted(bool i) { opposite = i; }

protected:
    void visitInside() override;

private:
    Ptr<Node> shape;
    float least = 0;
    bool opposite = false;
};

} // namespace eng
