#pragma once

#include "game/ui/kit/View.h"

#include <vector>

// Texts that appear letter by letter.
namespace typewriter {

// What the label shows from a moment on.
struct Stroke {
    float time;
    std::string shown;
};

std::vector<std::string> letters(const std::string& utf8); // a cut one at the end is left out
std::vector<Stroke> line(const std::string& text, float start, float spacing);
// With a blinking cursor, which the last stroke takes away. "$" waits and begins a new page.
std::vector<Stroke> pages(const std::string& text, float start, float spacing);

void play(View label, const std::vector<Stroke>& strokes);

} // namespace typewriter
