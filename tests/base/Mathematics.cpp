/*
 * Compares the project's mathematics with glm, or with brute force where glm isn't used, on random
 * input from one seeded engine. The engine is shared by the tests, so the numbers one of them gets
 * depend on which ran before it. The near() overloads do the comparing, and data() hands glm
 * vectors to functions that take bare floats. Tests of hits also count them, so that agreement on
 * nothing but misses doesn't pass.
 */
#include <cmath>
#include <random>

#define GLM_ENABLE_EXPERIMENTAL // for glm/gtx
#include <glm/glm.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtx/intersect.hpp>
#include <gtest/gtest.h>

#include "base/MKqIntersect.h"
#include "base/MKqMatrix.h"
#include "base/MKqQuaternion.h"
#include "base/MKqSpline.h"
#include "base/MKqVector.h"

namespace {

std::mt19937 engine(1944);

float number(float lo = -10, float hi = 10) { return std::uniform_real_distribution<float>(lo, hi)(engine); }
glm::vec3 vector() { return {number(), number(), number()}; }
// Arrays of vec3 go through here too: the functions then see nine floats for a triangle and six
// for a box, which works because a vec3 is three floats without padding.
float* data(glm::vec3& v) { return &v.x; }

// The tolerance is absolute for values up to 1 and relative above: 0.002 for 0.5, but 0.2 for 100.
// The condition is negated rather than written with >, so that a NaN counts as a difference.
testing::AssertionResult near(const float* a, const float* b, int n, float tolerance = 2e-3f) {
    for (int i = 0; i < n; ++i)
        if (!(std::fabs(a[i] - b[i]) <= tolerance * std::fmax(1, std::fabs(b[i]))))
            return testing::AssertionFailure() << "value " << i << ": " << a[i] << " instead of " << b[i];
    return testing::AssertionSuccess();
}

// glm's columns are the rows here.
testing::AssertionResult near(const MKqM16& a, const glm::mat4& b) { return near(a.m, &b[0][0], 16); }

testing::AssertionResult near(const MKqM12& a, const glm::mat4& b) {
    MKqM16 square;
    // Widened first, so that the last column, which twelve values don't hold, is compared as well.
    a.Dump2M16(square.m);
    return near(square, b);
}

glm::mat4 turned(float degrees, glm::vec3 axis) {
    return glm::rotate(glm::mat4(1), glm::radians(degrees), axis);
}

MKqM12 anyMatrix(glm::mat4& same) {
    glm::vec3 axis = glm::normalize(vector()), at = vector();
    // The scale lies between 1 and 21 on each axis, never at 0, so the matrix can be inverted.
    same = glm::translate(glm::mat4(1), at) * turned(number(-180, 180), axis) *
           glm::scale(glm::mat4(1), vector() + 11.f);
    MKqM12 matrix;
    GMtM12AssignM16(matrix.m, &same[0][0]);
    return matrix;
}

constexpr int rounds = 500;

} // namespace

TEST(Mathematics, VectorsAgreeWithGlm) {
    for (int i = 0; i < rounds; ++i) {
        glm::vec3 a = vector(), b = vector(), c = vector(), out, cross = glm::cross(a, b);
        // The target is also the first operand, so the function mustn't overwrite a component it
        // still needs.
        MKqCross(data(out = a), data(out), data(b));
        EXPECT_TRUE(near(data(out), data(cross), 3));
        float angle = glm::degrees(std::acos(glm::dot(a, b) / glm::length(a) / glm::length(b)));
        EXPECT_NEAR(MKqAngle(data(a), data(b)), angle, 0.05);
        EXPECT_NEAR(MKqSAngle(data(a), data(b), data(cross)), angle, 0.05);
        // The sign depends on the third vector, the axis: swapping the two sides turns the angle
        // around.
        EXPECT_NEAR(MKqSAngle(data(b), data(a), data(cross)), -angle, 0.05);
        EXPECT_NEAR(MKqTriangleArea(data(a), data(b), data(c)), glm::length(glm::cross(b - a, c - a)) / 2,
                    0.01);

        glm::vec2 flat(a);
        float turn = number(-179, 179);
        // Keeps x and y and drops z, while a still has its own z, which the function has to
        // ignore. The turn stays clear of 180 degrees, where the sign jumps.
        glm::vec3 other = turned(turn, {0, 0, 1}) * glm::vec4(flat, 0, 0);
        EXPECT_NEAR(MKq2DSAngle(data(a), data(other)), turn, 0.05);
    }
    // Rounding can push a cosine just past 1; the result must then be 0 and not a NaN.
    EXPECT_EQ(MKqACos(1.5f), 0);
    float o[] = {0, 0, 0}, x[] = {1, 0, 0}, y[] = {0, 1, 0}, z[] = {0, 0, 1};
    EXPECT_EQ(MKqTriangleTiltAngle(o, x, y), 0);
    EXPECT_FLOAT_EQ(MKqTriangleTiltAngle(o, x, z), 90);
    // Two corners coincide, so there is no normal to measure, and the answer is 0.
    EXPECT_EQ(MKqTriangleTiltAngle(o, x, x), 0);
}

TEST(Mathematics, MatricesAgreeWithGlm) {
    for (int i = 0; i < rounds; ++i) {
        glm::mat4 ga, gb;
        MKqM12 a = anyMatrix(ga), b = anyMatrix(gb);
        MKqM16 a16, b16;
        a.Dump2M16(a16.m);
        b.Dump2M16(b16.m);
        // Sets the same element in both, as m[3] is the last value of the first row. The 16-value
        // product and inverse must take it into account; it is reset below, since the 12-value
        // matrices don't have it.
        b16.m[3] = gb[0][3] = 0.25f; // no longer affine
        // The factors are swapped because vectors are rows here: the left matrix acts first,
        // whereas in glm the right one does.
        EXPECT_TRUE(near(a16 * b16, gb * ga));
        gb[0][3] = 0;
        EXPECT_TRUE(near(a * b, gb * ga));
        EXPECT_TRUE(near(a.Inverse(), glm::inverse(ga)));
        EXPECT_TRUE(near(b16 * b16.Inverse(), glm::mat4(1)));

        glm::vec3 v = vector(), at = vector(), out, wanted = ga * glm::vec4(v, 1);
        GMtV3MultiplyM12(data(out), data(v), a.m);
        EXPECT_TRUE(near(data(out), data(wanted), 3));

        float degrees = number(-180, 180);
        glm::vec3 axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
        // The first kind of rotation acts after the matrix, about the outer axes. The second acts
        // before it, about the object's own axes. The third replaces the content.
        auto check = [&](int axis, auto after, auto own, auto fill) {
            MKqM12 matrix = a;
            (matrix.*after)(degrees);
            EXPECT_TRUE(near(matrix, turned(degrees, axes[axis]) * ga));
            matrix = a;
            (matrix.*own)(degrees);
            EXPECT_TRUE(near(matrix, ga * turned(degrees, axes[axis])));
            (matrix.*fill)(degrees);
            // The matrix isn't reset before this call, so anything left of the earlier turn would
            // show.
            EXPECT_TRUE(near(matrix, turned(degrees, axes[axis])));
        };
        check(0, &MKqM12::RotateX, &MKqM12::RotateLX, &MKqM12::FillRotateX);
        check(1, &MKqM12::RotateY, &MKqM12::RotateLY, &MKqM12::FillRotateY);
        check(2, &MKqM12::RotateZ, &MKqM12::RotateLZ, &MKqM12::FillRotateZ);

        glm::vec3 axis = vector();
        // Moves the point to the origin, turns and moves back. The tested function gets the axis
        // without normalizing and has to do that itself.
        glm::mat4 about = glm::translate(glm::mat4(1), at) * turned(degrees, glm::normalize(axis)) *
                          glm::translate(glm::mat4(1), -at);
        MKqM16 arbitrary;
        GMtM16MakeArbitraryRotate(arbitrary.m, data(at), data(axis), degrees);
        EXPECT_TRUE(near(arbitrary, about));
        MKqRotate(data(out), data(v), data(axis), degrees);
        // MKqRotate gives back a direction of length 1, whatever the length of v.
        wanted = glm::normalize(glm::vec3(turned(degrees, glm::normalize(axis)) * glm::vec4(v, 0)));
        EXPECT_TRUE(near(data(out), data(wanted), 3));
    }
}

TEST(Mathematics, PlacesThingsTowardsADirection) {
    for (int i = 0; i < rounds; ++i) {
        // The first round points straight up and passes no up vector, a case where a fixed upright
        // reference would be parallel to the direction.
        glm::vec3 at = vector(), direction = i ? vector() : glm::vec3(0, 0, 3), up = vector(), one(1), out;
        MKqM12 placed, view;
        GMtMakeMatrix(placed.m, data(at), data(direction), i % 2 ? data(up) : nullptr, data(one));
        // The placed object looks along its own negative y axis, so a point 2 ahead of it lands 2
        // further along the direction.
        glm::vec3 ahead(0, -2, 0), wanted = at + 2.f * glm::normalize(direction);
        GMtV3MultiplyM12(data(out), data(ahead), placed.m);
        EXPECT_TRUE(near(data(out), data(wanted), 3));
        // The third row is where the object's own z axis goes; it must lean towards the up vector
        // if one was given.
        EXPECT_TRUE(i % 2 == 0 || MKqDot(placed.m + 6, data(up)) > 0);

        GMtM12MakeTransformationYZ(view.m, data(at), data(direction), data(up));
        // This matrix works the other way, from the world into the viewer's space, and there ahead
        // is positive y: the point seen ends up on that axis at its true distance.
        glm::vec3 seen = at + direction, before(0, glm::length(direction), 0);
        GMtV3MultiplyM12(data(out), data(seen), view.m);
        EXPECT_TRUE(near(data(out), data(before), 3));
        EXPECT_TRUE(near(view * view.Inverse(), glm::mat4(1)));
    }
}

TEST(Mathematics, QuaternionsAgreeWithGlm) {
    for (int i = 0; i < rounds; ++i) {
        glm::quat ga = glm::angleAxis(number(-3, 3), glm::normalize(vector()));
        glm::quat gb = glm::angleAxis(number(-3, 3), glm::normalize(vector()));
        MKqQuaternion a{ga.w, ga.x, ga.y, ga.z}, b{gb.w, gb.x, gb.y, gb.z};
        float t = number(0, 1), rotation[9];
        // A quaternion and its negative are the same turn, so either sign is accepted. The signs
        // are flipped within the second near(), which runs if the first one has failed.
        auto expect = [](const MKqQuaternion& q, const glm::quat& g) {
            float same[] = {g.w, g.x, g.y, g.z};
            EXPECT_TRUE(near(&q.w, same, 4) ||
                        near(&q.w, (same[0] *= -1, same[1] *= -1, same[2] *= -1, same[3] *= -1, same), 4));
        };
        expect(a * b, ga * gb);
        expect(MKqQuaternion::Slerp(a, b, t), glm::slerp(ga, gb, t));
        MKqQuatToM9(rotation, &a.x, a.w);
        glm::mat3 wanted = glm::mat3_cast(ga);
        EXPECT_TRUE(near(rotation, &wanted[0][0], 9));
    }
    // The two describe the same turn with opposite signs, and their dot product is -1. The way
    // between them has no length, and the result must carry the sign of the second.
    MKqQuaternion q{0.6f, 0, 0.8f, 0}, back{-0.6f, 0, -0.8f, 0};
    MKqQuaternion between = MKqQuaternion::Slerp(q, back, 0.3f);
    EXPECT_TRUE(near(&between.w, &back.w, 4));
}

TEST(Mathematics, RaysAgreeWithGlm) {
    int hits = 0;
    for (int i = 0; i < 4 * rounds; ++i) {
        // The direction isn't normalized, so distances are multiples of it: from 0 to 1 lies the
        // stretch between from and to, which the line test below relies on.
        glm::vec3 t[] = {vector(), vector(), vector()}, from = vector(), to = vector(), dir = to - from;
        glm::vec2 where;
        float distance, at = 0, along = 0;
        bool hit = glm::intersectRayTriangle(from, dir, t[0], t[1], t[2], where, distance);
        bool ours = MKqIsRayHitTriangle(data(from), data(dir), data(t[0]), &at);
        // Hits behind the start are left out on both sides.
        EXPECT_EQ(ours && at > 0, hit && distance > 0);
        EXPECT_TRUE(!hit || near(&at, &distance, 1));
        bool line = MKqIsLineIntersectTriangle(data(from), data(to), data(t[0]), nullptr, &along);
        EXPECT_EQ(line, hit && distance >= 0 && distance <= 1);
        hits += line;
    }
    EXPECT_GT(hits, 50);
}

// Against points tried one by one.
TEST(Mathematics, BoxesMeetWhatTheyShare) {
    int met = 0;
    for (int i = 0; i < rounds; ++i) {
        glm::vec3 a = vector(), b = vector(), p = 1.5f * vector(), q = 1.5f * vector();
        glm::vec3 box[] = {glm::min(a, b), glm::max(a, b)}, triangle[] = {p, q, 1.5f * vector()};
        auto inside = [&](glm::vec3 v) { return bool(MKqIsVertexIntersectAABB(data(v), data(box[0]))); };
        bool line = false, area = false;
        for (int u = 0; u <= 200; ++u) {
            line = line || inside(glm::mix(p, q, float(u) / 200));
            // u and v are the shares of two edges; while their sum stays within 200 the point lies
            // in the triangle.
            for (int v = 0; !area && u + v <= 200; v += 2)
                area = inside(p + (q - p) * (float(u) / 200) + (triangle[2] - p) * (float(v) / 200));
        }
        float t = -1;
        bool meets = MKqIsLineIntersectAABB(data(p), data(q), data(box[0]), &t);
        // The tried points can miss a narrow contact, so they prove a meeting but not its absence.
        // The same holds for the triangle below.
        EXPECT_TRUE(meets || !line);
        if (meets) {
            // Clamping a point that is in the box, or on its surface, leaves it where it is.
            glm::vec3 at = glm::mix(p, q, t), held = glm::clamp(at, box[0], box[1]);
            EXPECT_TRUE(near(data(at), data(held), 3));
        }
        // Unlike the function above, this one answers no for a line that lies wholly inside.
        EXPECT_EQ(MKqIsAABBIntersectLine(data(box[0]), data(p), data(q)), meets && !(inside(p) && inside(q)));
        bool triangleMeets = MKqIsAABBIntersectTriangle(data(box[0]), data(triangle[0]));
        EXPECT_TRUE(triangleMeets || !area);
        met += area;

        // An upright box is also a turned one, and turning both changes nothing.
        glm::vec3 half[] = {(box[1] - box[0]) / 2.f, glm::abs(vector()) / 2.f},
                  centre[] = {(a + b) / 2.f, vector()};
        glm::mat3 upright(1), turn(turned(number(-180, 180), glm::normalize(vector())));
        glm::vec3 moved[] = {turn * centre[0], turn * centre[1]};
        int overlap = MKqIsAABBIntersectAABB(data(half[0]), data(centre[0]), data(half[1]), data(centre[1]));
        EXPECT_EQ(MKqIsOBBIntersectOBB(data(half[0]), data(centre[0]), &upright[0][0], data(half[1]),
                                       data(centre[1]), &upright[0][0]),
                  overlap);
        EXPECT_EQ(MKqIsOBBIntersectOBB(data(half[0]), data(moved[0]), &turn[0][0], data(half[1]),
                                       data(moved[1]), &turn[0][0]),
                  overlap);
        // The distance from the centre to the nearest point of the box, 0 if it is inside. The
        // sphere is given by its squared radius: for a gap of 2, 3.959 must miss and 4.041 must
        // hit.
        float gap = glm::length(centre[1] - glm::clamp(centre[1], box[0], box[1]));
        EXPECT_FALSE(MKqIsAABBIntersectSphere(data(box[0]), data(centre[1]), gap * gap * 0.99f - 0.001f));
        EXPECT_TRUE(MKqIsAABBIntersectSphere(data(box[0]), data(centre[1]), gap * gap * 1.01f + 0.001f));
    }
    EXPECT_GT(met, 50);
    float one[] = {1, 1, 1}, here[] = {0, 0, 0}, there[] = {2, 0, 0};
    EXPECT_FALSE(MKqIsAABBIntersectAABB(one, here, one, there)); // touching isn't enough
}

TEST(Mathematics, SplinesFollowTheirPoints) {
    constexpr int n = 40, m = 400;
    // n and m are the highest indices, hence one element more in each array.
    double x[n + 1], y[n + 1], lambda[n + 1], mu[n + 1], g[n + 1], slopes[n + 1], t[m + 1], out[m + 1];
    // The steps are uneven, 0.12, 0.12 and 0.06 in turn, but x keeps growing.
    for (int i = 0; i <= n; ++i) x[i] = i * 0.1 + (i % 3) * 0.02, y[i] = std::sin(x[i]);
    for (int k = 0; k <= m; ++k) t[k] = x[n] * k / m;
    SPL(n, m, x, y, lambda, mu, t, g, slopes, out);
    for (int k = 0; k <= m; ++k) EXPECT_NEAR(out[k], std::sin(t[k]), 2e-3);
    // Asked at its own points, the curve must return the given values almost exactly.
    SPL(n, n, x, y, lambda, mu, x, g, slopes, out);
    for (int i = 0; i <= n; ++i) EXPECT_NEAR(out[i], y[i], 1e-12);
}

TEST(Mathematics, RandomNumbersStayInTheirRange) {
    srand48(1944);
    int count[11] = {};
    for (int i = 0; i < 10000; ++i) {
        // With these arguments the numbers spread evenly over 1 to 10, about 1000 each. The
        // tolerance of 150 below is five standard deviations.
        ++count[MKqRand(1, 10, 20, 100, 2)];
        int near = MKqRand(1, 10, 5, 100, 2);
        EXPECT_TRUE(near >= 3 && near <= 7);
        float real = MKqRandFloat(0, 1, 0.5f, 10, 0, 1);
        // Steps of a tenth from 0 to 0.9; the upper end isn't reached.
        EXPECT_TRUE(real >= 0 && real < 0.95f && std::fabs(real * 10 - std::round(real * 10)) < 1e-5);
    }
    for (int i = 1; i <= 10; ++i) EXPECT_NEAR(count[i], 1000, 150);
    // With the limits the wrong way round the first one is returned.
    EXPECT_EQ(MKqRand(5, 3, 4, 100, 0), 5);
}
