#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace eng {

class Image;

enum class Pix { Auto, RGBA8888, RGB888, RGB565, A8, RGBA4444, RGB5A1 }; // Auto = RGBA8888

// A picture on the graphics card. Small ones share a sheet with others, so that they can be drawn together:
// `u` and `v` lead from a place in the picture (0 to 1, from the top left) to the texture coordinate in the
// sheet.
class Texture : public Ref {
public:
    Texture();
    Texture(const Texture&) = delete;
    ~Texture() override;
    bool load(const std::string& file);
    bool upload(const void* pixels, Pix format, int w, int h, Size content); // keeps a copy of them

    Pix format() const { return pixFormat; }
    int pixelW() const { return pixelsWide; }
    int pixelH() const { return pixelsHigh; }
    unsigned glName() const { return name; }
    Size size() const { return contentSize; }
    bool premultiplied() const { return hasPremultipliedAlpha; }
    static int maxSize();
    static int living();
    // For a new context: each is read from its file or its kept pixels again, and keeps its coordinates.
    static void renewAll();

    Size texels() const; // of the whole sheet when it stands in one

    float u(float x) const { return sheetU + x * sheetW; }
    float v(float y) const { return sheetV + y * sheetH; }
    // The texture coordinates outside of which nothing shows.
    struct Ink {
        float left = 0, top = 0, right = 1, bottom = 1;
    };
    const Ink* ink() const { return trimmed ? &inked : nullptr; } // null: it shows to its edges

protected:
    Pix pixFormat = Pix::RGBA8888;
    int pixelsWide = 0, pixelsHigh = 0;
    unsigned name = 0;
    Size contentSize;
    bool hasPremultipliedAlpha = false;

private:
    friend class RenderTexture;
    bool take(const Image&);
    void findInk(const Image&);
    bool shape(Pix format, int w, int h, Size content);
    void send(const void* pixels);
    void renew();
    void release();

    float sheetU = 0, sheetV = 0, sheetW = 1, sheetH = 1;
    Ink inked;
    bool trimmed = false;
    int sheet = -1;            // -1: a texture of its own
    std::string source;        // the file that it was loaded from
    std::vector<uint8_t> kept; // or else its pixels
};

// Pictures by file name, loaded once.
namespace textures {
Texture* get(const std::string& file); // null, and one log line a name, when there is none
void drop(const std::string& file);
void dropUnused(); // those that only this cache holds
} // namespace textures

} // namespace eng
