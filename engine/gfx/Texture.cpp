#include "engine/gfx/Texture.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/gfx/Covers.h"
#include "engine/gfx/Image.h"
#include "engine/gfx/canvas.h"
#include "engine/gfx/sheets.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <set>
#include <unordered_map>

namespace eng {

Texture::~Texture() { release(); }

void Texture::release() {
    Covers::forget(*this);
    if (sheet >= 0) {
        float side = float(sheets::side());
        sheets::free({sheet, int(std::lround(sheetU * side)), int(std::lround(sheetV * side)), pixelsWide,
                      pixelsHigh});
    } else if (name) {
        canvas::raw(); // it may wait to be drawn
        glDeleteTextures(1, &name);
    }
    name = 0;
    trimmed = false;
    sheet = -1;
    sheetU = sheetV = 0;
    sheetW = sheetH = 1;
}

int Texture::maxSize() {
    static const int size = [] {
        int most = 0;
        glGetIntegerv(GL_MAX_TEXTURE_SIZE, &most);
        return most;
    }();
    return size;
}

Size Texture::texels() const {
    float side = sheet >= 0 ? float(sheets::side()) : 0;
    return sheet >= 0 ? Size{side, side} : Size{float(pixelsWide), float(pixelsHigh)};
}

bool Texture::load(const std::string& file) {
    Ptr<Image> image = make<Image>();
    return image->load(file) && take(*image);
}

bool Texture::take(const Image& image) {
    int w = image.width(), h = image.height();
    canvas::raw();
    sheets::Place place;
    if (sheets::put(image.rgba(), w, h, place)) {
        release();
        float side = float(sheets::side());
        sheet = place.sheet;
        name = sheets::glName(sheet);
        sheetU = place.x / side;
        sheetV = place.y / side;
        sheetW = w / side;
        sheetH = h / side;
        pixFormat = Pix::RGBA8888;
        pixelsWide = w;
        pixelsHigh = h;
        contentSize = {float(w), float(h)};
    } else if (!upload(image.rgba(), Pix::RGBA8888, w, h, {float(w), float(h)})) {
        return false;
    }
    hasPremultipliedAlpha = true;
    findInk(image);
    Covers::learn(*this, image);
    return true;
}

// Most pictures have clear borders, and filling those costs as much as the rest.
void Texture::findInk(const Image& image) {
    int w = image.width(), h = image.height(), left = w, right = 0, top = h, bottom = 0;
    const uint32_t* pixels = reinterpret_cast<const uint32_t*>(image.rgba());
    for (int y = 0; y < h; ++y) {
        const uint32_t *row = pixels + size_t(y) * size_t(w), *end = row + w;
        const uint32_t* first = std::find_if(row, end, [](uint32_t p) { return p != 0; });
        if (first == end) continue;
        while (!end[-1]) --end;
        left = std::min(left, int(first - row));
        right = std::max(right, int(end - row));
        top = std::min(top, y);
        bottom = y + 1;
    }
    // One pixel more: stretched pictures fade out into it.
    left = std::max(left - 1, 0);
    top = std::max(top - 1, 0);
    right = std::min(right + 1, w);
    bottom = std::min(bottom + 1, h);
    trimmed = right > left && (right - left < w || bottom - top < h);
    inked = {u(float(left) / float(w)), v(float(top) / float(h)), u(float(right) / float(w)),
             v(float(bottom) / float(h))};
}

bool Texture::upload(const void* pixels, Pix format, int w, int h, Size content) {
    static constexpr struct {
        unsigned format, type;
    } kinds[] = {{GL_RGBA, GL_UNSIGNED_BYTE},         {GL_RGBA, GL_UNSIGNED_BYTE},
                 {GL_RGB, GL_UNSIGNED_BYTE},          {GL_RGB, GL_UNSIGNED_SHORT_5_6_5},
                 {GL_ALPHA, GL_UNSIGNED_BYTE},        {GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4},
                 {GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1}};
    if (w <= 0 || h <= 0 || w > maxSize() || h > maxSize()) {
        logLine("no texture of %d x %d: the most is %d", w, h, maxSize());
        return false;
    }
    canvas::raw();
    release();
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    auto kind = kinds[int(format)];
    glTexImage2D(GL_TEXTURE_2D, 0, int(kind.format), w, h, 0, kind.format, kind.type, pixels);
    for (unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (unsigned axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
    pixFormat = format == Pix::Auto ? Pix::RGBA8888 : format;
    pixelsWide = w;
    pixelsHigh = h;
    contentSize = content;
    hasPremultipliedAlpha = false;
    return true;
}

static std::unordered_map<std::string, Ptr<Texture>>& cache =
    *new std::unordered_map<std::string, Ptr<Texture>>;

Texture* textures::get(const std::string& file) {
    auto it = cache.find(file);
    if (it != cache.end()) return it->second;
    Ptr<Texture> texture = make<Texture>();
    if (texture->load(file)) return cache[file] = texture;
    static std::set<std::string>& reported = *new std::set<std::string>;
    if (reported.insert(file).second)
        logLine("%s: %s", file.c_str(), files::exists(file) ? "not a picture" : "no such picture");
    return nullptr;
}

void textures::drop(const std::string& file) { cache.erase(file); }

void textures::dropUnused() {
    std::erase_if(cache, [](const auto& entry) { return entry.second->holders() == 1; });
}

} // namespace eng
