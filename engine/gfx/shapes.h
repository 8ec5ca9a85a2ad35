#pragma once

#include "engine/core/Geometry.h"

#include <vector>

// Plain figures in the space of the node being drawn.
namespace eng::shapes {

void lineWidth(float width);
void triangle(Point, Point, Point, Color);
void outline(const std::vector<Point>& corners, Color); // closed
void disc(Point centre, float radius, int segments, Color);

} // namespace eng::shapes
