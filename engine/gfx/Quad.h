#pragma once

#include "engine/core/Geometry.h"

#include <vector>

namespace eng {

// z is how much further than the picture's plane a corner lies, in distances of the eye: it leaves x and y
// alone and lets the texture recede.
struct Vertex {
    float x = 0, y = 0, z = 0;
    uint8_t r = 255, g = 255, b = 255, a = 255;
    float u = 0, v = 0;
};
// In the order of a triangle strip. Colours are plain, not multiplied by their alpha.
struct Quad {
    Vertex tl, bl, tr, br;
};
static_assert(sizeof(Vertex) == 24 && sizeof(Quad) == 96);

// How a picture covers what is behind it, in OpenGL's numbers; {0, 0} = as the texture needs it.
struct Blend {
    unsigned source = 0, target = 0;
    bool operator==(const Blend&) const = default;
    static const Blend Add;
};

// The quads of a batch.
class QuadBuffer {
public:
    explicit QuadBuffer(int capacity = 0) { reserve(capacity); }

    int capacity() const { return int(quads.size()); }
    int count() const { return used; }
    const Quad* data() const { return quads.data(); }
    void reserve(int capacity);

    int m_nWriteIndex = 0;
    void updateQuad(const Quad& quad); // appends at m_nWriteIndex; refused with a log line when full
    void updateQuad(const Quad& quad, int index);
    void insert(const Quad& quad, int index);
    void erase(int index);
    void clear() { used = m_nWriteIndex = 0; }

private:
    std::vector<Quad> quads;
    int used = 0;
};

} // namespace eng
