/*
 * Builds, joins, turns and inverts row matrices, as classes and on plain arrays, which share the
 * same few helpers. Rotations mix two columns, or two rows for a turn about the matrix's own axes.
 * Each inverse goes through the 4 x 4 case: the 3-column matrix is widened, factored, solved for
 * one unit column after another and narrowed again. The functions that place or view a thing first
 * make two axes at right angles and leave the third to the MKqM12 constructor.
 */
#include "base/MKqMatrix.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "base/MKqVector.h"

namespace {

enum Axis { X, Y, Z };

// Turns columns: every row that lies in the matrix as a vector, by the elementary rotation about the axis.
void turn(float* m, int rows, int columns, Axis axis, float degrees) {
    float c = MKqCos(degrees), s = MKqSin(degrees);
    // The two axes that follow in the cycle: Z gives a = 0 and b = 1, so (1, 0, 0) turned by 90
    // degrees becomes (0, 1, 0). A fourth column is never touched.
    int a = (axis + 1) % 3, b = (axis + 2) % 3;
    for (float* row = m; row < m + rows * columns; row += columns) {
        // Both old values are needed for both results, so they are read before either is written.
        float x = row[a], y = row[b];
        row[a] = c * x - s * y;
        row[b] = s * x + c * y;
    }
}

void turnRows(MKqM12& matrix, Axis axis, float degrees) {
    float c = MKqCos(degrees), s = MKqSin(degrees);
    // Mixes whole rows, which is R * M; the sign of s is therefore the reverse of that in turn.
    // The translation row stays, so the thing turns on the spot.
    float *a = matrix.m + (axis + 1) % 3 * 3, *b = matrix.m + (axis + 2) % 3 * 3;
    for (int i = 0; i < 3; ++i) {
        float x = a[i], y = b[i];
        a[i] = c * x + s * y;
        b[i] = c * y - s * x;
    }
}

void unit(float* m, int size, int columns) {
    for (int i = 0; i < size; ++i) m[i] = i % (columns + 1) == 0 && i < columns * columns;
}

void fill12(float* m, Axis axis, float degrees) {
    GMtM12MakeUnit(m);
    // Three rows are enough, as the translation of a unit matrix is 0.
    turn(m, 3, 3, axis, degrees);
}

void fill16(float* m, Axis axis, float degrees) {
    GMtM16MakeUnit(m);
    turn(m, 3, 4, axis, degrees);
}

void turnUnit(float* out, const float* v, Axis axis, float degrees) {
    std::copy(v, v + 3, out);
    turn(out, 1, 3, axis, degrees);
    MKqNormalize(out);
}

// v turned about a unit axis.
void turnAbout(float* out, const float* v, const float* axis, float degrees) {
    // Rodrigues' formula: the part of v along the axis stays, and the rest turns within its plane.
    float c = MKqCos(degrees), s = MKqSin(degrees), along = MKqDot(v, axis) * (1 - c), across[3];
    MKqCross(across, axis, v);
    for (int i = 0; i < 3; ++i) out[i] = v[i] * c + across[i] * s + axis[i] * along;
}

// The unit vector at right angles to y that is nearest to up; where that says nothing, to z.
void upright(float* out, const float* y, const float* up) {
    const float upwards[] = {0, 0, 1}, level[] = {0, -y[2], 0};
    // y must have length 1. Each wish loses its part along y; a missing one, or one parallel to y,
    // leaves nothing and the next is tried. With y = (0, 0, 1) and no up, z fails as well and the
    // last wish gives (0, -1, 0).
    for (const float* wish : {up, upwards, level}) {
        if (!wish || MKqLength(wish) < MKqTolerance) continue;
        float length = MKqLength(wish), along = MKqDot(wish, y) / length;
        for (int i = 0; i < 3; ++i) out[i] = wish[i] / length - y[i] * along;
        if (MKqLength(out) < MKqTolerance) continue;
        MKqNormalize(out);
        return;
    }
}

} // namespace

MKqM12::MKqM12(const float* yAxis, const float* zAxis, const float* xAxis, const float* translation) {
    if (xAxis)
        std::copy(xAxis, xAxis + 3, m);
    else
        MKqCross(m, yAxis, zAxis);
    std::copy(yAxis, yAxis + 3, m + 3);
    std::copy(zAxis, zAxis + 3, m + 6);
    if (translation) std::copy(translation, translation + 3, m + 9);
    for (float* row = m; row < m + 9; row += 3) {
        // Parallel y and z end here too, since their cross product is 0. Unit also clears the
        // translation copied above.
        if (MKqLength(row) == 0) {
            Unit();
            break;
        }
        MKqNormalize(row);
    }
}

MKqM12 operator*(const MKqM12& a, const MKqM12& b) {
    MKqM12 product;
    // The fourth column is taken as 0, 0, 0, 1: the axes ignore b's translation, while a's
    // translation is turned by b and then moved by it.
    for (int row = 0; row < 4; ++row)
        (row < 3 ? GMtV3MultiplyM9 : GMtV3MultiplyM12)(product.m + row * 3, a.m + row * 3, b.m);
    return product;
}

MKqM16 operator*(const MKqM16& a, const MKqM16& b) {
    MKqM16 product;
    for (int i = 0; i < 16; ++i)
        for (int k = 0; k < 4; ++k) product.m[i] += a.m[i / 4 * 4 + k] * b.m[k * 4 + i % 4];
    return product;
}

void MKqM12::Unit() { GMtM12MakeUnit(m); }
void MKqM12::Dump2M16(float* out) const { GMtM16AssignM12(out, m); }
void MKqM12::RotateX(float degrees) { turn(m, 4, 3, X, degrees); }
void MKqM12::RotateY(float degrees) { turn(m, 4, 3, Y, degrees); }
void MKqM12::RotateZ(float degrees) { turn(m, 4, 3, Z, degrees); }
void MKqM12::RotateLX(float degrees) { turnRows(*this, X, degrees); }
void MKqM12::RotateLY(float degrees) { turnRows(*this, Y, degrees); }
void MKqM12::RotateLZ(float degrees) { turnRows(*this, Z, degrees); }
void MKqM12::FillRotateX(float degrees) { fill12(m, X, degrees); }
void MKqM12::FillRotateY(float degrees) { fill12(m, Y, degrees); }
void MKqM12::FillRotateZ(float degrees) { fill12(m, Z, degrees); }

MKqM12 MKqM12::Inverse() const {
    MKqM12 inverse;
    GMtM12MakeInverse(inverse.m, m);
    return inverse;
}

void MKqM16::Unit() { GMtM16MakeUnit(m); }
void MKqM16::FillRotateX(float degrees) { fill16(m, X, degrees); }
void MKqM16::FillRotateY(float degrees) { fill16(m, Y, degrees); }
void MKqM16::FillRotateZ(float degrees) { fill16(m, Z, degrees); }

MKqM16 MKqM16::RotateX(float degrees) const {
    MKqM16 turned = *this;
    turn(turned.m, 4, 4, X, degrees);
    return turned;
}

MKqM16 MKqM16::RotateY(float degrees) const {
    MKqM16 turned = *this;
    turn(turned.m, 4, 4, Y, degrees);
    return turned;
}

MKqM16 MKqM16::RotateZ(float degrees) const {
    MKqM16 turned = *this;
    turn(turned.m, 4, 4, Z, degrees);
    return turned;
}

MKqM16 MKqM16::Inverse() const {
    MKqM16 inverse;
    GMtM16MakeInverse(inverse.m, m);
    return inverse;
}

void GMtM12MakeUnit(float* m) { unit(m, 12, 3); }
void GMtM16MakeUnit(float* m) { unit(m, 16, 4); }
void GMtM12Assign(float* dst, const float* src) { std::copy(src, src + 12, dst); }
void GMtM16Assign(float* dst, const float* src) { std::copy(src, src + 16, dst); }

void GMtM12AssignM16(float* dst, const float* src) {
    // Skips each fourth value: dst[5] comes from src[6]. The source is never behind the target, so
    // counting up also works in place.
    for (int i = 0; i < 12; ++i) dst[i] = src[i / 3 * 4 + i % 3];
}

void GMtM16AssignM12(float* dst, const float* src) {
    // Counts down so that it works in place: going up, dst[3] = 0 would overwrite src[3] before it
    // is read for dst[4].
    for (int i = 15; i >= 0; --i) dst[i] = i % 4 == 3 ? i == 15 : src[i / 4 * 3 + i % 4];
}

void GMtM12RotateX(float* m, float degrees) { turn(m, 4, 3, X, degrees); }
void GMtM12RotateY(float* m, float degrees) { turn(m, 4, 3, Y, degrees); }
void GMtM12RotateZ(float* m, float degrees) { turn(m, 4, 3, Z, degrees); }
void GMtM12MakeRotateX(float* m, float degrees) { fill12(m, X, degrees); }
void GMtM12MakeRotateY(float* m, float degrees) { fill12(m, Y, degrees); }
void GMtM12MakeRotateZ(float* m, float degrees) { fill12(m, Z, degrees); }
void GMtM16MakeRotateX(float* m, float degrees) { fill16(m, X, degrees); }
void GMtM16MakeRotateY(float* m, float degrees) { fill16(m, Y, degrees); }
void GMtM16MakeRotateZ(float* m, float degrees) { fill16(m, Z, degrees); }
// Works on copies, so out may be a or b.
void GMtM12Multiply(float* out, const float* a, const float* b) { (MKqM12(a) * MKqM12(b)).Dump(out); }
void GMtM16Multiply(float* out, const float* a, const float* b) { (MKqM16(a) * MKqM16(b)).Dump(out); }

void GMtM16MakeInverse(float* out, const float* m) {
    float factors[16], parity;
    int index[4];
    GMtM16Assign(factors, m);
    GMtM16LUDecomposition(factors, index, &parity, 4);
    // Solving for column k of the unit matrix gives column k of the inverse. m is copied first, so
    // out may be m.
    for (int column = 0; column < 4; ++column) {
        float solution[4] = {};
        solution[column] = 1;
        MKqM16LUBackSubstitute(factors, index, solution, 4);
        for (int row = 0; row < 4; ++row) out[row * 4 + column] = solution[row];
    }
}

void GMtM16MakeInverseM12(float* out, const float* m) {
    float square[16];
    GMtM16AssignM12(square, m);
    GMtM16MakeInverse(out, square);
}

void GMtM12MakeInverse(float* out, const float* m) {
    float inverse[16];
    GMtM16MakeInverseM12(inverse, m);
    // Nothing is lost: the inverse of a matrix whose last column is 0, 0, 0, 1 has the same last
    // column.
    GMtM12AssignM16(out, inverse);
}

// Crout's method; the pivot of a column is its largest value in proportion to the row it stands in.
void GMtM16LUDecomposition(float* m, int* index, float* parity, int n) {
    // Both factors end up in m, the lower one without its diagonal of ones. {2, 1, 4, 1} with n =
    // 2 weighs 1 and 1 in column 0, takes the later row and becomes {4, 1, 0.5, 0.5}, with index
    // {1, 1} and parity -1.
    auto at = [=](int row, int column) -> float& { return m[row * n + column]; };
    std::vector<float> scale(n);
    for (int row = 0; row < n; ++row) {
        float largest = 0;
        for (int column = 0; column < n; ++column) largest = std::max(largest, std::fabs(at(row, column)));
        scale[row] = 1 / largest;
    }
    *parity = 1;
    for (int j = 0; j < n; ++j) {
        int pivot = j;
        float best = 0;
        for (int i = 0; i < n; ++i) {
            // Needs the finished values higher up in this column, so i must go upwards.
            for (int k = 0; k < std::min(i, j); ++k) at(i, j) -= at(i, k) * at(k, j);
            float weight = scale[i] * std::fabs(at(i, j));
            // Rows above j are finished and can't be the pivot. A row of zeros has an infinite
            // scale and weighs NaN; the negated comparison passes over it, where weight < best
            // would let it through.
            if (i < j || !(weight >= best)) continue;
            best = weight;
            pivot = i;
        }
        if (pivot != j) {
            std::swap_ranges(&at(j, 0), &at(j, 0) + n, &at(pivot, 0));
            // Row j is done, so only the row that moved down still needs its scale.
            scale[pivot] = scale[j];
            *parity = -*parity;
        }
        index[j] = pivot;
        // Keeps the division below, and the one in the back substitution, from dividing by 0.
        if (at(j, j) == 0) at(j, j) = 1e-7f;
        for (int i = j + 1; i < n; ++i) at(i, j) /= at(j, j);
    }
}

void MKqM16LUBackSubstitute(const float* m, const int* index, float* b, int n) {
    for (int i = 0; i < n; ++i) {
        // The swaps are replayed in the order they were made, in step with the forward pass. With
        // the factors above, b = {3, 5} becomes {5, 3}, then {5, 0.5}, and the pass back gives {1,
        // 1}.
        std::swap(b[i], b[index[i]]);
        for (int k = 0; k < i; ++k) b[i] -= m[i * n + k] * b[k];
    }
    for (int i = n - 1; i >= 0; --i) {
        for (int k = i + 1; k < n; ++k) b[i] -= m[i * n + k] * b[k];
        b[i] /= m[i * n + i];
    }
}

void GMtV3MultiplyM9(float* out, const float* v, const float* m) {
    // Copied first, so out may be v.
    float x = v[0], y = v[1], z = v[2];
    for (int i = 0; i < 3; ++i) out[i] = x * m[i] + y * m[3 + i] + z * m[6 + i];
}

void GMtV3MultiplyM12(float* out, const float* v, const float* m) {
    GMtV3MultiplyM9(out, v, m);
    MKqAdd(out, out, m + 9);
}

void GMtV4MultiplyM12(float* out, const float* v, const float* m) {
    float w = v[3];
    GMtV3MultiplyM9(out, v, m);
    // w = 1 moves a point by the whole translation, w = 0 leaves a direction unmoved.
    for (int i = 0; i < 3; ++i) out[i] += w * m[9 + i];
    out[3] = w;
}

void GMtV3MultiplyM16(float* out, const float* v, const float* m) {
    float affine[12];
    // The fourth column is dropped and nothing is divided by w, so a projection has no effect
    // here.
    GMtM12AssignM16(affine, m);
    GMtV3MultiplyM12(out, v, affine);
}

void MKqRotateXAxis(float* out, const float* v, float degrees) { turnUnit(out, v, X, degrees); }
void MKqRotateYAxis(float* out, const float* v, float degrees) { turnUnit(out, v, Y, degrees); }
void MKqRotateZAxis(float* out, const float* v, float degrees) { turnUnit(out, v, Z, degrees); }

void MKqRotate(float* out, const float* v, const float* axis, float degrees) {
    float unitAxis[3], across[3], turned[3];
    MKqCross(across, v, axis);
    // A v or an axis of length 0 ends here as well, before anything is normalized.
    if (MKqLength(across) == 0) return;
    std::copy(axis, axis + 3, unitAxis);
    MKqNormalize(unitAxis);
    turnAbout(turned, v, unitAxis, degrees);
    MKqNormalize(turned);
    std::copy(turned, turned + 3, out);
}

void GMtM12MakeArbitraryRotate(float* out, const float* point, const float* axis, float degrees) {
    float unitAxis[3], moved[3];
    std::copy(axis, axis + 3, unitAxis);
    MKqNormalize(unitAxis);
    MKqM12 rotation;
    rotation.Unit();
    for (int row = 0; row < 3; ++row) {
        float base[] = {rotation.m[row * 3], rotation.m[row * 3 + 1], rotation.m[row * 3 + 2]};
        turnAbout(rotation.m + row * 3, base, unitAxis, degrees);
    }
    GMtV3MultiplyM9(moved, point, rotation.m);
    // Makes up for what the turn does to the point, so that it stays put: (1, 0, 0) turned by 180
    // degrees about z lands on (-1, 0, 0), and the translation becomes (2, 0, 0).
    MKqSub(rotation.m + 9, point, moved);
    rotation.Dump(out);
}

void GMtM16MakeArbitraryRotate(float* out, const float* point, const float* axis, float degrees) {
    float rotation[12];
    GMtM12MakeArbitraryRotate(rotation, point, axis, degrees);
    GMtM16AssignM12(out, rotation);
}

void GMtM12MakeTransformationYZ(float* out, const float* position, const float* direction,
                                const float* second) {
    // Without a direction the position is ignored too.
    if (MKqLength(direction) < MKqTolerance) return GMtM12MakeUnit(out);
    float y[] = {direction[0], direction[1], direction[2]}, z[3];
    MKqNormalize(y);
    upright(z, y, second);
    // The matrix places the viewer in the world; its inverse takes the world to the viewer, with
    // position at the origin.
    MKqM12(y, z, nullptr, position).Inverse().Dump(out);
}

void GMtMakeMatrix(float* out, const float* position, const float* direction, const float* up,
                   const float* scale) {
    // y points backwards, hence the minus below, and up stands for a thing that looks down.
    float y[] = {0, 0, 1}, z[3];
    if (direction)
        for (int i = 0; i < 3; ++i) y[i] = -direction[i];
    MKqNormalize(y);
    upright(z, y, up);
    MKqM12 placed(y, z, nullptr, position);
    // Scales by column, so the stretch is along the axes of the world after the turn; the
    // translation stays as it is.
    for (int i = 0; i < 9; ++i) placed.m[i] *= scale[i % 3];
    placed.Dump(out);
}
