/*
 * Lets the canvas draw into a texture through a framebuffer that lives only from `begin` to `end`.
 * `init` makes the texture and tries the framebuffer once; `end` copies the pixels to memory
 * before the outer target returns. Each `begin` needs its `end`, since a second `begin` would
 * overwrite the remembered outer target.
 */
#include "engine/scene/RenderTexture.h"

#include "engine/core/log.h"
#include "engine/gfx/canvas.h"

#include <GLES2/gl2.h>
#include <cmath>

namespace eng {

bool RenderTexture::init(int w, int h) {
    picture = make<Texture>();
    if (!picture->upload(nullptr, Pix::RGBA8888, w, h, {float(w), float(h)})) return false;
    picture->hasPremultipliedAlpha = true;
    setSize(picture->size());
    const bool good = bind();
    unbind();
    if (!good) logLine("no drawing into a texture of %d x %d", w, h);
    return good;
}

bool RenderTexture::bind() {
    canvas::raw();
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &outer);
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture->glName(), 0);
    return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

void RenderTexture::unbind() {
    // Only the framebuffer goes; the texture keeps what was drawn.
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(outer));
    glDeleteFramebuffers(1, &framebuffer);
}

void RenderTexture::begin() {
    bind();
    canvas::beginTarget(framebuffer, picture->pixelW(), picture->pixelH());
    // `glClear` obeys the scissor box, so a box left on could leave old pixels outside it.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

void RenderTexture::end() {
    const int w = picture->pixelW(), h = picture->pixelH();
    canvas::raw();
    picture->kept.resize(size_t(w) * size_t(h) * 4);
    // Reads from the bound framebuffer, so it must precede `unbind`. Four bytes a pixel: 200 x 100
    // takes 80000.
    glReadPixels(0, 0, w, h, GL_RGBA, GL_UNSIGNED_BYTE, picture->kept.data());
    canvas::endTarget();
    unbind();
}

void RenderTexture::draw() {
    // v is 0 at the bottom, because GL stores the drawn rows from the bottom up.
    auto vertex = [this](float x, float y) {
        return Vertex{x * size().w, y * size().h, 0, 255, 255, 255, 255, x, y};
    };
    Quad quad{vertex(0, 1), vertex(0, 0), vertex(1, 1), vertex(1, 0)};
    canvas::quads(picture, &quad, 1);
}

RenderTexture* RenderTexture::outline(Sprite* sprite, float width, Color color, int opacity) {
    if (!sprite || !sprite->texture()) return nullptr;
    Size inner = sprite->size();
    // Leaves room for the outline on both sides: a sprite of 100 x 40 with width 3 needs 106 x 46.
    auto* target =
        make<RenderTexture>(int(std::ceil(inner.w + 2 * width)), int(std::ceil(inner.h + 2 * width)));
    if (!target) return nullptr;

    Color oldColor = sprite->color();
    Blend oldBlend = sprite->blend();
    sprite->setColor(color);
    sprite->setBlend({GL_SRC_ALPHA, GL_ONE});
    target->begin();
    // Draws the sprite 24 times around a circle. With width 3 the shift runs from 0 to 6 on each
    // axis, so no copy leaves the target at its lower left.
    for (int degrees = 0; degrees < 360; degrees += 15) {
        float angle = float(degrees) * float(M_PI / 180);
        canvas::push({1, 0, 0, 1, width + width * std::cos(angle), width + width * std::sin(angle)}, opacity);
        sprite->draw();
        canvas::pop();
    }
    target->end();
    sprite->setColor(oldColor);
    sprite->setBlend(oldBlend);
    // The position is in the space of the sprite's parent, so the outline belongs under that same
    // parent.
    target->setPos(sprite->parentTransform()({inner.w / 2, inner.h / 2}));
    return target;
}

} // namespace eng
