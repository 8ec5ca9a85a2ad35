/*
 * Multiplies, blends and normalizes quaternions and turns them into matrices for row vectors.
 */
#include "base/MKqQuaternion.h"

#include <cmath>

#include "base/MKqVector.h"

// For rotations, a * b does b first and then a, the reverse of the matrix product.
MKqQuaternion MKqQuaternion::operator*(const MKqQuaternion& o) const {
    return {w * o.w - x * o.x - y * o.y - z * o.z, y * o.z - z * o.y + w * o.x + o.w * x,
            z * o.x - x * o.z + w * o.y + o.w * y, x * o.y - y * o.x + w * o.z + o.w * z};
}

MKqQuaternion MKqQuaternion::Slerp(const MKqQuaternion& q1, const MKqQuaternion& q2, float t) {
    float cosine = q1.w * q2.w + q1.x * q2.x + q1.y * q2.y + q1.z * q2.z;
    float near = std::fabs(cosine);
    // Rounding can push the cosine above 1, where acos gives NaN.
    float angle = std::fabs(near - 1) < MKqTolerance ? 0 : std::acos(std::fmin(near, 1.f));
    return SlerpEx(q1, q2, t, cosine, angle, std::sin(angle));
}

MKqQuaternion MKqQuaternion::SlerpEx(const MKqQuaternion& q1, const MKqQuaternion& q2, float t, float cosine,
                                     float angle, float sine) {
    float k1 = sine != 0 ? std::sin((1 - t) * angle) / sine : 1 - t;
    float k2 = sine != 0 ? std::sin(t * angle) / sine : t;
    // q and -q are the same rotation, so flipping q1 takes the shorter way; t = 0 then gives -q1.
    if (cosine < 0) k1 = -k1;
    return {k1 * q1.w + k2 * q2.w, k1 * q1.x + k2 * q2.x, k1 * q1.y + k2 * q2.y, k1 * q1.z + k2 * q2.z};
}

void MKqQuatNormalize(float* v, float& w) {
    // Not all four may be 0, or this divides by 0.
    float length = std::sqrt(MKqDot(v, v) + w * w);
    for (int i = 0; i < 3; ++i) v[i] /= length;
    w /= length;
}

void MKqQuatToM9(float* out, const float* v, float w) {
    float x = v[0], y = v[1], z = v[2], x2 = 2 * x, y2 = 2 * y, z2 = 2 * z;
    // Needs length 1. A quarter turn about z, with w and z about 0.7071, gives (0, 1, 0) as its
    // first row.
    float m[] = {1 - (y * y2 + z * z2), x * y2 + w * z2,       x * z2 - w * y2,
                 x * y2 - w * z2,       1 - (x * x2 + z * z2), y * z2 + w * x2,
                 x * z2 + w * y2,       y * z2 - w * x2,       1 - (x * x2 + y * y2)};
    for (int i = 0; i < 9; ++i) out[i] = m[i];
}
