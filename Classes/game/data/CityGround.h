#pragma once
#include "engine/core/Geometry.h"

#include <functional>
#include <map>
#include <string>

// Where buildings can stand in a city, in the units of its screen.
class CityGround {
public:
    static constexpr eng::Point Step{40, 20}; // from one place of the grid to the next, on both ways
    static constexpr eng::Point MiddleOfTown{1000, 696};
    static constexpr eng::Size Picture{240, 240}; // of a building, whose lot is the diamond in its lower half

    void load(const std::string& path);
    bool isOpen(eng::Point place) const;
    bool isLot(eng::Point place) const; // open as far as a building reaches
    static bool overlap(eng::Point way, eng::Size one = Picture, eng::Size other = Picture);
    // The lot nearest to the wanted place; that place itself when all are taken.
    eng::Point freeLot(eng::Point wanted, const std::function<bool(eng::Point)>& isTaken) const;

    std::map<std::pair<int, int>, int> grid; // 1: can be built on
};
