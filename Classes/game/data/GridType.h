#pragma once

#include <cstdint>

// Kinds of ground, as the table of grounds and the servers number them.
namespace ground {
enum Type : int32_t {
    City = 1,
    Field = 2,
    Coast = 3,
    Metal = 4,
    Crop = 5,
    Steel = 6,
    Plain = 9,
    Shore = 12,
    RiverBank = 15,
    Oil = 16,
    Base = 19,
    FamousCity = 31,
    Sea = 50,
};

// The kind that a map's ground tile stands for.
int32_t typeOfTile(int32_t tile);

inline bool isCity(int32_t type) { return type == City || type == Base || type == 20; }
inline bool isPass(int32_t type) { return type == 27 || type == 30; }
inline bool isBarren(int32_t type) { // nothing can be done there
    return type == 10 || type == 11 || type == 17 || type == 18 || type == 21 || type == 32;
}
inline bool isSite(int32_t type) { // for a city or a base
    return type == Field || type == Coast || type == Plain || type == RiverBank;
}
inline bool yieldsResource(int32_t type) {
    return type == Metal || type == Crop || type == Steel || type == Oil;
}
} // namespace ground
