#pragma once

#include "engine/gfx/Quad.h"
#include "engine/gfx/Texture.h"

#include <algorithm>

namespace eng {

struct Box {
    float left, bottom, right, top;
    bool operator==(const Box&) const = default;
    bool empty() const { return !(left < right && bottom < top); }
    bool meets(const Box& o) const {
        return left < o.right && o.left < right && bottom < o.top && o.bottom < top;
    }
    bool inside(const Box& o) const {
        return left >= o.left && right <= o.right && bottom >= o.bottom && top <= o.top;
    }
    float area() const { return (right - left) * (top - bottom); }
    void include(const Box& o) {
        *this = {std::min(left, o.left), std::min(bottom, o.bottom), std::max(right, o.right),
                 std::max(top, o.top)};
    }
};

// Leaves out the clear borders of the picture; false when nothing remains.
bool cutToInk(Quad& quad, const Texture::Ink& ink);
// Cuts an upright quad as a scissor would; false, and nothing done, when it isn't upright.
bool cutToBox(Quad& quad, const Box& box);

} // namespace eng
