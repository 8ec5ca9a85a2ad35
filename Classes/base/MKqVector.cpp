/*
 * Does the arithmetic of vectors, angles and triangles on plain rows of floats. Angles between
 * vectors in space go through MKqDot and MKqACos, those in the plane through atan2. Triangles in
 * space rest on the cross product of two edges, whose length is twice the area and whose direction
 * depends on the order of the corners. MKqTriangle passes its corners to the same functions.
 */
#include "base/MKqVector.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float toRadians = 0.017453292f, toDegrees = 57.29578f;
constexpr double pi = 3.1415926;

// Corners that run counter-clockwise seen from above give a normal that points up: (0,0,0),
// (1,0,0), (0,1,0) make (0,0,1).
void normalOf(float* out, const float* p0, const float* p1, const float* p2) {
    float a[3], b[3];
    MKqSub(a, p1, p0);
    MKqSub(b, p2, p0);
    MKqCross(out, a, b);
}

} // namespace

float MKqSqrt(float x) { return std::sqrt(x); }
float MKqSin(float degrees) { return std::sin(degrees * toRadians); }
float MKqCos(float degrees) { return std::cos(degrees * toRadians); }
// Rounding can push the quotient of two parallel vectors a little past 1, where acos would give
// NaN.
float MKqACos(float x) { return std::acos(std::clamp(x, -1.f, 1.f)) * toDegrees; }

float MKqLength(const float* v) { return std::sqrt(MKqDot(v, v)); }
float MKqDot(const float* a, const float* b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]; }

// A caller that knows the length already saves the square root. A zero vector has no direction and
// must not come here, as 0 / 0 is NaN.
void MKqNormalize(float* v, float length) {
    if (length == 0) length = MKqLength(v);
    for (int i = 0; i < 3; ++i) v[i] /= length;
}

void MKqCross(float* out, const float* a, const float* b) {
    // Worked out aside, because out may be a or b and each part needs the others unchanged.
    float cross[] = {a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]};
    std::copy(cross, cross + 3, out);
}

void MKqSub(float* out, const float* a, const float* b) {
    for (int i = 0; i < 3; ++i) out[i] = a[i] - b[i];
}

void MKqAdd(float* out, const float* a, const float* b) {
    for (int i = 0; i < 3; ++i) out[i] = a[i] + b[i];
}

float MKqAngle(const float* a, const float* b) {
    return MKqACos(MKqDot(a, b) / (MKqLength(a) * MKqLength(b)));
}

// The axis only decides the sign, so its length doesn't matter. From x to y it is 90 about z and
// -90 about -z.
float MKqSAngle(const float* a, const float* b, const float* axis) {
    float cross[3];
    MKqCross(cross, a, b);
    return MKqDot(cross, axis) < 0 ? -MKqAngle(a, b) : MKqAngle(a, b);
}

float MKq2DSAngle(const float* a, const float* b) {
    // Each direction lies within half a turn, so their difference can reach nearly a full one.
    // From 170 to -170 degrees it is -340, which the steps below turn into 20.
    double angle = std::atan2(double(b[1]), double(b[0])) - std::atan2(double(a[1]), double(a[0]));
    if (angle > pi) angle -= 2 * pi;
    if (angle < -pi) angle += 2 * pi;
    return float(angle * 180 / pi);
}

float MKq2DAngle(const float* a, const float* b) { return std::fabs(MKq2DSAngle(a, b)); }

float MKqTriangleArea(const float* p0, const float* p1, const float* p2) {
    float normal[3];
    normalOf(normal, p0, p1, p2);
    return MKqLength(normal) / 2;
}

// Signed, and reads only x and y, so points of two floats do. (0,0), (4,0), (0,3) give 4 * 3 = 12,
// an area of 6; with two corners swapped it is -12.
float MKq2DTriangleAreaX2(const float* p0, const float* p1, const float* p2) {
    return p0[0] * (p1[1] - p2[1]) + p1[0] * (p2[1] - p0[1]) + p2[0] * (p0[1] - p1[1]);
}

float MKq2DTriangleArea(const float* p0, const float* p1, const float* p2) {
    return MKq2DTriangleAreaX2(p0, p1, p2) / 2;
}

// Takes nine floats, corner after corner, and leaves the normal at its full length.
void MKqNormalVectorOfTriangle(float* out, const float* triangle) {
    normalOf(out, triangle, triangle + 3, triangle + 6);
}

float MKqTriangleTiltAngle(const float* p0, const float* p1, const float* p2) {
    float normal[3];
    normalOf(normal, p0, p1, p2);
    float length = MKqLength(normal);
    // A triangle shrunk to a line or a point has no direction to measure and counts as level. A
    // level one whose corners run clockwise answers 180, not 0.
    return length < MKqTolerance ? 0 : MKqACos(normal[2] / length);
}

MKqTriangle::MKqTriangle(const float* vertices) { std::copy(vertices, vertices + 9, vertex[0]); }

MKqTriangle::MKqTriangle(const MKqVector& p0, const MKqVector& p1, const MKqVector& p2)
    : vertex{{p0.x, p0.y, p0.z}, {p1.x, p1.y, p1.z}, {p2.x, p2.y, p2.z}} {}

float MKqTriangle::Area() const { return MKqTriangleArea(vertex[0], vertex[1], vertex[2]); }
float MKqTriangle::Area2D() const { return MKq2DTriangleArea(vertex[0], vertex[1], vertex[2]); }
float MKqTriangle::Area2DX2() const { return MKq2DTriangleAreaX2(vertex[0], vertex[1], vertex[2]); }

MKqVector MKqTriangle::Normal() const {
    float normal[3];
    normalOf(normal, vertex[0], vertex[1], vertex[2]);
    return {normal[0], normal[1], normal[2]};
}
