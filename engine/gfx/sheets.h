#pragma once

#include <cstdint>

// Large textures that hold many small pictures and letters, so that these can be drawn together.
namespace eng::sheets {

struct Place {
    int sheet = -1, x = 0, y = 0, w = 0, h = 0; // in pixels, from the upper left
};

// Premultiplied RGBA; false when it is too large for a sheet.
bool put(const uint8_t* rgba, int w, int h, Place& place);
void write(const uint8_t* rgba, const Place& place);
void free(const Place& place);
// For a new context. All places stay taken, and their owners write them again.
void renew();

unsigned newTexture(); // bound, smooth and not repeating, as sheets and all other textures are

unsigned glName(int sheet);
int side();
bool isSheet(unsigned glName);
// One sheet at least exists after this. All have white round this texture coordinate.
unsigned anySheet();
float white();

} // namespace eng::sheets
