#pragma once

#include <cstdint>

namespace eng {

// Design units, 1920 x 1080, origin lower left, y up, unless a comment says otherwise.
struct Point {
    float x = 0, y = 0;
    bool operator==(const Point&) const = default;
};
struct Size {
    float w = 0, h = 0;
    bool operator==(const Size&) const = default;
};
struct Rect {
    float x = 0, y = 0, w = 0, h = 0;
    bool operator==(const Rect&) const = default;
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x <= x + w && p.y <= y + h; }
    bool meets(const Rect& o) const { return x < o.x + o.w && o.x < x + w && y < o.y + o.h && o.y < y + h; }
};

inline Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
inline Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
inline Point operator*(Point a, float k) { return {a.x * k, a.y * k}; }
float distance(Point a, Point b);

// The part that two rectangles share; width and height 0 when they share nothing.
Rect overlap(const Rect& a, const Rect& b);

struct Color {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Color&) const = default;
    static const Color White, Black, Red, Green, Yellow, Grey;
};
inline constexpr Color Color::White{}, Color::Black{0, 0, 0}, Color::Red{255, 0, 0}, Color::Green{0, 255, 0},
    Color::Yellow{255, 255, 0}, Color::Grey{128, 128, 128};

// (x, y) goes to (a x + c y + tx, b x + d y + ty).
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Affine operator*(const Affine& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    Affine inverse() const; // all to (0, 0) when nothing can be undone, as at scale 0
    Rect box(const Rect& r) const;
    bool upright() const { return b == 0 && c == 0; }
};

} // namespace eng
