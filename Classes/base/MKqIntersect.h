#pragma once

// Whether things meet: 1 or 0. An upright box is its lowest and its highest corner (six floats), a rectangle
// the same in the plane (four), a triangle its corners (nine). A line is the piece between p and q. What lies
// on a border is inside.

int MKqIsVertexIntersectAABB(const float* point, const float* box);
int MKqIsAABBIntersectVertex(const float* box, const float* point);
int MKq2DIsVertexIntersectRectangle(const float* point, const float* rect);
int MKqIsAABBIntersectSphere(const float* box, const float* centre, float squaredRadius);
// Boxes by half their size and their centre. They must overlap: touching isn't enough.
int MKqIsAABBIntersectAABB(const float* extA, const float* centreA, const float* extB, const float* centreB);
// The same turned: each has three unit axes.
int MKqIsOBBIntersectOBB(const float* extA, const float* centreA, const float* axesA, const float* extB,
                         const float* centreB, const float* axesB);

int check_tri_clock_dir(const float* a, const float* b, const float* c); // 1: counter-clockwise, -1, or 0
int MKq2DIsLineIntersectLine(const float* p, const float* q, const float* r, const float* s);
int MKq2DIsLineIntersectRectangle(const float* p, const float* q, const float* rect);
// The face is a box that is flat on the axis left out.
int MKqIsLineIntersectSquareXY(const float* p, const float* q, const float* face);
int MKqIsLineIntersectSquareXZ(const float* p, const float* q, const float* face);
int MKqIsLineIntersectSquareYZ(const float* p, const float* q, const float* face);

// A line wholly inside the box crosses no face: 0.
int MKqIsAABBIntersectLine(const float* box, const float* p, const float* q);
int MKqIsLineIntersectAABB(const float* p, const float* q, const float* box);
int MKqIsLineIntersectHollowAABB(const float* p, const float* q, const float* box, float* t);
// With t, where the line is in the box (0 at p, 1 at q), the inside counts.
int MKqIsLineIntersectAABB(const float* p, const float* q, const float* box, float* t);

// t and hit may be null.
int MKqIsLineIntersectTriangle(const float* p, const float* q, const float* triangle, float* hit, float* t);
// t is negative for a triangle behind the origin.
int MKqIsRayHitTriangle(const float* origin, const float* dir, const float* triangle, float* t);
int MKqIsAABBIntersectTriangle(const float* box, const float* triangle);
