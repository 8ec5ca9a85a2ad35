/*
 * Keeps which points of a city can be built on and finds room for buildings. load fills the grid,
 * isOpen looks up one point, isLot asks it about all points of a lot, and freeLot searches the
 * grid with both isLot and the caller's own test. Before load nothing is open, and freeLot answers
 * the wanted place.
 */
#include "game/data/CityGround.h"

#include "base/JsonView.h"
#include "game/data/TableReader.h"

#include <algorithm>
#include <cmath>
#include <limits>

void CityGround::load(const std::string& path) {
    const Json::Value table = readTable(path);
    // A row is one height, with a column for every 40 units across. A point that comes twice keeps
    // its first value.
    for (const JsonView row : JsonView(table))
        for (int x = 40; x <= 2000; x += 40)
            grid.try_emplace({x, row["pY"].integer()}, row[std::to_string(x)].integer());
}

bool CityGround::isOpen(eng::Point place) const {
    const auto found = grid.find({int(place.x), int(place.y)});
    return found != grid.end() && found->second == 1;
}

bool CityGround::isLot(eng::Point place) const {
    // The corners of a diamond 240 wide and 120 high, then two points on each of the edges that
    // meet at the place itself.
    static constexpr eng::Point lot[] = {{0, 0},     {-120, -60}, {0, -120}, {120, -60},
                                         {-80, -40}, {-40, -20},  {40, -20}, {80, -40}};
    return std::ranges::all_of(lot, [&](eng::Point part) { return isOpen(place + part); });
}

bool CityGround::overlap(eng::Point way, eng::Size one, eng::Size other) {
    // A lot is half as high as its picture, hence a quarter of the sum. For two standard pictures
    // high is 120: a way of (120, 50) overlaps, as 70 > 60, but at (120, 60) the lots only touch.
    const float high = std::trunc((one.h + other.h) / 4);
    return std::abs(way.x) < std::trunc((one.w + other.w) / 2) && std::abs(way.y) < high &&
           high - std::abs(way.y) > std::abs(way.x) / 2;
}

eng::Point CityGround::freeLot(eng::Point wanted, const std::function<bool(eng::Point)>& isTaken) const {
    eng::Point nearest = wanted;
    float least = std::numeric_limits<float>::max();
    for (const auto& [at, value] : grid) {
        const eng::Point place{float(at.first), float(at.second)}, way = place - wanted;
        // Only places an even number of steps away count: (40, 20) is two steps and stays, (40, 0)
        // is one and is passed over.
        const int steps = int(std::abs(way.x / Step.x) + std::abs(way.y / Step.y));
        const float far = std::hypot(way.x, 2 * way.y); // the ground is seen from the side
        if (steps % 2 || far >= least || !isLot(place) || isTaken(place)) continue;
        nearest = place;
        least = far;
    }
    return nearest;
}
