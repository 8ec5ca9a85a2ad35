/*
 * Turns the ways of troops and the ownership of cells into masks held by a left and a right
 * carrier sprite per cell. For ways, AddArrow stores a track by troop id and walk() finds the
 * piece for each cell passed; ClearArrow walks the stored route again to reset the masks. For
 * borders, ShowEdge compares land cells in a window with their neighbours. Both get their sprites
 * from carriersOf, which makes them on first use, and call RefreshView once the masks are set.
 */
#include "game/data/GridType.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/map/MapCellView.h"
#include "game/map/MapPieces.h"

#include <algorithm>
#include <cstdlib>

namespace {

struct Cell {
    int x, y;
    bool operator==(const Cell&) const = default;
};
bool inLine(Cell a, Cell b) { return a.x == b.x || a.y == b.y; }

// The piece of a cell from which the way goes on to another one of its row or column. Above is where y is
// smaller.
int JudgeBeginArrowDir(Cell first, Cell next) {
    // 0 means no piece: the cells are the same, or share neither row nor column.
    if (first == next || !inLine(first, next)) return 0;
    if (first.x == next.x) return next.y < first.y ? MapPieces::StartAbove : MapPieces::StartBelow;
    return next.x < first.x ? MapPieces::StartLeft : MapPieces::StartRight;
}

// Relies on the end pieces lying four bits above the start pieces in the same order. A way that
// comes in from the left ends with StartLeft << 4.
int JudgeEndArrowDir(Cell last, Cell before) { return JudgeBeginArrowDir(last, before) << 4; }

int JudgeStraightArrowDir(Cell from, Cell to) {
    return from.x == to.x ? MapPieces::AlongColumn : MapPieces::AlongRow;
}

int JudgeAngelArrowDir(Cell before, Cell next, Cell at) {
    // Joins the two sides where the way touches the cell, so its direction makes no difference. A
    // way that turns straight back has the same side twice and gives 0.
    switch (JudgeBeginArrowDir(at, before) | JudgeBeginArrowDir(at, next)) {
    case MapPieces::StartBelow | MapPieces::StartRight: return MapPieces::TurnBelowRight;
    case MapPieces::StartLeft | MapPieces::StartAbove: return MapPieces::TurnLeftAbove;
    case MapPieces::StartLeft | MapPieces::StartBelow: return MapPieces::TurnLeftBelow;
    case MapPieces::StartAbove | MapPieces::StartRight: return MapPieces::TurnAboveRight;
    case MapPieces::StartAbove | MapPieces::StartBelow: return MapPieces::AlongColumn;
    case MapPieces::StartLeft | MapPieces::StartRight: return MapPieces::AlongRow;
    default: return 0;
    }
}

// Every cell of a way with the piece it carries.
template<class Mark> void walk(const std::vector<int>& route, int width, Mark mark) {
    auto at = [&](size_t i) { return Cell{route[i] % width, route[i] / width}; };
    auto isJoined = [&](size_t i) { return i + 1 < route.size() && inLine(at(i), at(i + 1)); };
    // On a map 10 wide, route 1, 4, 24 marks 1 with StartRight, 4 with TurnLeftBelow, 2 and 3 with
    // AlongRow, 14 with AlongColumn, and 24 with StartAbove << 4.
    for (size_t i = 0; i < route.size(); ++i) {
        if (i == 0) {
            if (isJoined(0)) mark(at(0), JudgeBeginArrowDir(at(0), at(1)));
            continue;
        }
        const Cell to = at(i);
        if (isJoined(i)) mark(to, JudgeAngelArrowDir(at(i - 1), at(i + 1), to));
        // Without a shared row or column the steps below could miss `to` and never stop.
        if (!isJoined(i - 1)) continue;
        Cell cell = at(i - 1);
        const int piece = JudgeStraightArrowDir(cell, to);
        const Cell step{(to.x > cell.x) - (to.x < cell.x), (to.y > cell.y) - (to.y < cell.y)};
        for (cell = {cell.x + step.x, cell.y + step.y}; cell != to && step != Cell{0, 0};
             cell = {cell.x + step.x, cell.y + step.y})
            mark(cell, piece);
        if (i + 1 == route.size()) mark(to, JudgeEndArrowDir(to, at(i - 1)));
    }
}

} // namespace

// Arrows and borders share these sprites but write separate masks, so neither wipes out the other.
MapCellView& CMap::carriersOf(int cell) {
    MapCellView& carried = view(cell);
    for (eng::Ptr<eng::Sprite>* carrier : {&carried.left, &carried.right}) {
        if (*carrier) continue;
        *carrier = eng::make<eng::Sprite>();
        (*carrier)->m_bPerspective = true;
        (*carrier)->m_bDrawSelf = false;
    }
    return carried;
}

void CMap::AddArrow(int64_t troopId, int kind, const std::vector<int>& route, int64_t begin, int64_t finish) {
    // One unknown cell refuses the whole route before anything is stored. Cells between the valid
    // ends of a straight leg are then on the map too.
    if (route.empty() || !std::ranges::all_of(route, [this](int id) { return cell(id); })) return;
    const auto [track, isNew] =
        m_mapTroopTracks.try_emplace(troopId, _trooptrack{route, kind, begin, finish});
    if (!isNew) return; // its way is shown
    // Enemy pieces take bits of their own, so one cell can show ways of both sides.
    const int shift = track->second.isEnemy() ? MapPieces::EnemyShift : 0;
    walk(route, m_nWidth, [&](Cell at, int piece) {
        MapCellView& carried = carriersOf(at.x + at.y * m_nWidth);
        piece <<= shift;
        // Added to the bits already there, so ways that cross keep their pieces.
        carried.left->m_nArrowMask |= piece | MapPieces::LeftCarrier;
        carried.right->m_nArrowMask |= piece | MapPieces::RightCarrier;
    });
    RefreshView();
}

void CMap::ClearArrow(int64_t troopId) {
    const auto track = m_mapTroopTracks.find(troopId);
    if (track == m_mapTroopTracks.end()) return;
    walk(track->second.route, m_nWidth, [&](Cell at, int) {
        MapCellView& carried = carriersOf(at.x + at.y * m_nWidth);
        carried.left->m_nArrowMask = carried.right->m_nArrowMask = 0;
    });
}

void CMap::ClearArrow() {
    m_bArrowsBusy = true;
    // The tracks are dropped only after the loop: ClearArrow(id) still needs each route, and
    // erasing here would upset the iteration.
    for (const auto& [id, track] : m_mapTroopTracks) ClearArrow(id);
    m_mapTroopTracks.clear();
    m_bArrowsBusy = false;
}

void CMap::ShowArrow(const std::vector<int>&) {}

// -- Borders

void CMap::ShowEdge(int x0, int y0, int columns, int rows) {
    // A border depends on all eight neighbours, so after a cell changes hands the window must take
    // them in as well.
    const Window window = onMap(x0, y0, columns, rows);
    for (int y = window.bottom; y <= window.top; ++y)
        for (int x = window.left; x <= window.right; ++x)
            if (getGridType(x + y * m_nWidth) != ground::Sea) showEdgesOf(x, y);
    RefreshView();
}

void CMap::showEdgesOf(int x, int y) {
    QV7UserDataSys& store = *QV7UserDataSys::GetInstance();
    const int cell = x + y * m_nWidth, relation = store.GetGridBelong(cell);
    // A cell of nobody that has no carriers has nothing to wipe, so none are made for it.
    if (relation == belong::Nobody && !view(cell).left) return;
    MapCellView& carried = carriersOf(cell);
    carried.left->m_nEdgeMask = carried.right->m_nEdgeMask = 0;
    const UserGrid* grid = store.GetUserGridByID(cell);
    if (relation == belong::Nobody || !grid) return;

    const UserGrid* city = store.GetUserGridByID(grid->belong);
    // A cell without an owner id takes that of the city it belongs to, if that is known.
    const int64_t owner = grid->ownerId || !city ? grid->ownerId : city->ownerId;
    // 1 for a neighbour that belongs to somebody else.
    auto differs = [&](int dx, int dy) {
        // Outside the map counts as no difference, so the rim gets no border.
        if (!contains(x + dx, y + dy)) return 0;
        const int other = cell + dx + dy * m_nWidth;
        return int((relation == belong::Own ? store.GetGridBelong(other)
                                            : store.GetGridBelong(other, owner)) != belong::Own);
    };
    // The three cells that meet this one in a corner choose the pieces there.
    auto corner = [&](int dx, int dy, int firstX, int firstY) {
        // The index has 4 for the diagonal cell, 2 for the first side and 1 for the other. A
        // diagonal that differs alone gives 4, which all the tables below turn into 0.
        return differs(dx, dy) * 4 + differs(firstX, firstY) * 2 + differs(dx - firstX, dy - firstY);
    };
    static constexpr int leftCorner[] = {0, 5, 4, 3, 0, 1, 2, 3}, rightCorner[] = {0, 4, 5, 3, 0, 2, 1, 3};
    static constexpr int innerLeft[] = {0, 0, 3, 2, 0, 0, 1, 2}, innerRight[] = {0, 3, 0, 2, 0, 1, 0, 2};
    const int top = corner(1, 1, 0, 1), bottom = corner(-1, -1, -1, 0), colour = relation - belong::Own;
    // Without pieces the mask stays 0 whatever the colour. Pieces add up to 125 at most: 5 + 3 * 8
    // + 3 * 32.
    auto mask = [colour](int pieces) { return pieces ? pieces + colour * MapPieces::EdgeColour : 0; };
    // Left masks are negative, right ones positive. If only the neighbour at x - 1 of an own cell
    // differs, leftCorner[2] gives 4 and innerLeft[2] gives 3 * 32, so left is -100 and right is
    // 0.
    carried.left->m_nEdgeMask =
        -mask(leftCorner[corner(-1, 1, -1, 0)] + innerLeft[top] * 8 + innerLeft[bottom] * 32);
    carried.right->m_nEdgeMask =
        mask(rightCorner[corner(1, -1, 1, 0)] + innerRight[top] * 8 + innerRight[bottom] * 32);
}
