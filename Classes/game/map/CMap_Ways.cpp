// What the map itself knows of ways over land and sea. Marches take theirs from SearchRoad.
#include "game/map/CMap.h"

#include <algorithm>

namespace {

constexpr struct { int x, y; } Neighbours[] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}};
constexpr int Unreached = -1;

} // namespace

int GetSeaBoardID(int rgb) {
    // The number is the place in this list plus 1, which leaves 0 for colours that are no sea:
    // 0x00CCFF is 1, 0xFF00FF is 8.
    static constexpr int boards[] = {0x00CCFF, 0xCC9999, 0xFFFF00, 0x993300,
                                     0x9900FF, 0xFF9900, 0x0033FF, 0xFF00FF};
    const int* found = std::ranges::find(boards, rgb);
    return found == std::end(boards) ? 0 : int(found - boards) + 1;
}

bool CMap::CalcSeaTerminal(const int* colours, int x, int y, _terminal* terminal) {
    constexpr int Strait = 0xFF0000;
    if (!terminal || !contains(x, y) || colours[x + y * m_nWidth] != Strait) return false;
    for (const auto [dx, dy] : Neighbours) {
        const int beside = x + dx + (y + dy) * m_nWidth;
        const int board = contains(x + dx, y + dy) ? GetSeaBoardID(colours[beside]) : 0;
        if (!board) continue;
        // A third sea neighbour refuses the cell, with the first two already entered in the
        // terminal and their areas. Fewer than two are accepted.
        if (terminal->areas.size() >= 2) return false;
        while (int(m_vecSeaAreas.size()) < board) m_vecSeaAreas.push_back(std::make_unique<GeographyArea>());
        // The areas are held by unique_ptr, so this pointer stays valid when the vector grows.
        GeographyArea* sea = m_vecSeaAreas[board - 1].get();
        terminal->cells.push_back(beside);
        terminal->areas.emplace_back(board, sea);
        sea->terminals.push_back(terminal);
    }
    return true;
}

bool CMap::CanbeArrived(int cellA, int cellB, std::vector<_terminal*>& through) const {
    if (m_pCells.empty()) return false;
    const int a = getGridIndex(cellA), b = getGridIndex(cellB);
    if (a == b) return true;
    if (std::min(a, b) <= 0 || std::max(a, b) > int(m_vecLandAreas.size()) || m_vecTerminals.size() < 2)
        return false;
    through.insert(through.end(), {m_vecTerminals[0].get(), m_vecTerminals[1].get()});
    return true;
}

// Nearer cells are looked at first, so a cell is reached once, by the way that turns to the earlier
// neighbour.
std::vector<int> CMap::RecursiveSearchRoad(int x, int y, int targetX, int targetY) const {
    if (!contains(x, y) || !contains(targetX, targetY)) return {};
    const int start = x + y * m_nWidth, target = targetX + targetY * m_nWidth;
    // `origins` holds the cell from which each one was reached. The start is its own origin, so
    // the search doesn't enter it again.
    std::vector<int> origins(m_pCells.size(), Unreached), reached{start}, road;
    origins[start] = start;
    for (size_t i = 0; i < reached.size() && origins[target] == Unreached; ++i)
        SearchNextGrid(reached[i], origins, reached);
    // A blocked target is never entered, so it ends here too.
    if (origins[target] == Unreached) return {};
    // The road leaves out the start and ends with the target. On an open map 10 wide, (0, 0) to
    // (1, 1) gives 10, 11, as y + 1 is tried first.
    for (int at = target; at != start; at = origins[at]) road.push_back(at);
    std::ranges::reverse(road);
    return road;
}

// `from` comes by value because push_back may move the storage it was read from.
void CMap::SearchNextGrid(int from, std::vector<int>& origins, std::vector<int>& reached) const {
    for (const auto [dx, dy] : Neighbours) {
        const int x = from % m_nWidth + dx, y = from / m_nWidth + dy, next = x + y * m_nWidth;
        // contains must be asked first: left of cell 10 on a map 10 wide, `next` is 9, a cell of
        // another row.
        if (!contains(x, y) || m_pCells[next].nBlock || origins[next] != Unreached) continue;
        origins[next] = from;
        reached.push_back(next);
    }
}
