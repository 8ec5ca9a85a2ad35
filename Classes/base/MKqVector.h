#pragma once

// Mathematics in three dimensions, in single precision: a vector is three floats in a row, a point in the
// plane two. Angles are in degrees, axes right-handed. A result may take the place of an argument.

constexpr float MKqTolerance = 1e-5f; // below it a length or a distance counts as 0

struct MKqVector {
    float x, y, z;

    float Dot(const MKqVector& other) const { return x * other.x + y * other.y + z * other.z; }
};

float MKqSqrt(float x);
float MKqSin(float degrees);
float MKqCos(float degrees);
float MKqACos(float x); // beyond -1 and 1: as those

float MKqLength(const float* v);
void MKqNormalize(float* v, float length = 0); // 0: its own
void MKqCross(float* out, const float* a, const float* b);
float MKqDot(const float* a, const float* b);
void MKqSub(float* out, const float* a, const float* b);
void MKqAdd(float* out, const float* a, const float* b);

float MKqAngle(const float* a, const float* b);                     // 0 to 180
float MKqSAngle(const float* a, const float* b, const float* axis); // from a to b about the axis
float MKq2DAngle(const float* a, const float* b);
float MKq2DSAngle(const float* a, const float* b); // positive: counter-clockwise

struct MKqTriangle {
    explicit MKqTriangle(const float* vertices);
    MKqTriangle(const MKqVector& p0, const MKqVector& p1, const MKqVector& p2);

    float Area() const;
    float Area2D() const; // of its shadow on the x-y plane, positive when counter-clockwise
    float Area2DX2() const;
    MKqVector Normal() const; // twice as long as the area

    float vertex[3][3];
};

float MKqTriangleArea(const float* p0, const float* p1, const float* p2);
float MKq2DTriangleArea(const float* p0, const float* p1, const float* p2);
float MKq2DTriangleAreaX2(const float* p0, const float* p1, const float* p2);
void MKqNormalVectorOfTriangle(float* out, const float* triangle);
float MKqTriangleTiltAngle(const float* p0, const float* p1, const float* p2); // against the x-y plane
