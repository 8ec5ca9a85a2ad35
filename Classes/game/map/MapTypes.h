#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// How large a cell shows at zoom 1.
constexpr float HalfCell = 212, CellHeight = 216;
constexpr float SteadyFinger = 10; // units that a tapping finger may move

// One cell of the map file. A tile is a group of pictures in the sprite library, its variant one of them.
struct MapCell {
    int32_t nGroundTile = 0; // decides the terrain; 0: sea
    int32_t nOverlayTile = 0;
    int32_t nGroundVariant = 0, nOverlayVariant = 0;
    int32_t nGroundFlags =
        0; // the variant's kind; 64: no picture; 16, 32: left and right half of a double one
    int32_t nOverlayFlags = 0;
    int32_t nGroundParam = 0, nOverlayParam = 0; // not 0: a variant of any kind will do
    int32_t nBlock = 0;                          // not 0: nobody marches here
    int32_t nLevel = 0;
    int32_t nArea = 0; // land area, from 1; 0: none
    int32_t nOrigGroundTile = 0;
};

struct _terminal;

class GeographyArea {
public:
    virtual ~GeographyArea() = default;
    std::string name;
    int32_t value = 0;
    std::vector<_terminal*> terminals; // that touch it
};

class LandArea : public GeographyArea {};

// Where marches cross from one area to another.
struct _terminal {
    std::string name;
    std::vector<int32_t> cells;
    std::vector<std::pair<int32_t, GeographyArea*>> areas; // with their numbers
};

// A famous city. It covers 1, 3 or 5 cells each way, for size 1, 2 or 3.
struct _city {
    int32_t cell = 0; // its centre, by which the whole game knows it
    int32_t size = 0;
    int32_t value = 0;
    std::vector<int32_t> list;
    std::string name;
};
