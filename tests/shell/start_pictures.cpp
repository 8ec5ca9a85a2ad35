/*
 * Checks textures whose pixels can be changed in memory: how exactly each format keeps a colour,
 * how fills are clipped, how pixels come back from a framebuffer, how blurring spreads and how
 * text is drawn. Most tests start from blank, which makes a texture and fills it with one colour.
 * The dirty flag ties the pixels to the graphics side: it is set after updateData and gone after
 * apply or putDataRGBA.
 */
#include "game/ui/loading/AWTextureFilter.h"
#include "game/ui/loading/Texture2DMutable.h"
#include "support/Shell.h"

#include <GLES2/gl2.h>
#include <gtest/gtest.h>

using eng::Color;
using eng::Pix;

namespace {

struct Pictures : testing::Test {
    Shell shell; // textures need a screen
};

Texture2DMutable* blank(Pix format, int w, int h, Color color = {0, 0, 0, 0}) {
    auto* texture = eng::make<Texture2DMutable>();
    // Four bytes a pixel is the most that a format used here needs, so the buffer is large enough
    // for each. The cast makes the product a size_t from the start.
    const std::vector<uint8_t> pixels(size_t(w) * h * 4);
    EXPECT_TRUE(texture->initWithData(pixels.data(), format, w, h, {float(w), float(h)}));
    texture->fill(color);
    return texture;
}

} // namespace

TEST_F(Pictures, PixelsComeBackAsFineAsTheirFormat) {
    const Color set{200, 100, 50, 255};
    // The coarser formats drop the low bits and scale back, rounding down. In five bits 200
    // becomes 200 >> 3 = 25 and returns as 25 * 255 / 31 = 205; in six bits 100 becomes 25 and
    // returns as 101; in four bits 200 becomes 12 and returns as 204.
    const std::pair<Pix, Color> formats[] = {{Pix::RGBA8888, set},
                                             {Pix::RGB888, set},
                                             {Pix::RGB565, {205, 101, 49}},
                                             {Pix::A8, {255, 255, 255}},
                                             {Pix::RGBA4444, {204, 102, 51}},
                                             {Pix::RGB5A1, {205, 98, 49}}};
    for (const auto& [format, got] : formats) {
        Texture2DMutable* texture = blank(format, 5, 3); // no row of a whole number of words
        EXPECT_TRUE(texture->setPixelAt({4, 2}, set));
        EXPECT_EQ(texture->pixelAt({4, 2}), got) << int(format);
        // The neighbour must keep its fill, so a write can't spill over. A8 stores no colour and
        // reads as white everywhere.
        EXPECT_EQ(texture->pixelAt({3, 2}).r, format == Pix::A8 ? 255 : 0) << int(format);
        // Outside the picture, writing reports failure and reading gives transparent black.
        EXPECT_FALSE(texture->setPixelAt({5, 0}, set)) << int(format);
        EXPECT_EQ(texture->pixelAt({0, -1}), (Color{0, 0, 0, 0})) << int(format);
        EXPECT_EQ(texture->copy()->pixelAt({4, 2}), got) << int(format);
    }
}

TEST_F(Pictures, FillingStopsAtTheEdges) {
    Texture2DMutable* texture = blank(Pix::RGBA8888, 4, 4);
    // The rectangle covers rows -3 to 0 and columns 2 to 51; of these only row 0 with columns 2
    // and 3 lies in the picture, which makes 2 pixels.
    texture->fillRect({2, -3, 50, 4}, Color::Red);
    int red = 0;
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 4; ++x) red += texture->pixelAt(eng::Point{float(x), float(y)}) == Color::Red;
    EXPECT_EQ(red, 2);
    EXPECT_EQ(texture->pixelAt(3, 0), 0xff0000ffu);
}

TEST_F(Pictures, PixelsAreReadBackFromAFramebuffer) {
    const Texture2DMutable* red = blank(Pix::RGBA8888, 3, 2, Color::Red);
    GLint before;
    GLuint framebuffer;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                           red->copyMutable(false)->glName(), 0);

    Texture2DMutable* texture = blank(Pix::RGB565, 3, 2);
    // Clears the dirty flag first, so that it can only have been set again by updateData.
    texture->apply();
    EXPECT_FALSE(texture->isDirty());
    texture->updateData(framebuffer, before);
    // Full red survives RGB565 exactly, as 31 of 31 scales back to 255.
    EXPECT_EQ(texture->pixelAt(eng::Point{2, 1}), Color::Red);
    EXPECT_TRUE(texture->isDirty());
    glDeleteFramebuffers(1, &framebuffer);
}

TEST_F(Pictures, BlurSpreadsADotAndKeepsWhatIsEven) {
    Texture2DMutable* even = blank(Pix::RGBA8888, 30, 20, {90, 60, 30, 200});
    AWTextureFilter::blur(even, 300); // the largest radius there is: its sums are long
    // The radius is far larger than the picture, yet an even alpha must stay even; 4 is left for
    // rounding.
    EXPECT_NEAR(even->pixelAt({15, 10}).a, 200, 4);

    const auto dot = [](int radius) {
        Texture2DMutable* texture = blank(Pix::RGBA8888, 41, 41);
        texture->setPixelAt({20, 20}, Color::White);
        AWTextureFilter::blur(texture, radius);
        return texture;
    };
    Texture2DMutable* soft = dot(4);
    for (float far : {1.f, 2.f}) {
        // The dot sits in the middle of 41 by 41 pixels, so equal distances to the left, to the
        // right and above must get equal alpha.
        const int left = soft->pixelAt({20 - far, 20}).a;
        EXPECT_GT(left, 0) << far;
        EXPECT_EQ(left, soft->pixelAt({20 + far, 20}).a) << far;
        EXPECT_EQ(left, soft->pixelAt({20, 20 - far}).a) << far;
    }
    // Five pixels from the dot is just beyond the radius of 4.
    EXPECT_EQ(soft->pixelAt({25, 20}).a, 0);
    // A radius of 0 is treated as 1.
    EXPECT_EQ(dot(0)->pixelAt({21, 20}), dot(1)->pixelAt({21, 20}));

    Texture2DMutable* coarse = blank(Pix::RGB565, 9, 9);
    coarse->setPixelAt({4, 4}, Color::White);
    AWTextureFilter::blur(coarse, 2);
    // Spreading the dot would have dimmed its centre, so full white shows that the blur left this
    // pixel of an RGB565 picture as it was.
    EXPECT_EQ(coarse->pixelAt({4, 4}), Color::White);
}

TEST_F(Pictures, AreMadeOfAText) {
    auto* texture = eng::make<Texture2DMutable>();
    ASSERT_TRUE(texture->initWithString("HH", "Arial", 40));
    int inked = 0;
    // Counts only fully white, opaque pixels: enough of them to prove that letters were drawn, but
    // under half the area, so it isn't a filled block.
    for (int y = 0; y < texture->pixelH(); ++y)
        for (int x = 0; x < texture->pixelW(); ++x) inked += texture->pixelAt(x, y) == 0xFFFFFFFF;
    EXPECT_GT(inked, 100);
    EXPECT_LT(inked, texture->pixelW() * texture->pixelH() / 2);
    texture->putDataRGBA();
    EXPECT_FALSE(texture->isDirty());
}
