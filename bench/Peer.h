/*
 * Draws the same pictures through SDL's renderer, to be timed against the engine. A caller loads
 * its pictures first, then calls frame() with a function that places them by copy() or quad().
 */
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/files.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <SDL_image.h>

#include <functional>
#include <string>

// The peer: SDL's own renderer on the same OpenGL ES, drawing into a picture of the same size.
class Peer {
public:
    Peer() {
        // Hints are read when the renderer and its textures are created, so both come first. "1"
        // asks for linear filtering.
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");
        renderer = SDL_CreateRenderer(SDL_CreateWindow("peer", 0, 0, 1920, 1080, 0), -1, 0);
        SDL_SetRenderTarget(renderer, SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32,
                                                        SDL_TEXTUREACCESS_TARGET, 1920, 1080));
    }
    // Loads anew on each call, so callers keep the result and ask once for each file.
    SDL_Texture* picture(const std::string& file) {
        return IMG_LoadTexture(renderer, eng::files::find(file).c_str());
    }
    void frame(const std::function<void()>& draw) {
        SDL_RenderClear(renderer);
        draw();
        // SDL gathers its draw calls; the flush hands them to OpenGL, and glFinish() waits until
        // they are done. Without both, the time taken would leave out drawing still under way.
        SDL_RenderFlush(renderer);
        glFinish();
    }
    void copy(SDL_Texture* t, eng::Rect r) {
        SDL_FRect to{r.x, r.y, r.w, r.h};
        SDL_RenderCopyF(renderer, t, nullptr, &to);
    }
    void copy(SDL_Texture* t, eng::Rect part, eng::Rect r) {
        // The part is in whole pixels of the picture: fractions are cut off.
        SDL_Rect from{int(part.x), int(part.y), int(part.w), int(part.h)};
        SDL_FRect to{r.x, r.y, r.w, r.h};
        SDL_RenderCopyF(renderer, t, &from, &to);
    }
    // Corners count y from below and come as left top, left bottom, right top, right bottom of the
    // picture: i = 2 gives the texture point (1, 0). The two triangles share the edge from 1 to 2.
    void quad(SDL_Texture* t, const eng::Point corners[4]) {
        static constexpr int order[] = {0, 1, 2, 1, 3, 2};
        SDL_Vertex v[4];
        for (int i = 0; i < 4; ++i)
            v[i] = {{corners[i].x, 1080 - corners[i].y}, {255, 255, 255, 255}, {float(i / 2), float(i % 2)}};
        SDL_RenderGeometry(renderer, t, v, 4, order, 6);
    }

private:
    SDL_Renderer* renderer;
};
