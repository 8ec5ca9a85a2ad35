#pragma once

#include "engine/gfx/cuts.h"

#include <vector>

namespace eng {

class Image;

// The places of a frame that opaque pictures fill. What was drawn there before them needn't be: panels hide
// most of the ground that they stand on.
class Covers {
public:
    static constexpr float Worth = 16000; // a smaller area is filled sooner than it is cut

    // Remembers where the picture of a texture is opaque.
    static void learn(const Texture& texture, const Image& image);
    static void forget(const Texture& texture);
    static bool isOpaque(const Quad& quad, const Texture& texture); // all over

    // `place` counts the quads in the order of their drawing.
    void add(size_t place, Quad quad, const Texture& texture);
    void clear() { all.clear(); }
    bool anyAfter(size_t place) const { return !all.empty() && all.back().place > place; }
    // Appends what the later ones leave to be seen of a quad.
    void uncovered(size_t place, const Quad& quad, std::vector<Quad>& pieces) const;

private:
    struct Cover {
        size_t place;
        Box box;
    };
    using Next = std::vector<Cover>::const_iterator;
    void cut(const Quad& quad, const Box& part, Next cover, std::vector<Quad>& pieces) const;

    std::vector<Cover> all;
};

} // namespace eng
