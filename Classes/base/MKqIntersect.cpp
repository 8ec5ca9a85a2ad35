/*
 * Decides whether points, line pieces, boxes, spheres and triangles meet. Inclusive range checks
 * and the crossing of a line with a plane at right angles to an axis carry the line and box tests;
 * a line parallel to a face drops to the tests in the plane. A box and a line are tested face by
 * face, and a box and a triangle build on that. Nothing is kept between calls.
 */
#include "base/MKqIntersect.h"

#include <algorithm>
#include <cmath>

#include "base/MKqVector.h"

namespace {

bool isWithin(float value, const float* box, int axis, int axes = 3) {
    return value >= box[axis] && value <= box[axis + axes];
}

bool isWithinAll(const float* point, const float* box, int axes) {
    for (int i = 0; i < axes; ++i)
        if (!isWithin(point[i], box, i, axes)) return false;
    return true;
}

// Where the line crosses the plane at a height on an axis, and whether that point is in the box on the
// others.
bool crosses(const float* p, const float* q, const float* box, int axis, float height, float& t) {
    // p and q must differ on this axis, or this divides by 0. t is written even when the answer is
    // no.
    t = (height - p[axis]) / (q[axis] - p[axis]);
    for (int i = 0; i < 3; ++i)
        if (i != axis && !isWithin(p[i] + t * (q[i] - p[i]), box, i)) return false;
    return t >= 0 && t <= 1;
}

int crossesFace(const float* p, const float* q, const float* face, int flat) {
    if (std::fabs(q[flat] - p[flat]) >= MKqTolerance) {
        float t;
        return crosses(p, q, face, flat, face[flat], t);
    }
    // Nearly parallel to the face: the line must lie in its plane, and the other two axes decide,
    // a = 0 and b = 2 for flat = 1.
    if (std::fabs(p[flat] - face[flat]) >= MKqTolerance) return 0;
    int a = flat == 0, b = flat == 2 ? 1 : 2;
    float p2[] = {p[a], p[b]}, q2[] = {q[a], q[b]}, rect[] = {face[a], face[b], face[a + 3], face[b + 3]};
    return MKq2DIsLineIntersectRectangle(p2, q2, rect);
}

} // namespace

int MKqIsVertexIntersectAABB(const float* point, const float* box) { return isWithinAll(point, box, 3); }
int MKqIsAABBIntersectVertex(const float* box, const float* point) { return isWithinAll(point, box, 3); }
int MKq2DIsVertexIntersectRectangle(const float* point, const float* rect) {
    return isWithinAll(point, rect, 2);
}

int MKqIsAABBIntersectSphere(const float* box, const float* centre, float squaredRadius) {
    float distance = 0;
    for (int i = 0; i < 3; ++i) {
        // The clamp gives the nearest point of the box. Between 0 and 1, a centre at 3 is 2
        // outside and adds 4; one within the bounds adds 0.
        float outside = centre[i] - std::clamp(centre[i], box[i], box[i + 3]);
        distance += outside * outside;
    }
    return distance <= squaredRadius;
}

int MKqIsAABBIntersectAABB(const float* extA, const float* centreA, const float* extB, const float* centreB) {
    for (int i = 0; i < 3; ++i)
        if (std::fabs(centreA[i] - centreB[i]) >= extA[i] + extB[i]) return 0;
    return 1;
}

// They are apart when their shadows are on one of the axes or on one at right angles to two of them.
int MKqIsOBBIntersectOBB(const float* extA, const float* centreA, const float* axesA, const float* extB,
                         const float* centreB, const float* axesB) {
    float between[3];
    MKqSub(between, centreB, centreA);
    auto isApartOn = [&](const float* axis) {
        float reach = 0;
        for (int i = 0; i < 3; ++i)
            reach += extA[i] * std::fabs(MKqDot(axis, axesA + 3 * i)) +
                     extB[i] * std::fabs(MKqDot(axis, axesB + 3 * i));
        // Both sides grow with the length of the axis, so it needn't be a unit vector. Parallel
        // edges give a cross product of 0, and 0 > 0 parts nothing.
        return std::fabs(MKqDot(axis, between)) > reach;
    };
    for (int i = 0; i < 3; ++i)
        if (isApartOn(axesA + 3 * i) || isApartOn(axesB + 3 * i)) return 0;
    for (int i = 0; i < 9; ++i) {
        float cross[3];
        MKqCross(cross, axesA + i / 3 * 3, axesB + i % 3 * 3);
        if (isApartOn(cross)) return 0;
    }
    return 1;
}

int check_tri_clock_dir(const float* a, const float* b, const float* c) {
    // Twice the signed area: (0, 0), (1, 0), (0, 1) give 1.
    float area = (b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1]);
    return (area > 0) - (area < 0);
}

int MKq2DIsLineIntersectLine(const float* p, const float* q, const float* r, const float* s) {
    return check_tri_clock_dir(p, q, r) != check_tri_clock_dir(p, q, s) &&
           check_tri_clock_dir(r, s, p) != check_tri_clock_dir(r, s, q);
}

// With both ends outside, a line through the rectangle goes from side to side and so cuts a
// diagonal; one that runs along a diagonal is caught by the other.
int MKq2DIsLineIntersectRectangle(const float* p, const float* q, const float* rect) {
    float upperLeft[] = {rect[0], rect[3]}, lowerRight[] = {rect[2], rect[1]};
    return isWithinAll(p, rect, 2) || isWithinAll(q, rect, 2) ||
           MKq2DIsLineIntersectLine(p, q, rect, rect + 2) ||
           MKq2DIsLineIntersectLine(p, q, upperLeft, lowerRight);
}

int MKqIsLineIntersectSquareXY(const float* p, const float* q, const float* face) {
    return crossesFace(p, q, face, 2);
}
int MKqIsLineIntersectSquareXZ(const float* p, const float* q, const float* face) {
    return crossesFace(p, q, face, 1);
}
int MKqIsLineIntersectSquareYZ(const float* p, const float* q, const float* face) {
    return crossesFace(p, q, face, 0);
}

int MKqIsAABBIntersectLine(const float* box, const float* p, const float* q) {
    for (int i = 0; i < 6; ++i) {
        float face[6];
        std::copy(box, box + 6, face);
        // Flattens the copy onto one face: i = 4 sets both bounds of axis 1 to box[4].
        face[i % 3] = face[i % 3 + 3] = box[i];
        if (crossesFace(p, q, face, i % 3)) return 1;
    }
    return 0;
}

int MKqIsLineIntersectAABB(const float* p, const float* q, const float* box) {
    return MKqIsAABBIntersectLine(box, p, q);
}

// The first face that is met in this order, not the nearest.
int MKqIsLineIntersectHollowAABB(const float* p, const float* q, const float* box, float* t) {
    for (int axis = 0; axis < 3; ++axis) {
        for (float height : {box[axis], box[axis + 3]}) {
            float at;
            // Equal ends would divide by 0 in crosses. For x from 0 to 1, a line through the
            // middle from x = 3 to x = -1 gives 0.75, as the lower side is tried first.
            if (q[axis] == p[axis] || !crosses(p, q, box, axis, height, at)) continue;
            if (t) *t = at;
            return 1;
        }
    }
    return 0;
}

int MKqIsLineIntersectAABB(const float* p, const float* q, const float* box, float* t) {
    bool starts = isWithinAll(p, box, 3);
    if (!starts && !isWithinAll(q, box, 3)) return MKqIsLineIntersectHollowAABB(p, q, box, t);
    // With only q inside, t is 1, the end itself and not the point of entry.
    if (t) *t = starts ? 0 : 1;
    return 1;
}

int MKqIsLineIntersectTriangle(const float* p, const float* q, const float* triangle, float* hit, float* t) {
    float normal[3], line[3], toPlane[3], at[3];
    MKqNormalVectorOfTriangle(normal, triangle);
    MKqSub(line, q, p);
    MKqSub(toPlane, triangle, p);
    float rise = MKqDot(normal, line);
    if (std::fabs(rise) < MKqTolerance) return 0;
    float s = MKqDot(normal, toPlane) / rise;
    if (s < 0 || s > 1) return 0;
    for (int i = 0; i < 3; ++i) at[i] = p[i] + s * line[i];
    // Written before the corners are checked, so both may change although the answer is 0.
    if (t) *t = s;
    if (hit) std::copy(at, at + 3, hit);

    // Seen from a point inside, the cross products of neighbouring corners point the same way; on
    // a border one is 0 and still passes.
    float corner[3][3], side[3][3];
    for (int i = 0; i < 3; ++i) MKqSub(corner[i], triangle + 3 * i, at);
    for (int i = 0; i < 3; ++i) MKqCross(side[i], corner[i], corner[(i + 1) % 3]);
    return MKqDot(side[0], side[1]) >= 0 && MKqDot(side[1], side[2]) >= 0 && MKqDot(side[2], side[0]) >= 0;
}

int MKqIsRayHitTriangle(const float* origin, const float* dir, const float* triangle, float* t) {
    float e1[3], e2[3], across[3], from[3], turned[3];
    MKqSub(e1, triangle + 3, triangle);
    MKqSub(e2, triangle + 6, triangle);
    MKqCross(across, dir, e2);
    float det = MKqDot(e1, across);
    if (std::fabs(det) < MKqTolerance) return 0;
    MKqSub(from, origin, triangle);
    MKqCross(turned, from, e1);
    // The shares of e1 and e2 in the point that is hit. Dividing by det, whatever its sign, makes
    // both facings count.
    float u = MKqDot(from, across) / det, v = MKqDot(dir, turned) / det;
    if (u < 0 || u > 1 || v < 0 || u + v > 1) return 0;
    if (t) *t = MKqDot(e2, turned) / det;
    return 1;
}

int MKqIsAABBIntersectTriangle(const float* box, const float* triangle) {
    for (int i = 0; i < 3; ++i) {
        const float *from = triangle + 3 * i, *to = triangle + (3 * i + 3) % 9;
        // The corner needs its own test, since an edge wholly inside the box crosses no face.
        if (isWithinAll(from, box, 3) || MKqIsAABBIntersectLine(box, from, to)) return 1;
    }
    for (int i = 0; i < 4; ++i) { // the diagonals
        // No edge touches the box here, so only the inner part of the triangle can cut it, and a
        // plane that cuts a box meets one of its four diagonals. i = 1 starts at high x, low y,
        // low z.
        int x = i & 1 ? 3 : 0, y = i & 2 ? 3 : 0;
        float p[] = {box[x], box[1 + y], box[2]}, q[] = {box[3 - x], box[4 - y], box[5]};
        if (MKqIsLineIntersectTriangle(p, q, triangle, nullptr, nullptr)) return 1;
    }
    return 0;
}
