/*
 * Fills a picture from a file or with text, as RGBA bytes in rows without gaps. Files with
 * transparency get their colours multiplied by alpha on loading, which Texture relies on.
 */
#include "engine/gfx/Image.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/gfx/fonts.h"

#include <SDL_image.h>
#include <memory>

namespace eng {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Adding 127 rounds to the nearest: 3 at alpha 128 is 384 / 255, about 1.5, and becomes 2.
static void premultiply(std::vector<uint8_t>& rgba) {
    for (size_t i = 0; i < rgba.size(); i += 4)
        if (int a = rgba[i + 3]; a != 255)
            for (int c = 0; c < 3; ++c) rgba[i + c] = uint8_t((rgba[i + c] * a + 127) / 255);
}

bool Image::load(const std::string& file) {
    std::string bytes;
    if (!files::read(file, bytes)) return false;
    Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface);
    if (!read) return false;
    Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) return false;
    w = plain->w;
    h = plain->h;
    // Both describe the file's own format; the converted surface has an alpha channel in any case.
    // A colour key counts as alpha.
    bits = read->format->BitsPerPixel;
    alpha = read->format->Amask || SDL_HasColorKey(read.get());
    pixels.resize(size_t(w) * h * 4);
    // Row by row, since a surface may pad its rows to a longer pitch.
    for (int y = 0; y < h; ++y)
        memcpy(&pixels[size_t(y) * w * 4], static_cast<uint8_t*>(plain->pixels) + size_t(y) * plain->pitch,
               size_t(w) * 4);
    if (alpha) premultiply(pixels);
    return true;
}

bool Image::drawText(const std::string& text, const std::string& font, float size, int width, int height,
                     int align) {
    if (width <= 0 || height <= 0) return false;
    w = width;
    h = height;
    bits = 32;
    alpha = true;
    pixels.assign(size_t(w) * h * 4, 0);
    Size box{float(w), float(h)};
    fonts::drawInto(pixels, w, h, fonts::layout(text, font, size, box, align == Right ? 2 : 1, 1));
    return true;
}

uint32_t Image::colorAt(float x, float y) const {
    // Asked in the positive and then negated, so that NaN is refused too. Fractions are cut off
    // below: x = 2.7 reads the second column.
    if (!(x >= 1 && y >= 1 && x <= w && y <= h)) {
        logLine("no pixel at %g, %g in a picture of %d x %d", x, y, w, h);
        return 0;
    }
    const uint8_t* p = &pixels[(size_t(y - 1) * w + size_t(x - 1)) * 4];
    return p[0] | p[1] << 8 | p[2] << 16 | uint32_t(p[3]) << 24;
}

} // namespace eng
