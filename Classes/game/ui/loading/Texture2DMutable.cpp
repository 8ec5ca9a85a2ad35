/*
 * Keeps a copy of a texture's pixels in memory, so that they can be read and changed one by one.
 * The ways of making one from a string, label or image all lead to initWithData, which uploads the
 * pixels and keeps them. Edits change the copy and set dirty; nothing is seen on the screen until
 * apply() uploads it. Colours pass through pack and unpack, which translate between eight-bit
 * channels and the texture's format.
 */
#include "game/ui/loading/Texture2DMutable.h"

#include "engine/engine.h"

#include <GLES2/gl2.h>
#include <cmath>
#include <cstring>

using eng::Color;
using eng::Pix;

namespace {

int sizeOf(Pix format) {
    switch (format) {
    case Pix::RGB888: return 3;
    case Pix::RGB565:
    case Pix::RGBA4444:
    case Pix::RGB5A1: return 2;
    case Pix::A8: return 1;
    default: return 4;
    }
}

uint32_t pack(Pix format, Color c) {
    switch (format) {
    // Eight bits are cut to five, six and five: pure red becomes 31 << 11, or 63488.
    case Pix::RGB565: return c.r / 8 << 11 | c.g / 4 << 5 | c.b / 8;
    case Pix::A8: return c.a;
    case Pix::RGBA4444: return c.r / 16 << 12 | c.g / 16 << 8 | c.b / 16 << 4 | c.a / 16;
    // One bit is left for alpha, and anything but 0 sets it.
    case Pix::RGB5A1: return c.r / 8 << 11 | c.g / 8 << 6 | c.b / 8 << 1 | (c.a ? 1 : 0);
    // Serves RGB888 too: red lies in the lowest byte, and the callers copy only the first three
    // bytes.
    default: return c.r | c.g << 8 | c.b << 16 | uint32_t(c.a) << 24;
    }
}

Color unpack(Pix format, uint32_t v) {
    const auto part = [v](int shift, int bits) { // widened to eight bits
        // The largest value must become 255 again, which a plain shift would miss. What pack cut
        // off is lost: 130 is stored in five bits as 16 and comes back as 131.
        return uint8_t((v >> shift & ((1 << bits) - 1)) * 255 / ((1 << bits) - 1));
    };
    switch (format) {
    case Pix::RGB888: return {part(0, 8), part(8, 8), part(16, 8)};
    case Pix::RGB565: return {part(11, 5), part(5, 6), part(0, 5)};
    case Pix::A8: return {255, 255, 255, part(0, 8)};
    case Pix::RGBA4444: return {part(12, 4), part(8, 4), part(4, 4), part(0, 4)};
    case Pix::RGB5A1: return {part(11, 5), part(6, 5), part(1, 5), part(0, 1)};
    default: return {part(0, 8), part(8, 8), part(16, 8), part(24, 8)};
    }
}

} // namespace

bool Texture2DMutable::initWithImage(const eng::Image* image) {
    if (!image) {
        eng::logLine("no texture can be made without an image");
        return false;
    }
    const int w = image->width(), h = image->height();
    if (w > maxSize() || h > maxSize()) {
        eng::logLine("WARNING: image of %d x %d is larger than the largest texture, %d", w, h, maxSize());
        return false;
    }
    return initPremultipliedATextureWithImage(image, w, h);
}

bool Texture2DMutable::initPremultipliedATextureWithImage(const eng::Image* image, int w, int h) {
    // A smaller w or h takes the image's upper rows and left columns; a larger one would read past
    // its pixels.
    if (!image || w < 0 || h < 0 || w > image->width() || h > image->height()) return false;
    const Pix format = image->hasAlpha()           ? Pix::RGBA8888
                       : image->bitsPerPixel() < 8 ? Pix::RGB565
                                                   : Pix::RGB888;
    std::vector<uint8_t> packed(size_t(w) * h * sizeOf(format));
    for (size_t i = 0; i < size_t(w) * h; ++i) {
        // Rows are counted in w but lie image->width() apart: with w = 2 in an image 5 wide, i = 3
        // is row 1, column 1, so pixel 6. With w = 0 the loop never runs, so nothing is divided by
        // 0.
        const uint8_t* from = image->rgba() + (i / w * image->width() + i % w) * 4;
        const uint32_t value = pack(format, {from[0], from[1], from[2], from[3]});
        // Takes the low bytes of the value, which come first on a little-endian processor.
        memcpy(&packed[i * sizeOf(format)], &value, sizeOf(format));
    }
    if (!initWithData(packed.data(), format, w, h, {float(w), float(h)})) return false;
    // Set after the upload, just as apply() puts the flag back after its own.
    hasPremultipliedAlpha = image->premultiplied();
    return true;
}

bool Texture2DMutable::initWithData(const void* from, Pix format, int width, int height, eng::Size content) {
    // The pixels must be packed without gaps between rows. If the upload fails, the copy kept so
    // far is untouched.
    if (!upload(from, format, width, height, content)) return false;
    bytesPerPixel = sizeOf(pixFormat);
    data = keepData(from, size_t(width) * height * bytesPerPixel);
    dirty = false;
    return true;
}

bool Texture2DMutable::initWithString(const std::string& text, const std::string& font, float size) {
    auto* label = eng::make<eng::Label>();
    label->setFont(font);
    label->setFontSize(size);
    label->setText(text);
    return initWithLabelTTF(label);
}

bool Texture2DMutable::initWithLabelTTF(const eng::Label* label) {
    auto* image = eng::make<eng::Image>();
    // Rounded up, so that a width of 100.2 gets 101 pixels and no edge is cut off.
    const int w = int(std::ceil(label->size().w)), h = int(std::ceil(label->size().h));
    const int align = label->alignH() == 2 ? eng::Image::Right : eng::Image::Centre;
    // If the drawing fails, the texture isn't touched.
    return image->drawText(label->text(), label->font(), label->fontSize(), w, h, align) &&
           initWithImage(image);
}

std::vector<uint8_t> Texture2DMutable::keepData(const void* bytes, size_t length) {
    const auto* first = static_cast<const uint8_t*>(bytes);
    return {first, first + length};
}

void Texture2DMutable::setTexData(const void* pixels) {
    // Copies a whole texture's worth of bytes in the present format, so the caller keeps his own.
    // Null empties the copy; from then on apply() does nothing and no pixel is found.
    data = keepData(pixels, pixels ? size_t(pixelsWide) * pixelsHigh * bytesPerPixel : 0);
    dirty = true;
}

void Texture2DMutable::updateData(unsigned framebuffer, unsigned previousFramebuffer) {
    // These two formats keep the copy they have.
    if (data.empty() || pixFormat == Pix::RGB888 || pixFormat == Pix::A8) return;
    std::vector<uint32_t> pixels(size_t(pixelsWide) * pixelsHigh); // the one format that every card reads
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glReadPixels(0, 0, pixelsWide, pixelsHigh, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // The caller's framebuffer is bound again, so that his drawing goes on where it was.
    glBindFramebuffer(GL_FRAMEBUFFER, previousFramebuffer);
    for (size_t i = 0; i < pixels.size(); ++i)
        write(int64_t(i) * bytesPerPixel, pack(pixFormat, unpack(Pix::RGBA8888, pixels[i])));
}

void Texture2DMutable::putDataRGBA() {
    dirty = true;
    apply();
}

// Uploads the whole copy whatever dirty says, so make all changes first and call this once.
void Texture2DMutable::apply() {
    if (data.empty()) return;
    // Kept aside because the upload doesn't preserve it.
    const bool premultiplied = hasPremultipliedAlpha;
    upload(data.data(), pixFormat, pixelsWide, pixelsHigh, contentSize);
    hasPremultipliedAlpha = premultiplied;
    dirty = false;
}

int64_t Texture2DMutable::offsetOf(float x, float y) const {
    // The texture may be larger than its content; pixels beyond the content count as outside.
    const bool inside = x >= 0 && y >= 0 && x < std::min(float(pixelsWide), contentSize.w) &&
                        y < std::min(float(pixelsHigh), contentSize.h);
    // Fractions are dropped: (3.7, 2) in RGBA8888, 64 pixels wide, is (2 * 64 + 3) * 4 = 524. The
    // answer -1 means outside or no copy, and must be tested before read() or write().
    return inside && !data.empty() ? (int64_t(y) * pixelsWide + int64_t(x)) * bytesPerPixel : -1;
}

uint32_t Texture2DMutable::read(int64_t offset) const {
    // Starts from 0, because formats of fewer than four bytes fill only a part of it.
    uint32_t value = 0;
    memcpy(&value, &data[offset], bytesPerPixel);
    return value;
}

void Texture2DMutable::write(int64_t offset, uint32_t value) {
    memcpy(&data[offset], &value, bytesPerPixel);
    dirty = true;
}

Color Texture2DMutable::pixelAt(eng::Point at) const {
    const int64_t offset = offsetOf(at.x, at.y);
    // Outside the content the answer is transparent black, not an error.
    return offset < 0 ? Color{0, 0, 0, 0} : unpack(pixFormat, read(offset));
}

bool Texture2DMutable::setPixelAt(eng::Point at, Color color) {
    const int64_t offset = offsetOf(at.x, at.y);
    if (offset >= 0) write(offset, pack(pixFormat, color));
    return offset >= 0;
}

uint32_t Texture2DMutable::pixelAt(int x, int y) const {
    const int64_t offset = offsetOf(float(x), float(y));
    // The raw value, for RGBA8888 alone. A 0 can also be a real, fully transparent black pixel.
    return offset < 0 || pixFormat != Pix::RGBA8888 ? 0 : read(offset);
}

bool Texture2DMutable::setPixelAt(int x, int y, uint32_t value) {
    const int64_t offset = offsetOf(float(x), float(y));
    if (offset < 0 || pixFormat != Pix::RGBA8888) return false;
    write(offset, value);
    return true;
}

void Texture2DMutable::fill(Color color) { fillRect({0, 0, contentSize.w, contentSize.h}, color); }

void Texture2DMutable::fillRect(eng::Rect rect, Color color) {
    // Cut to the content first, so that a huge rectangle doesn't loop over pixels that aren't
    // there.
    const eng::Rect area = overlap(rect, {0, 0, contentSize.w, contentSize.h});
    for (float y = area.y; y < area.y + area.h; ++y)
        for (float x = area.x; x < area.x + area.w; ++x) setPixelAt(eng::Point{x, y}, color);
}

Texture2DMutable* Texture2DMutable::copy() const {
    auto* twin = eng::make<Texture2DMutable>();
    if (!twin->initWithData(data.data(), pixFormat, pixelsWide, pixelsHigh, contentSize)) return nullptr;
    // initWithData takes no such flag, so it is carried over by hand.
    twin->hasPremultipliedAlpha = hasPremultipliedAlpha;
    return twin;
}

eng::Texture* Texture2DMutable::copyMutable(bool isMutable) const {
    // The mutable twin gets pixels of its own, so changes to one don't show in the other. The
    // plain texture below can't be edited this way.
    if (isMutable) return copy();
    auto* plain = eng::make<eng::Texture>();
    if (!plain->upload(data.data(), pixFormat, pixelsWide, pixelsHigh, contentSize)) return nullptr;
    // C++ doesn't let a derived class reach a protected member through an object of the base
    // class, but it allows a pointer to that member named through the derived one.
    plain->*& Texture2DMutable::hasPremultipliedAlpha = hasPremultipliedAlpha;
    return plain;
}

void Texture2DMutable::copy(const Texture2DMutable& other, eng::Point offset) {
    for (float y = 0; y < other.contentSize.h; ++y)
        for (float x = 0; x < other.contentSize.w; ++x)
            setPixelAt(eng::Point{x, y} + offset, other.pixelAt(eng::Point{x, y}));
}
