#pragma once

// Matrices by rows. Vectors are rows and stand on the left: v' = v M, so A * B does A first, then B. A
// positive angle turns y towards z about x, z towards x about y, and x towards y about z.

// What both sizes share: the values one by one.
template<class M, int N> class MKqElements {
public:
    void Zero() { *self() = M(); }
    void Dump(float* out) const {
        for (int i = 0; i < N; ++i) out[i] = m[i];
    }
    M& operator+=(const M& other) {
        for (int i = 0; i < N; ++i) m[i] += other.m[i];
        return *self();
    }
    M& operator-=(const M& other) { return *self() += other * -1.f; }
    M& operator*=(float scale) {
        for (float& value : m) value *= scale;
        return *self();
    }
    M& operator/=(float scale) { return *self() *= 1 / scale; }
    M& operator*=(const M& other) { return *self() = *self() * other; }
    friend M operator+(M a, const M& b) { return a += b; }
    friend M operator-(M a, const M& b) { return a -= b; }
    friend M operator*(M a, float scale) { return a *= scale; }
    friend M operator/(M a, float scale) { return a /= scale; }

    float m[N] = {};

protected:
    MKqElements() = default;
    MKqElements(const float* values) {
        for (int i = 0; i < N; ++i) m[i] = values[i];
    }

private:
    M* self() { return static_cast<M*>(this); }
};

// Three rows for the axes and one for the translation.
class MKqM12 : public MKqElements<MKqM12, 12> {
public:
    MKqM12() = default;
    MKqM12(const float* values) : MKqElements(values) {}
    // Axes of any length; without x it stands on the other two, and an axis of length 0 makes it all unit.
    MKqM12(const float* yAxis, const float* zAxis, const float* xAxis, const float* translation);

    using MKqElements::operator*=;
    friend MKqM12 operator*(const MKqM12& a, const MKqM12& b);
    void Unit();
    void Dump2M16(float* out) const;
    void RotateX(float degrees); // afterwards: this * R
    void RotateY(float degrees);
    void RotateZ(float degrees);
    void RotateLX(float degrees); // about its own axis: R * this
    void RotateLY(float degrees);
    void RotateLZ(float degrees);
    void FillRotateX(float degrees);
    void FillRotateY(float degrees);
    void FillRotateZ(float degrees);
    MKqM12 Inverse() const;
};

class MKqM16 : public MKqElements<MKqM16, 16> {
public:
    MKqM16() = default;
    MKqM16(const float* values) : MKqElements(values) {}

    using MKqElements::operator*=;
    friend MKqM16 operator*(const MKqM16& a, const MKqM16& b);
    void Unit();
    MKqM16 RotateX(float degrees) const; // this * R
    MKqM16 RotateY(float degrees) const;
    MKqM16 RotateZ(float degrees) const;
    void FillRotateX(float degrees);
    void FillRotateY(float degrees);
    void FillRotateZ(float degrees);
    MKqM16 Inverse() const;
};

// The same on plain arrays.
void GMtM12MakeUnit(float* m);
void GMtM16MakeUnit(float* m);
void GMtM12Assign(float* dst, const float* src);
void GMtM16Assign(float* dst, const float* src);
void GMtM12AssignM16(float* dst, const float* src);
void GMtM16AssignM12(float* dst, const float* src);
void GMtM12RotateX(float* m, float degrees);
void GMtM12RotateY(float* m, float degrees);
void GMtM12RotateZ(float* m, float degrees);
void GMtM12MakeRotateX(float* m, float degrees);
void GMtM12MakeRotateY(float* m, float degrees);
void GMtM12MakeRotateZ(float* m, float degrees);
void GMtM16MakeRotateX(float* m, float degrees);
void GMtM16MakeRotateY(float* m, float degrees);
void GMtM16MakeRotateZ(float* m, float degrees);
void GMtM12Multiply(float* out, const float* a, const float* b);
void GMtM16Multiply(float* out, const float* a, const float* b);

// A matrix without an inverse gives numbers without a meaning.
void GMtM12MakeInverse(float* out, const float* m);
void GMtM16MakeInverse(float* out, const float* m);
void GMtM16MakeInverseM12(float* out, const float* m);
// Factors an n x n matrix in its place; index takes the n swaps, parity their sign. Then solves for b in its
// place.
void GMtM16LUDecomposition(float* m, int* index, float* parity, int n);
void MKqM16LUBackSubstitute(const float* m, const int* index, float* b, int n);

void GMtV3MultiplyM9(float* out, const float* v, const float* m); // the axes of a 3 x 4 matrix only
void GMtV3MultiplyM12(float* out, const float* v, const float* m);
void GMtV4MultiplyM12(float* out, const float* v, const float* m);
void GMtV3MultiplyM16(float* out, const float* v, const float* m);

// These give unit vectors. One that lies on the axis leaves out as it is in MKqRotate.
void MKqRotateXAxis(float* out, const float* v, float degrees);
void MKqRotateYAxis(float* out, const float* v, float degrees);
void MKqRotateZAxis(float* out, const float* v, float degrees);
void MKqRotate(float* out, const float* v, const float* axis, float degrees);
// About the line through the point.
void GMtM12MakeArbitraryRotate(float* out, const float* point, const float* axis, float degrees);
void GMtM16MakeArbitraryRotate(float* out, const float* point, const float* axis, float degrees);

// Into the view of somebody who stands at position, with the direction as y and second as near to z as can
// be.
void GMtM12MakeTransformationYZ(float* out, const float* position, const float* direction,
                                const float* second);
// Places a thing that looks along -y: towards the direction (null: down), up (or null) as near to its z as
// can be.
void GMtMakeMatrix(float* out, const float* position, const float* direction, const float* up,
                   const float* scale);
