/*
 * Draws many sprites of one texture with a single call. `members[i]` owns quad i of the buffer,
 * and quads written through `quads()` lie behind those, so adding and removing must keep list and
 * buffer in step. Each visit refreshes the members' quads before drawing.
 */
#include "engine/scene/SpriteBatch.h"

#include "engine/core/log.h"
#include "engine/gfx/canvas.h"

#include <algorithm>

namespace eng {

bool SpriteBatch::init(const std::string& file, int capacity) {
    picture = textures::get(file);
    buffer.reserve(capacity);
    return true;
}

// As the batch draws it: in the batch's space, with the sprite's own opacity.
static Quad quadOf(Sprite* sprite) {
    // The empty quad keeps the hidden sprite's slot, so the indices after it still match.
    if (!sprite->visible() || !sprite->m_bDrawSelf) return {};
    // Has to be a copy: transforming the sprite's own kept corners would move them further with
    // each frame.
    Quad quad = sprite->quad();
    Affine at = sprite->parentTransform();
    for (Vertex* v : {&quad.tl, &quad.bl, &quad.tr, &quad.br}) {
        Point p = at({v->x, v->y});
        v->x = p.x;
        v->y = p.y;
        v->a = uint8_t(sprite->opacity());
    }
    return quad;
}

void SpriteBatch::addRenderChild(Node* child, int z, bool add) {
    Node::addRenderChild(child, z, add); // ends in the one below
}

void SpriteBatch::addOnlyRenderChild(Node* child) {
    auto* sprite = dynamic_cast<Sprite*>(child);
    if (!sprite) return logLine("a batch takes sprites only");
    Node::addOnlyRenderChild(sprite);
    if (!m_pRenderChildren) return;
    // With two members the new quad goes to index 2, ahead of those written through `quads()`.
    buffer.insert(quadOf(sprite), int(members.size()));
    members.push_back(sprite);
}

void SpriteBatch::removeAllRenderChild() {
    while (!members.empty()) {
        buffer.erase(int(members.size()) - 1);
        members.pop_back();
    }
    Node::removeAllRenderChild();
}

void SpriteBatch::removeRenderChild(Sprite* sprite) {
    auto it = std::find(members.begin(), members.end(), sprite);
    if (it == members.end()) return;
    buffer.erase(int(it - members.begin()));
    members.erase(it);
    m_pRenderChildren->erase(std::find(m_pRenderChildren->begin(), m_pRenderChildren->end(), sprite));
    // Comes last, as the sprite may be gone once its reference is dropped.
    sprite->drop();
}

void SpriteBatch::visitInside() {
    for (size_t i = 0; i < members.size(); ++i) buffer.updateQuad(quadOf(members[i]), int(i));
    size_t i = 0;
    // Both calls share `i`: the first stops at z 0, the second goes on from there above the batch.
    visitFrom(drawingOrder(), i, 0);
    draw();
    visitFrom(drawingOrder(), i);
}

void SpriteBatch::draw() { canvas::quads(picture, buffer.data(), buffer.count()); }

} // namespace eng
