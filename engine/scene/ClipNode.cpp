/*
 * Draws its children through `canvas::stencil` with another node as the shape. That shape is a
 * part: a Ptr holds it, and it isn't among the children.
 */
#include "engine/scene/ClipNode.h"

#include "engine/gfx/canvas.h"

namespace eng {

ClipNode::~ClipNode() {
    if (shape) dropPart(shape);
}

bool ClipNode::init(Node* stencil) {
    setAnchor({0, 0});
    setStencil(stencil);
    return true;
}

void ClipNode::setStencil(Node* stencil) {
    if (shape) dropPart(shape);
    shape = stencil;
    if (shape) adoptPart(shape);
}

void ClipNode::visitInside() {
    if (!shape) return;
    canvas::stencil([this] { shape->visit(); }, [this] { Node::visitInside(); }, least, opposite);
}

} // namespace eng
