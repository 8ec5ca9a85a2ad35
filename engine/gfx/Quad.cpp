/*
 * Keeps quads in a vector whose size is the capacity, with the first `used` of them counting as
 * present.
 */
#include "engine/gfx/Quad.h"

#include "engine/core/log.h"

#include <algorithm>

namespace eng {

void QuadBuffer::reserve(int capacity) {
    if (capacity > int(quads.size())) quads.resize(capacity);
}

void QuadBuffer::updateQuad(const Quad& quad) {
    if (m_nWriteIndex < 0 || m_nWriteIndex >= capacity())
        return logLine("updateQuadWithTexture: Invalid index");
    quads[m_nWriteIndex++] = quad;
    used = std::max(used, m_nWriteIndex);
}

void QuadBuffer::updateQuad(const Quad& quad, int index) {
    if (index < 0 || index >= capacity()) return logLine("updateQuadWithTexture: Invalid index");
    quads[index] = quad;
    // Writing at 5 in an empty buffer makes the count 6, with whatever 0 to 4 held before.
    used = std::max(used, index + 1);
}

void QuadBuffer::insert(const Quad& quad, int index) {
    // Grows to 16, 32, 64 and so on, which also leaves the free slot that the shift below needs.
    if (used == capacity()) reserve(std::max(16, used * 2));
    index = std::clamp(index, 0, used);
    std::move_backward(quads.begin() + index, quads.begin() + used, quads.begin() + used + 1);
    quads[index] = quad;
    ++used;
}

void QuadBuffer::erase(int index) {
    if (index < 0 || index >= used) return;
    std::move(quads.begin() + index + 1, quads.begin() + used, quads.begin() + index);
    --used;
}

} // namespace eng
