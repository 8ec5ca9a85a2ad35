#pragma once

// A cell of the world is x + y x 600, here and on the wire, whatever map is shown.
constexpr int MapWidth = 600;

constexpr int cellAt(int x, int y) { return x + y * MapWidth; }
constexpr int cellX(int cell) { return cell % MapWidth; }
constexpr int cellY(int cell) { return cell / MapWidth; }
