#pragma once

float Lerp(float a, float b, float t);

// A random number from lo to hi (below hi for the float, in steps of 1/steps). In so many percent of the
// draws it falls near the centre instead, within a stretch of the range divided by spread, which may pass its
// ends.
int MKqRand(int lo, int hi, int centre, int percent, int spread);
float MKqRandFloat(float lo, float hi, float centre, int steps, int percent, int spread);

// Solves 2 s[i] + lower[i] s[i-1] + upper[i] s[i+1] = rhs[i] for i from 0 to n; upper has n values, the
// others n + 1, and upper and rhs are changed.
void ZGF(const double* lower, double* upper, double* rhs, double* out, int n);

// The natural cubic spline through the points (x[0..n], y[0..n]) at t[0..m]; answers the last value. lambda,
// mu, g and slopes have room for n + 1 values to work with.
double SPL(int n, int m, const double* x, const double* y, double* lambda, double* mu, const double* t,
           double* g, double* slopes, double* out);
