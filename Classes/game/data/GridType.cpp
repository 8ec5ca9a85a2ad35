#include "game/data/GridType.h"

#include <algorithm>
#include <iterator>

int32_t ground::typeOfTile(int32_t tile) {
    struct Range {
        int32_t first, last, type;
    };
    static constexpr Range ranges[] = {
        {0, 0, Sea},
        {1, 1, 10},
        {2, 3, 12},
        {5, 6, 12},
        {10, 10, 10},
        {13, 20, Metal},
        {31, 32, 2},
        {61, 63, 7},
        {71, 74, 17},
        {75, 75, 22},
        {76, 80, 24},
        {81, 85, 23},
        {86, 87, 25},
        {90, 93, 3},
        {100, 103, 15},
        {104, 107, 27},
        {120, 120, 32},
        {200, 299, Crop},
        {300, 341, 21},
        {342, 342, 29},
        {343, 399, 21},
        {400, 499, Oil},
        {500, 599, Steel},
        {605, 606, 12},
        {630, 630, 26},
        {633, 635, 12},
        {700, 799, 28},
        {1150, 1150, Base},
        {1160, 1160, 30},
        {1170, 1176, FamousCity},
        {1200, INT32_MAX, City},
    };
    auto range = std::ranges::upper_bound(ranges, tile, {}, &Range::first);
    if (range == std::begin(ranges) || tile > std::prev(range)->last) return Plain;
    return std::prev(range)->type;
}
