/*
 * Measures distances, intersects rectangles, and inverts affine maps or boxes what they make of a
 * rectangle.
 */
#include "engine/core/Geometry.h"

#include <algorithm>
#include <cmath>

namespace eng {

float distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

Rect overlap(const Rect& a, const Rect& b) {
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    // Rectangles apart give a negative size, which becomes 0: 0 to 2 and 5 to 9 give 2 - 5 = -3.
    float w = std::min(a.x + a.w, b.x + b.w) - x, h = std::min(a.y + a.h, b.y + b.h) - y;
    return {x, y, std::max(w, 0.f), std::max(h, 0.f)};
}

Affine Affine::inverse() const {
    float det = a * d - b * c;
    // A determinant too small for a finite 1 / det counts as 0.
    if (det == 0 || !std::isfinite(1 / det)) return {0, 0, 0, 0, 0, 0};
    return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
}

Rect Affine::box(const Rect& r) const {
    Point low = (*this)({r.x, r.y}), high = low;
    for (Point p : {Point{r.x + r.w, r.y}, Point{r.x, r.y + r.h}, Point{r.x + r.w, r.y + r.h}}) {
        p = (*this)(p);
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

} // namespace eng
