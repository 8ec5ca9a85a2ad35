/*
 * Turns a tile number of the world map into its terrain class. The ranges are spread out at
 * compile time into a table of one byte for each tile below FirstCity, so an answer takes one
 * lookup and no search.
 */
#include "game/data/GridType.h"

#include <array>

namespace {

struct Range {
    int32_t first, last, type;
};
// Both ends belong to a range, and a tile in none, such as 4, is Plain. Where ranges overlap the
// later one wins. Each must end below FirstCity, or the table doesn't compile.
constexpr Range ranges[] = {
    {0, 0, ground::Sea},
    {1, 1, 10},
    {2, 3, 12},
    {5, 6, 12},
    {10, 10, 10},
    {13, 20, ground::Metal},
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
    {200, 299, ground::Crop},
    {300, 341, 21},
    {342, 342, 29},
    {343, 399, 21},
    {400, 499, ground::Oil},
    {500, 599, ground::Steel},
    {605, 606, 12},
    {630, 630, 26},
    {633, 635, 12},
    {700, 799, 28},
    {1150, 1150, ground::Base},
    {1160, 1160, 30},
    {1170, 1176, ground::FamousCity},
};
constexpr int32_t FirstCity = 1200;

// The map asks for every cell that it draws or that a march might cross.
constexpr auto types = [] {
    std::array<uint8_t, FirstCity> list;
    list.fill(ground::Plain);
    for (const Range& range : ranges)
        for (int32_t tile = range.first; tile <= range.last; ++tile) list[tile] = uint8_t(range.type);
    return list;
}();

} // namespace

int32_t ground::typeOfTile(int32_t tile) {
    // Has to come before the lookup, as the table ends at 1199.
    if (tile >= FirstCity) return City;
    return tile < 0 ? int32_t(Plain) : types[tile];
}
