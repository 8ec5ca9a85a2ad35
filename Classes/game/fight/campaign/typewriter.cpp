/*
 * Cuts a text into letters and makes timed strokes of them, each with the whole text to show by
 * then, which play() schedules on a label.
 */
#include "game/fight/campaign/typewriter.h"

#include "engine/action/Actions.h"

#include <algorithm>
#include <bit>

namespace typewriter {

std::vector<std::string> letters(const std::string& utf8) {
    std::vector<std::string> all;
    for (size_t at = 0; at < utf8.size();) {
        // The leading one bits of the first byte give the length: 0xE4 has three, so three bytes.
        // ASCII has none and counts as one.
        const size_t length = size_t(std::clamp(std::countl_one(uint8_t(utf8[at])), 1, 4));
        if (at + length <= utf8.size()) all.push_back(utf8.substr(at, length));
        at += length;
    }
    return all;
}

std::vector<Stroke> line(const std::string& text, float start, float spacing) {
    std::vector<Stroke> strokes;
    std::string shown;
    for (const std::string& letter : letters(text))
        strokes.push_back({start + spacing * float(strokes.size()), shown += letter});
    return strokes;
}

// With start 0 and spacing 0.1, "a$b" gives "a_" at 0, "b" at 1.2 and the closing "b" at 1.3.
std::vector<Stroke> pages(const std::string& text, float start, float spacing) {
    constexpr int PageBreak = 11; // takes as long as so many letters
    std::vector<Stroke> strokes;
    std::string page;
    int beats = 0;
    for (const std::string& letter : letters(text)) {
        if (letter == "$") {
            page.clear();
            beats += PageBreak;
            continue;
        }
        page += letter;
        strokes.push_back({start + spacing * float(beats++), strokes.size() % 2 ? page : page + "_"});
    }
    strokes.push_back({start + spacing * float(beats), page});
    return strokes;
}

void play(View label, const std::vector<Stroke>& strokes) {
    label.text(" ");
    // Each action keeps its own copy of the text, as the strokes may be gone when it runs.
    for (const Stroke& stroke : strokes)
        label->play(eng::act::after(stroke.time, [label, shown = stroke.shown] { label.text(shown); }));
}

} // namespace typewriter
