#pragma once

#include "engine/core/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace eng {

// A picture in memory.
class Image : public Ref {
public:
    enum Align { Right = 50, Centre = 51 }; // both vertically in the middle

    bool load(const std::string& file);
    // White text on a transparent ground of w x h.
    bool drawText(const std::string& text, const std::string& font, float size, int w, int h, int align);

    int width() const { return w; }
    int height() const { return h; }
    int bitsPerPixel() const { return bits; }
    bool hasAlpha() const { return alpha; }
    bool premultiplied() const { return alpha; }
    const uint8_t* rgba() const { return pixels.data(); }
    // Column and row count from 1, from the top left: red, green << 8, blue << 16, alpha << 24. 0 outside.
    uint32_t colorAt(float x, float y) const;

private:
    int w = 0, h = 0, bits = 32;
    bool alpha = true;
    std::vector<uint8_t> pixels;
};

} // namespace eng
