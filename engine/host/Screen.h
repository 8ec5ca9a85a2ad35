#pragma once

#include <cstdint>
#include <vector>

struct SDL_Window;

namespace eng {

// The window, or a picture in memory that takes its place.
class Screen {
public:
    ~Screen();
    bool open(const char* title, int w, int h, bool inMemory); // false and a log line when there is none
    // After the context was lost: makes another, and puts all that was on the graphics card back.
    bool renew();
    void begin(); // what is drawn from here on goes to this screen
    void show();
    int width() const { return w; } // in pixels
    int height() const { return h; }
    void resized();
    SDL_Window* handle() const { return window; }
    std::vector<uint8_t> pixels(); // RGBA of the last frame, the upper row first

private:
    bool makeContext();
    bool makeFramebuffer();

    bool headless = false;
    SDL_Window* window = nullptr;
    void* context = nullptr;
    unsigned framebuffer = 0;
    int w = 0, h = 0;
};

} // namespace eng
