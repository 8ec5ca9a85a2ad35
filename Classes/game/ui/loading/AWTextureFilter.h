#pragma once

#include "engine/gfx/Texture.h"

#include <cstdint>

class Texture2DMutable;

// Softens pictures.
class AWTextureFilter {
public:
    // Blurs the area of the texture and uploads it; the default is all of it.
    static Texture2DMutable* blur(Texture2DMutable* texture, int radius, eng::Rect area = {});
    // The same over raw pixels; the output may be the input. Other formats than RGBA8888 stay as they are.
    static void blurInput(const uint8_t* input, uint8_t* output, eng::Pix format, int width, int height,
                          eng::Size content, int radius, eng::Rect area = {});
};
