#pragma once

#include "engine/core/Geometry.h"
#include "engine/gfx/Quad.h"

#include <cstdint>
#include <string>
#include <vector>

// Texts from a chain of fonts: each run of letters takes the first font that has them.
namespace eng::fonts {

// `name` then means this font file, with the common chain behind it. A file "fonts/NAME.ttf" or ".otf" of the
// package needs no call; all other names mean the common chain.
void add(const std::string& name, const std::string& file);

struct Layout {
    struct Glyph {
        int font;
        unsigned index;
        Point at; // of its origin, from the lower left of the text's box
    };
    std::vector<Glyph> glyphs;
    float fontSize = 0;
    Size size;

    struct Part { // what one texture shows of it
        unsigned texture;
        std::vector<Quad> quads;
    };
    struct Drawn {
        std::vector<Part> parts;
        Color color;
        float sharpness = 0; // pixels a unit
        unsigned age = 0;
    };
    mutable Drawn drawn;
};
// Area (0, 0): as large as the text, broken at line feeds only. Else wrapped into the area; a height of 0
// follows the text. alignH 0 left 1 centre 2 right; alignV 0 top 1 centre 2 bottom.
Layout layout(const std::string& text, const std::string& font, float size, Size area = {}, int alignH = 0,
              int alignV = 0);
Size measure(const std::string& text, const std::string& font, float size, Size area = {});
void draw(const Layout&, Color); // in the present space of the canvas
void forgetLetters();            // each is painted anew when it is next drawn
// White, premultiplied, into w x h pixels whose first row is the upper one.
void drawInto(std::vector<uint8_t>& rgba, int w, int h, const Layout&);

// The text without what is no UTF-8, also without a character cut in half.
std::string clean(const std::string& text);

} // namespace eng::fonts
