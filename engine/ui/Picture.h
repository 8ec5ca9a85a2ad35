#pragma once

#include "engine/scene/Sprite.h"

#include <array>
#include <string>

namespace eng {

// Cuts a picture into nine, so that its edges keep their size when it is stretched.
struct Nine {
    bool on = false;
    std::array<float, 4> edges{}; // left, bottom, right, top; all 0 = a third each

    Nine(bool on = false) : on(on) {}
    Nine(float left, float bottom, float right, float top) : on(true), edges{left, bottom, right, top} {}
};

// The picture of a widget, stretched or cut into nine to fill its box.
class Picture : public Sprite {
public:
    bool init() override;
    void load(const std::string& file); // "" or " ": none
    const std::string& file() const { return name; }
    Size pictureSize() const; // the file's own
    const Nine& nine() const { return cut; }
    void setNine(const Nine& nine) { cut = nine; }
    void setShownPart(float part) { shown = part; } // only this much of the width, from the left

    // Frees the texture, which the next copy loads anew by its name.
    void rest() { setTexture(nullptr); }
    void copy(const Picture& other);
    void draw() override;

private:
    std::string name;
    Nine cut;
    float shown = 1;
};

} // namespace eng
