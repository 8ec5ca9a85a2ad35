#pragma once

#include "engine/gfx/Texture.h"

#include <cstdint>
#include <string>
#include <vector>

namespace eng {
class Label;
} // namespace eng

// A texture whose pixels stay at hand and can be changed. Changes show after `apply`.
class Texture2DMutable : public eng::Texture {
public:
    bool initWithImage(const eng::Image* image);
    // The image's upper left pixels, as many as named.
    bool initPremultipliedATextureWithImage(const eng::Image* image, int width, int height);
    bool initWithData(const void* data, eng::Pix format, int width, int height, eng::Size content);
    bool initWithString(const std::string& text, const std::string& font,
                        float size); // white, as large as the text
    bool initWithLabelTTF(const eng::Label* label);

    uint8_t* getTexData() { return data.empty() ? nullptr : data.data(); }
    uint8_t* getDataRGBA() { return pixFormat == eng::Pix::RGBA8888 ? getTexData() : nullptr; }
    void setTexData(const void* pixels); // copies as many as the texture has
    void putDataRGBA();
    void apply();
    bool isDirty() const { return dirty; } // pixels were set that don't show yet
    // Takes the pixels of a framebuffer, and binds the previous one again. Not for RGB888 and A8.
    void updateData(unsigned framebuffer, unsigned previousFramebuffer);
    static std::vector<uint8_t> keepData(const void* bytes, size_t length); // a copy

    // Points count from the upper left. Outside the content a pixel reads as nothing and can't be set.
    eng::Color pixelAt(eng::Point at) const;
    bool setPixelAt(eng::Point at, eng::Color color);
    // Red in the lowest byte, alpha in the highest; RGBA8888 only.
    uint32_t pixelAt(int x, int y) const;
    bool setPixelAt(int x, int y, uint32_t value);
    void fill(eng::Color color);
    void fillRect(eng::Rect rect, eng::Color color);

    Texture2DMutable* copy() const;
    eng::Texture* copyMutable(bool isMutable) const;             // false: a plain texture
    void copy(const Texture2DMutable& other, eng::Point offset); // all of its pixels, moved by the offset

private:
    // First byte of a pixel in `data`, or -1 outside the content.
    int64_t offsetOf(float x, float y) const;
    uint32_t read(int64_t offset) const;
    void write(int64_t offset, uint32_t value);

    std::vector<uint8_t> data;
    int bytesPerPixel = 4;
    bool dirty = false;
};
