/*
 * Blurs an RGBA picture in two passes, first along the rows into a buffer of its own, then down
 * the columns into the output. Each pass takes a weighted mean of 2 r + 1 pixels, so radius 3
 * costs 14 taps a pixel instead of 49. blur() does this in place on a texture's kept pixels and
 * then uploads them.
 */
#include "game/ui/loading/AWTextureFilter.h"

#include "engine/core/log.h"
#include "game/ui/loading/Texture2DMutable.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

constexpr int MostRadius = 248;

// 2 r + 1 weights that grow towards the middle, and their sum.
struct Kernel {
    explicit Kernel(int radius) : radius(radius), weights(2 * radius + 1) {
        // Fills both ends at once, so the weights are symmetrical. Radius 3 gives 1 2 9 9 9 2 1
        // with the sum 33.
        for (int64_t i = 0; i < radius; ++i) weights[i] = weights[2 * radius - i] = i * i * i + 1;
        weights[radius] = int64_t(radius) * radius;
        for (int64_t weight : weights) sum += weight;
    }
    int radius;
    std::vector<int64_t> weights;
    int64_t sum = 0;
};

struct Sum {
    std::array<int64_t, 4> channels{};
    void add(const uint8_t* pixel, int64_t weight) {
        for (int c = 0; c < 4; ++c) channels[c] += weight * pixel[c];
    }
    void write(uint8_t* pixel, int64_t divisor) const {
        // The fraction is dropped. The divisor must be at least the sum of the weights added, or a
        // channel could pass 255 and wrap.
        for (int c = 0; c < 4; ++c) pixel[c] = uint8_t(channels[c] / divisor);
    }
};

} // namespace

Texture2DMutable* AWTextureFilter::blur(Texture2DMutable* texture, int radius, eng::Rect area) {
    if (!texture) return nullptr;
    uint8_t* data = texture->getTexData();
    if (!data) {
        eng::logLine("%s:%d: a texture without pixels can't be blurred", __FILE__, __LINE__);
        return texture;
    }
    // The same memory serves as input and output, which the buffer between the passes allows.
    blurInput(data, data, texture->format(), texture->pixelW(), texture->pixelH(), texture->size(), radius,
              area);
    texture->apply();
    return texture;
}

void AWTextureFilter::blurInput(const uint8_t* input, uint8_t* output, eng::Pix format, int width, int height,
                                eng::Size content, int radius, eng::Rect area) {
    if (format != eng::Pix::RGBA8888) return;
    const int left = std::max(0, int(area.x)), top = std::max(0, int(area.y));
    // A width or height of 0 means the content's. The edges are cut to the pixels there are, and
    // an area wholly outside leaves the loops nothing to do.
    const int right = std::min(width, left + int(area.w ? area.w : content.w));
    const int bottom = std::min(height, top + int(area.h ? area.h : content.h));
    const Kernel kernel(std::clamp(radius, 1, MostRadius));
    const int r = kernel.radius;
    const int64_t pixels = int64_t(width) * height;

    // Along the rows. Taps past a row's end go on in the next row.
    std::vector<uint8_t> rows(pixels * 4);
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
            const int64_t at = int64_t(y) * width + x;
            // Keeps at + k - r within the picture. For the last pixel the end is r, the middle
            // weight; for pixel 1 with radius 3, k starts at 2 and reads pixel 0.
            const int64_t end = std::min<int64_t>(2 * r, pixels - 1 - at + r);
            Sum sum;
            for (int64_t k = std::max<int64_t>(0, r - at); k <= end; ++k)
                sum.add(input + (at + k - r) * 4, kernel.weights[k]);
            // Goes to the buffer, because later taps still need the unblurred input.
            sum.write(&rows[at * 4], kernel.sum);
        }

    // Down the columns. A tap outside the area repeats the pixel itself.
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x) {
            Sum sum;
            for (int k = 0; k <= 2 * r; ++k) {
                const int row = y - r + k;
                // The buffer is filled only inside the area; a row beyond it would bring in zeros.
                const int from = row >= top && row < bottom ? row : y;
                sum.add(&rows[(int64_t(from) * width + x) * 4], kernel.weights[k]);
            }
            sum.write(output + (int64_t(y) * width + x) * 4, kernel.sum);
        }
}
