/*
 * Trims textured quads on the CPU, by the inked part of a picture or by a clip box, moving corners
 * and texture coordinates together so that what remains looks as before.
 */
#include "engine/gfx/cuts.h"

#include <algorithm>

namespace eng {

static float between(float a, float b, float k) { return a + (b - a) * k; }

bool cutToInk(Quad& q, const Texture::Ink& ink) {
    float wide = q.tr.u - q.tl.u, high = q.bl.v - q.tl.v;
    // A quad without extent in the texture, or set aslant in it, passes uncut.
    if (wide == 0 || high == 0 || q.tl.u != q.bl.u || q.tl.v != q.tr.v) return true;
    // Shares of the quad's width, sorted because a mirrored one has a negative `wide`: u from 0 to
    // 0.5 with ink from 0.1 to 0.4 gives 0.2 and 0.8.
    auto [x0, x1] = std::minmax({(ink.left - q.tl.u) / wide, (ink.right - q.tl.u) / wide});
    auto [y0, y1] = std::minmax({(ink.top - q.tl.v) / high, (ink.bottom - q.tl.v) / high});
    float left = std::max(x0, 0.f), right = std::min(x1, 1.f);
    float top = std::max(y0, 0.f), bottom = std::min(y1, 1.f);
    if (left >= right || top >= bottom) return false;

    const Quad all = q;
    auto place = [&all, wide, high](Vertex& v, float x, float y) {
        auto within = [&](auto value) {
            return between(between(value(all.tl), value(all.tr), x), between(value(all.bl), value(all.br), x),
                           y);
        };
        // Positions are weighted by 1 + z; at z = 0 this is plain interpolation.
        float far = within([](const Vertex& p) { return 1 + p.z; });
        v.x = within([](const Vertex& p) { return p.x * (1 + p.z); }) / far;
        v.y = within([](const Vertex& p) { return p.y * (1 + p.z); }) / far;
        v.z = far - 1;
        v.u = all.tl.u + wide * x;
        v.v = all.tl.v + high * y;
    };
    place(q.tl, left, top);
    place(q.bl, left, bottom);
    place(q.tr, right, top);
    place(q.br, right, bottom);
    return true;
}

bool cutToBox(Quad& q, const Box& box) {
    if (q.tl.x != q.bl.x || q.tr.x != q.br.x || q.tl.y != q.tr.y || q.bl.y != q.br.y || q.tl.u != q.bl.u ||
        q.tr.u != q.br.u || q.tl.v != q.tr.v || q.bl.v != q.br.v || q.tl.z != 0)
        return false;
    // Kept from before the cut, as the loop changes `q.tl` first and the others still measure from
    // it.
    float left = q.tl.x, top = q.tl.y, u = q.tl.u, v = q.tl.v;
    float du = (q.tr.u - u) / (q.tr.x - left), dv = (q.bl.v - v) / (q.bl.y - top);
    for (Vertex* p : {&q.tl, &q.bl, &q.tr, &q.br}) {
        p->x = std::clamp(p->x, box.left, box.right);
        p->y = std::clamp(p->y, box.bottom, box.top);
        p->u = u + (p->x - left) * du;
        p->v = v + (p->y - top) * dv;
    }
    return true;
}

} // namespace eng
