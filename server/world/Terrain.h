#pragma once

#include "game/data/cells.h"
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace server {

// A map as its file has it: what stands on each cell before anybody comes.
class Terrain {
public:
    static constexpr int Side = MapWidth, Cells = Side * Side;

    struct Cell {
        uint8_t type = 0, level = 0, area = 0;
        bool blocked = false;
    };

    bool load(const std::string& file); // of the package
    const Cell& operator[](int32_t cell) const { return cells[cell]; }
    static bool holds(int64_t cell) { return cell >= 0 && cell < Cells; }

    // The corners of a shortest way round all that is barred; none when it would be a long way round.
    static std::vector<int32_t> road(int32_t from, int32_t to, const std::function<bool(int32_t)>& isBarred);
    static std::vector<int32_t> neighbours(int32_t cell); // left, right, above and below
    static int distance(int32_t from, int32_t to) {
        return std::abs(from % Side - to % Side) + std::abs(from / Side - to / Side);
    }

    // Places for new cities, nearest to the middle first.
    const std::vector<int32_t>& places() const { return starts; }

private:
    bool isPlace(int x, int y) const;

    std::vector<Cell> cells = std::vector<Cell>(Cells);
    std::vector<int32_t> starts;
};

} // namespace server
