/*
 * Opens an SDL window with an OpenGL ES 2 context, or, when headless, draws into a framebuffer of
 * its own. `open` sets hints and attributes, makes the window and then the context; `renew` makes
 * only the context anew and has the graphics modules restore what they kept in the old one. Call
 * `begin` before drawing and `show` after it. A framebuffer of 0 stands for the window itself.
 */
#include "engine/host/Screen.h"

#include "engine/core/log.h"
#include "engine/gfx/Program.h"
#include "engine/gfx/Texture.h"
#include "engine/gfx/canvas.h"
#include "engine/gfx/fonts.h"
#include "engine/gfx/sheets.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <SDL.h>
#include <algorithm>
#include <cstring>

namespace eng {

static bool failed(const char* what) {
    logLine("%s: %s", what, SDL_GetError());
    return false;
}

// Shrinks a window, in its shape, until the display has room for it and its frame.
static void fitDisplay(int& w, int& h) {
    constexpr int TitleBar = 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return;
    // The tighter side decides, and 1.0 keeps a small window from growing. For 1920x1080 in a room
    // of 960x580 both sides give 0.5, so the window becomes 960x540.
    const double scale = std::min({1.0, double(room.w) / w, double(room.h - TitleBar) / h});
    w = int(w * scale);
    h = int(h * scale);
}

bool Screen::open(const char* title, int wide, int high, bool inMemory) {
    headless = inMemory;
    w = wide;
    h = high;
    if (headless) {
        // SDL picks its drivers when a subsystem starts, so these hints must come before
        // SDL_InitSubSystem.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    }
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    // Without these two, SDL could report one press both as a finger and as a mouse.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return failed("no display");
    if (!headless && !strcmp(SDL_GetCurrentVideoDriver(), "offscreen")) // SDL's last resort
        return logLine("no display can be opened"), false;
    // SDL applies these when it creates the window and the context, so they have to be set before
    // both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    if (!headless) fitDisplay(w, h);
    unsigned flags = SDL_WINDOW_OPENGL | (headless ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, w, h, flags);
    if (!window) return failed("no window");
    if (!headless) SDL_SetWindowMinimumSize(window, 640, 360);
    return makeContext();
}

bool Screen::makeContext() {
    context = SDL_GL_CreateContext(window);
    if (!context) return failed("no OpenGL ES 2");
    if (headless) return makeFramebuffer();
    SDL_GL_SetSwapInterval(1);
    // On a high-density display the drawable can have more pixels than the window size asked for,
    // so w and h are read back.
    resized();
    return true;
}

bool Screen::renew() {
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext()); // on a phone SDL has put one in the place of ours
    if (!makeContext()) return false;
    // The new context has none of the old one's objects, so this must follow makeContext, and each
    // owner of such objects needs its turn here.
    canvas::renew();
    Program::renewAll();
    sheets::renew();
    Texture::renewAll();
    fonts::forgetLetters();
    return true;
}

bool Screen::makeFramebuffer() {
    unsigned buffers[2];
    glGenFramebuffers(1, &framebuffer);
    glGenRenderbuffers(2, buffers);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffers[0]);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8_OES, w, h);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, buffers[0]);
    glBindRenderbuffer(GL_RENDERBUFFER, buffers[1]);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, w, h);
    // ES 2 has no single attachment point for depth and stencil together, so the packed buffer is
    // attached twice.
    for (unsigned part : {GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT})
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, part, GL_RENDERBUFFER, buffers[1]);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) return failed("no framebuffer");
    return true;
}

Screen::~Screen() {
    // The context goes before the window it was made for.
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
}

void Screen::begin() {
    SDL_GL_MakeCurrent(window, context);
    // Bound each time, since other code may have left another framebuffer bound.
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}

void Screen::show() {
    if (!framebuffer) SDL_GL_SwapWindow(window);
}

void Screen::resized() { SDL_GL_GetDrawableSize(window, &w, &h); }

std::vector<uint8_t> Screen::pixels() {
    begin();
    size_t row = size_t(w) * 4;
    std::vector<uint8_t> upward(row * size_t(h)), result(upward.size());
    glReadPixels(0, 0, w, h, GL_RGBA, GL_UNSIGNED_BYTE, upward.data());
    // OpenGL delivers the lowest row first. At a height of 1080, row 0 of the result comes from
    // row 1079.
    for (size_t y = 0; y < size_t(h); ++y) memcpy(&result[y * row], &upward[(size_t(h) - 1 - y) * row], row);
    return result;
}

} // namespace eng
