#pragma once

struct MKqQuaternion {
    float w, x, y, z;

    MKqQuaternion operator*(const MKqQuaternion& other) const;
    MKqQuaternion& operator*=(const MKqQuaternion& other) { return *this = *this * other; }
    // Four floats: w, x, y, z.
    MKqQuaternion operator*(const float* q) const { return *this * MKqQuaternion{q[0], q[1], q[2], q[3]}; }
    MKqQuaternion& operator*=(const float* q) { return *this = *this * q; }

    // From q1 (t = 0) to q2 (t = 1), the shorter way round.
    static MKqQuaternion Slerp(const MKqQuaternion& q1, const MKqQuaternion& q2, float t);
    // With the angle between them, as Slerp finds it, for many t; a sine of 0 mixes them in a straight line.
    static MKqQuaternion SlerpEx(const MKqQuaternion& q1, const MKqQuaternion& q2, float t, float cosine,
                                 float angle, float sine);
};

void MKqQuatNormalize(float* v, float& w);             // v: x, y, z
void MKqQuatToM9(float* out, const float* v, float w); // the rows of a 3 x 3 rotation
