/*
 * Draws random numbers that can lean towards a centre, blends two values, and lays a smooth curve
 * through points. SPL sets up one equation for the slope at each point, has ZGF solve them, and
 * then evaluates the cubic piece that each t falls on. The draws come from lrand48, so they share
 * its state with the whole process.
 */
#include "base/MKqSpline.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

float Lerp(float a, float b, float t) { return (a - a * t) + b * t; }

int MKqRand(int lo, int hi, int centre, int percent, int spread) {
    if (hi < lo) return lo;
    // Counted in 64 bits, as a full int range has more values than an int holds. From 1 to 100
    // with spread 5, n is 100 and k is 20, so centre 50 gives 40 to 59. With spread above n, k is
    // 0 and the even draw is taken.
    int64_t n = int64_t(hi) - lo + 1, k = n / std::max(spread, 1);
    if (centre >= lo && centre <= hi && lrand48() % 100 < percent && k)
        return int(centre + lrand48() % k - k / 2);
    return int(lo + lrand48() % n);
}

float MKqRandFloat(float lo, float hi, float centre, int steps, int percent, int spread) {
    // From 0 to 1 in 100 steps n is 100, so the draw ends at 0.99. A range shorter than one step
    // leaves n at 0 and answers lo.
    int64_t n = lo < hi ? int64_t((hi - lo) * float(steps)) : 0, k = n / std::max(spread, 1);
    if (n <= 0) return lo;
    if (centre >= lo && centre <= hi && lrand48() % 100 < percent && k)
        return centre + float(lrand48() % k - k / 2) / float(steps);
    return lo + float(lrand48() % n) / float(steps);
}

void ZGF(const double* lower, double* upper, double* rhs, double* out, int n) {
    upper[0] /= 2;
    rhs[0] /= 2;
    for (int i = 1; i < n; ++i) {
        // Row i loses its s[i-1] with the help of the row before, which already reads s[i-1] +
        // upper[i-1] s[i] = rhs[i-1]. The loop back then finds each value from the one after it.
        double d = 2 - lower[i] * upper[i - 1];
        upper[i] /= d;
        rhs[i] = (rhs[i] - lower[i] * rhs[i - 1]) / d;
    }
    out[n] = n ? (rhs[n] - lower[n] * rhs[n - 1]) / (2 - lower[n] * upper[n - 1]) : rhs[0];
    for (int i = n - 1; i >= 0; --i) out[i] = rhs[i] - upper[i] * out[i + 1];
}

double SPL(int n, int m, const double* x, const double* y, double* lambda, double* mu, const double* t,
           double* g, double* slopes, double* out) {
    auto width = [x](int i) { return x[i + 1] - x[i]; };
    auto rise = [&](int i) { return (y[i + 1] - y[i]) / width(i); };
    for (int i = 1; i < n; ++i) {
        // The x must rise strictly, or a width of 0 divides here. The nearer neighbour's slope
        // weighs more.
        lambda[i] = width(i) / (width(i - 1) + width(i));
        mu[i] = 1 - lambda[i];
        g[i] = 3 * (mu[i] * rise(i) + lambda[i] * rise(i - 1));
    }
    // With these weights the end rows say 2 s[0] + s[1] = 3 rise(0), and likewise at n, which
    // makes the curvature 0 at both ends.
    lambda[0] = mu[n] = 0;
    mu[0] = lambda[n] = 1;
    g[0] = 3 * rise(0);
    g[n] = 3 * rise(n - 1);
    ZGF(lambda, mu, g, slopes, n);

    for (int k = 0; k <= m; ++k) {
        // Piece j runs from x[j-1] to x[j]. A t at or before x[0] gets 1 and one beyond x[n] gets
        // n, so the outer pieces carry on past the ends.
        int j = int(std::clamp<long>(std::lower_bound(x, x + n, t[k]) - x, 1, n));
        double a = t[k] - x[j - 1], b = t[k] - x[j], h = width(j - 1);
        out[k] = ((h + 2 * a) * b * b * y[j - 1] + (h - 2 * b) * a * a * y[j]) / (h * h * h) +
                 (a * b * b * slopes[j - 1] + b * a * a * slopes[j]) / (h * h);
    }
    return out[m];
}
