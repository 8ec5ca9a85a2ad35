/*
 * Reads a square map from a package file, lists the places where a city could start and finds
 * roads between cells. load fills the cells first and collects the places afterwards, since
 * isPlace reads the finished cells around a candidate. The road search works on cell numbers, x +
 * y * Side, and on the caller's test alone.
 */
#include "server/world/Terrain.h"

#include "base/CKqFileAndroid.h"
#include "game/data/GridType.h"

#include <algorithm>
#include <queue>
#include <unordered_map>

namespace server {

bool Terrain::load(const std::string& name) {
    CKqFileAndroid file(name.c_str(), CKqFile::MODE_READ | CKqFile::MODE_BINARY);
    int32_t header[4] = {};
    for (int32_t& value : header) file >> value;
    if (header[2] != Side || header[3] != Side) return false;
    // The file runs through y within each x, while cells lies row by row.
    for (int x = 0; x < Side; ++x) {
        for (int y = 0; y < Side; ++y) {
            int32_t value[11] = {}; // block, -, -, ground tile, ..., area, level
            if (file.Read(value, sizeof value) != sizeof value) return false;
            cells[x + y * Side] = {uint8_t(ground::typeOfTile(value[3])), uint8_t(value[10]),
                                   uint8_t(value[9]), value[0] != 0};
        }
    }

    // Candidates stand 12 apart and isPlace looks 5 cells to each side, so their squares of 11 by
    // 11 can't overlap.
    constexpr int Step = 12;
    starts.clear();
    for (int y = Step; y < Side; y += Step)
        for (int x = Step; x < Side; x += Step)
            if (isPlace(x, y)) starts.push_back(x + y * Side);
    auto fromMiddle = [](int32_t cell) {
        const int dx = cell % Side - Side / 2, dy = cell / Side - Side / 2;
        return dx * dx + dy * dy;
    };
    std::ranges::stable_sort(starts, {}, fromMiddle);
    return true;
}

std::vector<int32_t> Terrain::neighbours(int32_t cell) {
    std::vector<int32_t> near;
    // At the left edge cell - 1 is the last cell of the row above, Side steps away, so the
    // distance drops it.
    for (int32_t other : {cell - 1, cell + 1, cell - Side, cell + Side})
        if (holds(other) && distance(cell, other) == 1) near.push_back(other);
    return near;
}

std::vector<int32_t> Terrain::road(int32_t from, int32_t to, const std::function<bool(int32_t)>& isBarred) {
    constexpr int Detour = 40;
    const int longest = distance(from, to) + Detour;
    // The search begins at the end, so that following next from the start leads forwards. Either
    // end may itself be barred.
    std::unordered_map<int32_t, int32_t> next{{to, to}}; // the step from each cell towards the end
    std::queue<int32_t> open({to});
    for (; !open.empty() && !next.contains(from); open.pop())
        for (int32_t cell : neighbours(open.front()))
            if ((cell == from || !isBarred(cell)) && distance(from, cell) + distance(cell, to) <= longest &&
                next.emplace(cell, open.front()).second)
                open.push(cell);
    if (!next.contains(from)) return {};

    std::vector<int32_t> corners{from};
    // As next[to] is to itself, the end counts as a turn: the way 5, 6, 7, 8 gives the corners 5
    // and 8.
    for (int32_t cell = from; cell != to; cell = next[cell])
        if (const int32_t ahead = next[cell]; next[ahead] - ahead != ahead - cell) corners.push_back(ahead);
    return corners;
}

bool Terrain::isPlace(int x, int y) const {
    constexpr int Room = 5;
    // Comes first, so that the square read below stays within the map.
    if (x < Room || y < Room || x + Room >= Side || y + Room >= Side) return false;
    for (int dy = -Room; dy <= Room; ++dy)
        for (int dx = -Room; dx <= Room; ++dx)
            if (const int type = cells[x + dx + (y + dy) * Side].type;
                type == ground::Sea || type == ground::FamousCity)
                return false;
    return !cells[x + y * Side].blocked;
}

} // namespace server
