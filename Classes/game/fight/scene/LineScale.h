#pragma once

#include <algorithm>

namespace fight {

// Where the positions of the line lie on the screen. A line without length has all at its start.
struct LineScale {
    static constexpr float FigureWidth = 200, SignWidth = 14; // what the order's sign adds behind a figure

    LineScale() = default;
    // `list`: the width of the army lists, `margin` what stays free beside them, `wall` 0 without one.
    LineScale(int distance, float screen, float list, float margin, float wall = 0)
        : distance(distance), left(list + margin), right(screen - left - std::max(wall - 100, 0.f)),
          span(screen - 2 * left - wall), overhang(std::max(FigureWidth - margin, 0.f)),
          room(margin + overhang) {}

    float x(int position) const { return std::clamp(left + (right - left) * share(position), left, right); }
    float length(int units) const { return span * share(units); }
    // Of an army's picture, which stands behind its position as far as the margin has room for it.
    float frontX(int position, bool attacker) const {
        return x(position) + (attacker ? overhang : -overhang);
    }
    float largestFigure() const { return room / (FigureWidth + SignWidth); } // that clears the lists

    int distance = 0;
    float left = 0, right = 0, span = 0, overhang = 0, room = 0;

private:
    float share(int units) const { return distance > 0 ? float(units) / float(distance) : 0; }
};

} // namespace fight
