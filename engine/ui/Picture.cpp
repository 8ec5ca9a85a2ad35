/*
 * Draws a texture into the node's box: whole, cut into nine parts, or just its left share. load()
 * and copy() choose the texture; draw() leaves the plain case to Sprite and otherwise builds up to
 * nine quads from one Cuts per axis.
 */
#include "engine/ui/Picture.h"

#include "engine/gfx/canvas.h"

#include <algorithm>

namespace eng {

bool Picture::init() { return Sprite::init(); }

void Picture::load(const std::string& file) {
    // The same name is loaded again once the texture is gone.
    if (file == name && texture()) return;
    name = file;
    setTexture(file.empty() || file == " " ? nullptr : textures::get(file));
}

Size Picture::pictureSize() const { return texture() ? Size{textureRect().w, textureRect().h} : Size{}; }

void Picture::copy(const Picture& other) {
    cut = other.cut;
    shown = other.shown;
    if (other.texture()) {
        name = other.name;
        setTexture(other.texture(), other.textureRect());
    } else {
        // A source without a texture still has its name to load from.
        load(other.name);
    }
    setFlipX(other.flipX());
    setFlipY(other.flipY());
}

namespace {

// One axis of a picture cut in three: four places in the box, and the same four in the picture, 0 to 1.
struct Cuts {
    float box[4], picture[4];

    Cuts(float size, float full, float first, float last, bool cut) {
        // Uncut, the outer parts shrink to nothing and the middle one spans the box.
        if (!cut)
            first = last = 0;
        else if (!first && !last)
            first = last = full / 3;
        // Edges of 20 and 40 in a box of 30 are halved to 10 and 20, which leaves no middle.
        float fits = std::min(1.f, size / std::max(first + last, 0.001f)); // a box smaller than its edges
        float b[] = {0, first * fits, size - last * fits, size}, p[] = {0, first / full, 1 - last / full, 1};
        std::copy(b, b + 4, box);
        std::copy(p, p + 4, picture);
    }
};

} // namespace

void Picture::draw() {
    Texture* sheet = texture();
    Size full = pictureSize(), whole = sheet ? sheet->size() : Size{};
    // Also keeps the divisions below from meeting a zero size.
    if (!full.w || !full.h || !size().w || !size().h) return;
    if (!cut.on && shown >= 1) return Sprite::draw();

    bool thirds = cut.edges == std::array<float, 4>{};
    auto [left, bottom, right, top] =
        thirds ? std::array{full.w / 3, full.h / 3, full.w / 3, full.h / 3} : cut.edges;
    // Mirrored, the picture's right edge lies at the left of the box, so the widths change places
    // with it.
    if (flipX()) std::swap(left, right);
    Cuts x(size().w, full.w, left, right, cut.on), y(size().h, full.h, bottom, top, cut.on);
    Rect rect = textureRect();
    auto u = [&](float part) { return sheet->u((rect.x + rect.w * (flipX() ? 1 - part : part)) / whole.w); };
    // The box counts upwards and the picture downwards, so the unflipped case is the one that
    // turns round.
    auto v = [&](float part) { return sheet->v((rect.y + rect.h * (flipY() ? part : 1 - part)) / whole.h); };
    Color c = color();
    auto corner = [&](float px, float py, float pu, float pv) {
        return Vertex{px, py, 0, c.r, c.g, c.b, c.a, u(pu), v(pv)};
    };

    Quad quads[9];
    int count = 0;
    float end = size().w * shown;
    for (int i = 0; i < 3; ++i) {
        float x0 = x.box[i], x1 = std::min(x.box[i + 1], end), u0 = x.picture[i], u1 = x.picture[i + 1];
        if (x1 <= x0) continue;
        // A part cut short shows as much less of its picture instead of squeezing it: uncut, 100
        // wide and half shown, x1 is 50 and u1 is 0.5.
        u1 = u0 + (u1 - u0) * (x1 - x0) / (x.box[i + 1] - x0);
        for (int j = 0; j < 3; ++j) {
            float y0 = y.box[j], y1 = y.box[j + 1], v0 = y.picture[j], v1 = y.picture[j + 1];
            if (y1 > y0)
                quads[count++] = {corner(x0, y1, u0, v1), corner(x0, y0, u0, v0), corner(x1, y1, u1, v1),
                                  corner(x1, y0, u1, v0)};
        }
    }
    canvas::quads(sheet, quads, count, blend(), program());
}

} // namespace eng
