/*
 * Finds out which parts of a quad later opaque quads hide, so that only the rest is drawn. learn
 * measures an opaque rectangle for a texture once, add turns a quad showing it into a box, and
 * uncovered cuts an earlier quad around the boxes that follow it. The rectangles are kept by the
 * texture's address for all Covers together, so forget must run before a texture dies or changes
 * its picture. add needs rising places, because the list is searched as a sorted one.
 */
#include "engine/gfx/Covers.h"

#include "engine/gfx/Image.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace eng {

static auto& cores = *new std::unordered_map<const Texture*, Texture::Ink>;

static Box boxOf(const Quad& q) {
    return {std::min(q.tl.x, q.br.x), std::min(q.tl.y, q.br.y), std::max(q.tl.x, q.br.x),
            std::max(q.tl.y, q.br.y)};
}

// Boxes that lie apart give a reversed result, such as left 20 and right 10 for 0 to 10 and 20 to
// 30, so it must be tested before use.
static Box shared(const Box& a, const Box& b) {
    return {std::max(a.left, b.left), std::max(a.bottom, b.bottom), std::min(a.right, b.right),
            std::min(a.top, b.top)};
}

static bool isWorth(const Box& box) { return !box.empty() && box.area() >= Covers::Worth; }

// Upright and of one colour, so that its pieces look like the whole.
static bool isPlain(Quad q) {
    const auto tinted = [&q](const Vertex& p) {
        return p.r == q.tl.r && p.g == q.tl.g && p.b == q.tl.b && p.a == q.tl.a;
    };
    return tinted(q.bl) && tinted(q.tr) && tinted(q.br) && cutToBox(q, boxOf(q));
}

// The core is the cross of opaque pixels through the middle, drawn in until it clears the round corners.
void Covers::learn(const Texture& texture, const Image& image) {
    const int w = image.width(), h = image.height();
    const uint8_t* rgba = image.rgba();
    const auto opaque = [=](int x, int y) {
        return rgba[(size_t(y) * size_t(w) + size_t(x)) * 4 + 3] == 255;
    };
    int left = 0, top = 0, right = w - 1, bottom = h - 1;
    while (left < right && !opaque(left, h / 2)) ++left;
    while (left < right && !opaque(right, h / 2)) --right;
    while (top < bottom && !opaque(w / 2, top)) ++top;
    while (top < bottom && !opaque(w / 2, bottom)) --bottom;
    // If only the four corner pixels of an 8 x 8 picture are clear, the walks above leave 0 to 7,
    // and one step inward gives 1 to 6.
    while (left < right && top < bottom &&
           !(opaque(left, top) && opaque(right, top) && opaque(left, bottom) && opaque(right, bottom)))
        ++left, ++top, --right, --bottom;
    if (left >= right || top >= bottom) return;
    // So far only the middle lines and the corners were looked at; a single hole elsewhere rules
    // out the whole picture.
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x)
            if (!opaque(x, y)) return;
    // Smoothing mixes the outer half of a pixel with its neighbour, where it has one.
    const auto within = [](int pixel, int side) {
        // Inner pixels count from their centre: pixel 1 of 8 gives 1.5 / 8 = 0.1875. The first and
        // last reach the very edge.
        return pixel == 0 ? 0 : pixel == side - 1 ? 1 : (float(pixel) + 0.5f) / float(side);
    };
    cores[&texture] = {texture.u(within(left, w)), texture.v(within(top, h)), texture.u(within(right, w)),
                       texture.v(within(bottom, h))};
}

void Covers::forget(const Texture& texture) { cores.erase(&texture); }

// Null when the quad has no opaque part that is easily told.
static const Texture::Ink* coreOf(const Quad& quad, const Texture& texture) {
    const auto core = cores.find(&texture);
    const bool oneTexel = quad.tl.u == quad.tr.u || quad.tl.v == quad.bl.v;
    return core == cores.end() || quad.tl.a != 255 || oneTexel || !isPlain(quad) ? nullptr : &core->second;
}

// Two corners are enough, as coreOf lets only upright quads through.
bool Covers::isOpaque(const Quad& quad, const Texture& texture) {
    const Texture::Ink* core = coreOf(quad, texture);
    const auto inside = [core](const Vertex& p) {
        return p.u >= core->left && p.u <= core->right && p.v >= core->top && p.v <= core->bottom;
    };
    return core && inside(quad.tl) && inside(quad.br);
}

void Covers::add(size_t place, Quad quad, const Texture& texture) {
    const Texture::Ink* core = coreOf(quad, texture);
    if (!core || !cutToInk(quad, *core)) return;
    const Box box = boxOf(quad);
    // Rounded inward, so that partly covered edges don't count: 10.3 to 50.7 becomes 11 to 50.
    const Box whole{std::ceil(box.left), std::ceil(box.bottom), std::floor(box.right), std::floor(box.top)};
    if (isWorth(whole)) all.push_back({place, whole});
}

void Covers::uncovered(size_t place, const Quad& quad, std::vector<Quad>& pieces) const {
    const Box box = boxOf(quad);
    if (!isWorth(box) || !isPlain(quad)) return pieces.push_back(quad);
    // Starts at the first cover with a greater place, so a quad never hides itself.
    cut(quad, box, std::ranges::upper_bound(all, place, {}, &Cover::place), pieces);
}

// Takes the first cover that hides enough of the part and goes on with the four strips around the
// hole, each against the later covers only. A hole from 100 to 300 both ways in a part of 400 x
// 400 leaves two strips of 400 x 100 and two of 100 x 200. Where the hole touches an edge, the
// strip is empty and ends at once.
void Covers::cut(const Quad& quad, const Box& part, Next cover, std::vector<Quad>& pieces) const {
    if (part.empty()) return;
    while (cover != all.end() && !isWorth(shared(part, cover->box))) ++cover;
    if (cover == all.end()) {
        pieces.push_back(quad);
        if (part != boxOf(quad)) cutToBox(pieces.back(), part);
        return;
    }
    const Box hole = shared(part, cover->box);
    for (const Box& rest : {Box{part.left, hole.top, part.right, part.top},
                            Box{part.left, part.bottom, part.right, hole.bottom},
                            Box{part.left, hole.bottom, hole.left, hole.top},
                            Box{hole.right, hole.bottom, part.right, hole.top}})
        cut(quad, rest, cover + 1, pieces);
}

} // namespace eng
