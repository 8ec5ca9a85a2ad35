/*
 * Brings pictures to the graphics card and remembers how to send them again. take puts an Image on
 * a shared sheet if one has room, or else into a texture of its own; upload always makes one of
 * its own. Either way release first gives up the old picture. renewAll sends every living texture
 * again, from its file or from the bytes that upload kept. The cache at the end holds one texture
 * for each file name until it is dropped.
 */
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
#include <unordered_set>

namespace eng {

static std::unordered_set<Texture*>& all = *new std::unordered_set<Texture*>;

// How OpenGL calls a format, and the bytes of a pixel.
static auto kindOf(Pix format) {
    // The format's number is the index, so the rows must stay in the order of Pix.
    static constexpr struct {
        unsigned format, type, bytes;
    } kinds[] = {{GL_RGBA, GL_UNSIGNED_BYTE, 4},         {GL_RGBA, GL_UNSIGNED_BYTE, 4},
                 {GL_RGB, GL_UNSIGNED_BYTE, 3},          {GL_RGB, GL_UNSIGNED_SHORT_5_6_5, 2},
                 {GL_ALPHA, GL_UNSIGNED_BYTE, 1},        {GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, 2},
                 {GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1, 2}};
    return kinds[int(format)];
}

// Works the pixel place back out of the sheet coordinates. It rounds, because a plain cast could
// turn 299.99997 into 299.
static sheets::Place placeOf(const Texture& texture, int sheet) {
    const auto pixel = [](float coordinate) { return int(std::lround(coordinate * float(sheets::side()))); };
    return {sheet, pixel(texture.u(0)), pixel(texture.v(0)), texture.pixelW(), texture.pixelH()};
}

Texture::Texture() { all.insert(this); }

Texture::~Texture() {
    release();
    all.erase(this);
}

int Texture::living() { return int(all.size()); }

void Texture::release() {
    Covers::forget(*this);
    // placeOf reads the sheet coordinates, so this comes before they are reset. The OpenGL name of
    // a sheet is shared with other pictures and isn't deleted.
    if (sheet >= 0) {
        sheets::free(placeOf(*this, sheet));
    } else if (name) {
        canvas::raw(); // it may wait to be drawn
        glDeleteTextures(1, &name);
    }
    name = 0;
    trimmed = false;
    sheet = -1;
    sheetU = sheetV = 0;
    sheetW = sheetH = 1;
    source.clear();
    kept.clear();
}

int Texture::maxSize() {
    // Asked once and kept, so the first call needs a current context.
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
    if (!image->load(file) || !take(*image)) return false;
    // Set last, since take empties it by way of release.
    source = files::find(file); // an update may put another before it
    return true;
}

bool Texture::take(const Image& image) {
    int w = image.width(), h = image.height();
    canvas::raw();
    sheets::Place place;
    if (sheets::put(image.rgba(), w, h, place)) {
        // Only now, when the new place is found: the old one was still taken during the search, so
        // the two can't overlap.
        release();
        float side = float(sheets::side());
        sheet = place.sheet;
        name = sheets::glName(sheet);
        // On a sheet with a side of 1024, a place at x = 256 gives 0.25.
        sheetU = place.x / side;
        sheetV = place.y / side;
        sheetW = w / side;
        sheetH = h / side;
        pixFormat = Pix::RGBA8888;
        pixelsWide = w;
        pixelsHigh = h;
        contentSize = {float(w), float(h)};
    } else {
        if (!shape(Pix::RGBA8888, w, h, {float(w), float(h)})) return false;
        send(image.rgba());
    }
    // shape has set this to false, as upload needs it.
    hasPremultipliedAlpha = true;
    // Both turn shares of the picture into texture coordinates, so the sheet fields must be set by
    // now.
    findInk(image);
    Covers::learn(*this, image);
    return true;
}

// Most pictures have clear borders, and filling those costs as much as the rest.
void Texture::findInk(const Image& image) {
    // Starts reversed, so the first row with ink sets all four. right and bottom lie one past the
    // last inked pixel.
    int w = image.width(), h = image.height(), left = w, right = 0, top = h, bottom = 0;
    const uint32_t* pixels = reinterpret_cast<const uint32_t*>(image.rgba());
    for (int y = 0; y < h; ++y) {
        const uint32_t *row = pixels + size_t(y) * size_t(w), *end = row + w;
        // With alpha multiplied in, a clear pixel is zero in all four bytes, so one comparison
        // tells it.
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
    // Ink in columns 10 to 59 of 100 gives 9 to 61, and the picture is trimmed. A wholly clear one
    // gives 99 to 1 and isn't.
    trimmed = right > left && (right - left < w || bottom - top < h);
    inked = {u(float(left) / float(w)), v(float(top) / float(h)), u(float(right) / float(w)),
             v(float(bottom) / float(h))};
}

bool Texture::upload(const void* pixels, Pix format, int w, int h, Size content) {
    if (!shape(format, w, h, content)) return false;
    // Copied because there is no file to read again, and only after shape, which empties `kept`.
    // Null pixels leave it empty, and renew then sends null as well.
    if (const auto* bytes = static_cast<const uint8_t*>(pixels))
        kept.assign(bytes, bytes + size_t(w) * size_t(h) * kindOf(format).bytes);
    send(pixels);
    return true;
}

// Gives up the old picture for one of its own, which is still to be sent.
bool Texture::shape(Pix format, int w, int h, Size content) {
    // Refused before anything is released, so the old picture stays.
    if (w <= 0 || h <= 0 || w > maxSize() || h > maxSize()) {
        logLine("no texture of %d x %d: the most is %d", w, h, maxSize());
        return false;
    }
    canvas::raw();
    release();
    pixFormat = format == Pix::Auto ? Pix::RGBA8888 : format;
    pixelsWide = w;
    pixelsHigh = h;
    contentSize = content;
    hasPremultipliedAlpha = false;
    return true;
}

void Texture::send(const void* pixels) {
    const auto kind = kindOf(pixFormat);
    name = sheets::newTexture();
    // Rows are packed: 5 pixels of GL_RGB take 15 bytes, where the default alignment of 4 would
    // step 16.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, int(kind.format), pixelsWide, pixelsHigh, 0, kind.format, kind.type,
                 pixels);
}

void Texture::renew() {
    if (!pixelsWide) return;
    if (source.empty()) return send(kept.empty() ? nullptr : kept.data());
    Image image;
    std::vector<uint8_t> clear;
    // Another size wouldn't fit the place on the sheet or the coordinates already handed out, so
    // it counts as unreadable.
    if (!image.load(source) || image.width() != pixelsWide || image.height() != pixelsHigh) {
        logLine("%s: can't be read again as it was", source.c_str());
        clear.resize(size_t(pixelsWide) * size_t(pixelsHigh) * 4);
        // The picture is now clear and must no longer hide what lies behind it.
        Covers::forget(*this);
    }
    const uint8_t* rgba = clear.empty() ? image.rgba() : clear.data();
    if (sheet < 0) return send(rgba);
    name = sheets::glName(sheet);
    sheets::write(rgba, placeOf(*this, sheet));
}

void Texture::renewAll() {
    for (Texture* texture : all) texture->renew();
}

static std::unordered_map<std::string, Ptr<Texture>>& cache =
    *new std::unordered_map<std::string, Ptr<Texture>>;

// The pointer is borrowed from the cache; a caller that keeps it must hold a Ptr, or drop and
// dropUnused may free it. Failures aren't cached, so the file is tried again each time, but logged
// once.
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
    // One holder means the cache's own Ptr is the last.
    std::erase_if(cache, [](const auto& entry) { return entry.second->holders() == 1; });
}

} // namespace eng
