#pragma once

#include <cstdint>

// Kinds of ground, as the table of grounds and the servers number them.
namespace ground {
enum Type : int32_t {
    City = 1,
    Metal = 4,
    Crop = 5,
    Steel = 6,
    Oil = 16,
    Base = 19,
    Plain = 9,
    FamousCity = 31,
    Sea = 50,
};

// The kind that a map's ground tile stands for.
int32_t typeOfTile(int32_t tile);

inline bool isCity(int32_t type) { return type == City || type == Base || type == 20; }
inline bool yieldsResource(int32_t type) {
    return type == Metal || type == Crop || type == Steel || type == Oil;
}
} // namespace ground
