/*
 * Cuts triangles, outlines and discs into strips of four corners, each handed to canvas::fill in a
 * call of its own; outlines take the width last set.
 */
#include "engine/gfx/shapes.h"

#include "engine/gfx/canvas.h"

#include <cmath>

namespace eng::shapes {

static float thickness = 1;

void lineWidth(float width) { thickness = width; }

void triangle(Point a, Point b, Point c, Color color) {
    // The repeated corner flattens the strip's second triangle to nothing.
    Point corners[4] = {a, b, c, c};
    canvas::fill(corners, color);
}

void outline(const std::vector<Point>& corners, Color color) {
    for (size_t i = 0; i < corners.size(); ++i) {
        Point a = corners[i], b = corners[(i + 1) % corners.size()];
        float length = distance(a, b);
        if (length == 0) continue;
        // With thickness 2, the edge from (0, 0) to (10, 0) fills x from -1 to 11 and y from -1 to
        // 1.
        Point along = (b - a) * (thickness / 2 / length), aside{-along.y, along.x};
        a = a - along; // closes the corners
        b = b + along;
        Point strip[4] = {a + aside, a - aside, b + aside, b - aside};
        canvas::fill(strip, color);
    }
}

void disc(Point centre, float radius, int segments, Color color) {
    auto rim = [&](int i) {
        float angle = float(2 * M_PI) * float(i) / float(segments);
        return centre + Point{std::cos(angle), std::sin(angle)} * radius;
    };
    for (int i = 0; i < segments; i += 2) { // two triangles a strip
        // With 5 segments the last strip holds rim(5) twice, so its second triangle vanishes.
        Point strip[4] = {rim(i), centre, rim(i + 1), rim(std::min(i + 2, segments))};
        canvas::fill(strip, color);
    }
}

} // namespace eng::shapes
