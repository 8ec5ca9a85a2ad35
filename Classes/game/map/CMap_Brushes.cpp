// Painting tiles: the two brushes that the game uses for its cities, and those of the terrain editor.
#include "engine/core/log.h"
#include "game/map/CMap.h"
#include "game/map/CMapSpriteManager.h"
#include "game/map/MapCellView.h"

#include <algorithm>

namespace {

// To the editor the ground of a cell is its left half and the overlay its right one.
enum Layer { Ground, Overlay };

struct Piece {
    int tile = 0, kind = 0;
    bool operator==(const Piece&) const = default;
};

Piece pieceOn(const MapCell& cell, Layer layer) {
    return layer == Ground ? Piece{cell.nGroundTile, cell.nGroundFlags}
                           : Piece{cell.nOverlayTile, cell.nOverlayFlags};
}

// With `anyKind` the picture may be a related one, which is turned to fit when it is drawn.
void put(MapCell& cell, Layer layer, Piece piece, int anyKind = 1) {
    const bool isGround = layer == Ground, isPlain = piece.kind <= 4;
    (isGround ? cell.nGroundTile : cell.nOverlayTile) = piece.tile;
    (isGround ? cell.nGroundFlags : cell.nOverlayFlags) = piece.kind;
    (isGround ? cell.nGroundParam : cell.nOverlayParam) = anyKind;
    CMapSpriteManager::GetInstance()->GetRandomSprite(
        piece.tile, isGround ? cell.nGroundVariant : cell.nOverlayVariant, piece.kind, isPlain,
        isPlain ? piece.kind == 2 : piece.kind <= 7, anyKind || !isPlain);
}

// -- Areas. A family of tiles t, t + 1 and t + 2 lies over a base family, and each corner of a cell belongs
// to one of the two.

// Which ends of a slanting edge belong to the family.
enum Edge { BothEnds = 1, NoEnd, LeftEnd, RightEnd };

bool IsIndexGrid(int ground, int overlay, int t) {
    return (ground < t || ground > t + 2) && (overlay < t || overlay > t + 2);
}

struct EdgesOfKind {
    int kind;
    int edges[2][2]; // [of the family's own pieces][the upper one]
};

int edgeOf(const EdgesOfKind (&kinds)[3], int tile, bool upper, int kind, int t, int base) {
    if (tile == t) return BothEnds;
    if (tile == base) return NoEnd;
    const EdgesOfKind* found = std::ranges::find(kinds, kind, &EdgesOfKind::kind);
    return found == std::end(kinds) ? t : found->edges[tile == t + 1 || tile == t + 2][upper];
}

int GetLeftGridEdgeInfo(int tile, bool upper, int kind, int t, int base) {
    return edgeOf({{2, {{3, 4}, {4, 3}}}, {5, {{3, 1}, {4, 2}}}, {9, {{1, 3}, {2, 4}}}}, tile, upper, kind, t,
                  base);
}

int GetRightGridEdgeInfo(int tile, bool upper, int kind, int t, int base) {
    return edgeOf({{1, {{4, 3}, {4, 4}}}, {6, {{4, 1}, {3, 2}}}, {10, {{1, 4}, {2, 3}}}}, tile, upper, kind,
                  t, base);
}

// The left half that has these two edges. False when they disagree about the corner they share.
bool FixGridWithEdge(int upper, int lower, int t, int base, Piece& piece) {
    const struct {
        int upper, lower;
        Piece piece;
    } rules[] = {{BothEnds, BothEnds, {t, 1}},        {BothEnds, LeftEnd, {base + 1, 5}},
                 {NoEnd, NoEnd, {base, 1}},           {NoEnd, RightEnd, {t + 1, 5}},
                 {LeftEnd, LeftEnd, {t + 2, 2}},      {LeftEnd, BothEnds, {base + 1, 9}},
                 {RightEnd, RightEnd, {base + 2, 2}}, {RightEnd, NoEnd, {t + 1, 9}}};
    const auto* rule =
        std::ranges::find_if(rules, [&](auto& r) { return r.upper == upper && r.lower == lower; });
    if (rule != std::end(rules)) piece = rule->piece;
    return rule != std::end(rules);
}

Piece mirrored(Piece piece) { return {piece.tile, piece.kind ^ 3}; }
int mirrored(int edge) { return edge == LeftEnd ? RightEnd : edge == RightEnd ? LeftEnd : edge; }

// The corners of a half that belong to the family, as bits.
enum Corner { Tip = 1, Top = 2, Bottom = 4, AllCorners = 7 };

Piece pieceWith(int corners, Layer layer, int t, int base) {
    const auto edgeTo = [&](Corner end) {
        return corners & Tip ? (corners & end ? BothEnds : LeftEnd) : (corners & end ? RightEnd : NoEnd);
    };
    Piece piece;
    FixGridWithEdge(edgeTo(Top), edgeTo(Bottom), t, base, piece);
    return layer == Ground ? piece : mirrored(piece);
}

int cornersOf(const MapCell& cell, Layer layer, int t, int base) {
    const auto isForeignTo = [&](int family) {
        return IsIndexGrid(cell.nGroundTile, cell.nOverlayTile, family);
    };
    if (isForeignTo(t) && isForeignTo(base)) return 0;
    int corners = AllCorners;
    while (corners && pieceWith(corners, layer, t, base) != pieceOn(cell, layer)) --corners;
    return corners;
}

// -- Lines. The kind of a piece says where the line leaves its cell.

enum Way { ToGreaterY = 5, ToGreaterX = 6, ToSmallerX = 9, ToSmallerY = 10 };
int opposite(int way) { return way ^ 15; }

struct LineTiles {
    int end, straight, bend, crossing;
    bool has(int tile) const { return tile == end || tile == straight || tile == bend || tile == crossing; }
    bool lieOn(const MapCell& cell) const { return has(cell.nGroundTile) || has(cell.nOverlayTile); }
};
constexpr LineTiles Railway{81, 82, 83, 84};
constexpr int BufferBed = 85, PlainTile = 4;

// Gives the line on the cell one more way out. False when there is no line, or it has that way.
bool join(MapCell& cell, const LineTiles& line, int way) {
    if (!line.lieOn(cell)) return false;
    const auto [tile, old] = pieceOn(cell, line.has(cell.nGroundTile) ? Ground : Overlay);
    const bool hasWay = old == way || (line.has(cell.nOverlayTile) && cell.nOverlayFlags == way) ||
                        (tile == line.straight && old == opposite(way));
    if (hasWay || tile == line.crossing) return false;
    const int joint = tile != line.end ? line.crossing : old == opposite(way) ? line.straight : line.bend;
    if (line.has(cell.nOverlayTile)) put(cell, Overlay, {joint, way});
    if (line.has(cell.nGroundTile)) put(cell, Ground, {joint, old});
    return true;
}

bool DealWithTrainTerminal(MapCell& cell, int way) {
    if (!join(cell, Railway, way)) return false;
    if (cell.nGroundTile == BufferBed) { // an end no more
        const int joint = cell.nOverlayTile;
        put(cell, Ground, {joint, cell.nGroundFlags});
    }
    return true;
}

bool DealWithRiverOrRoadTerminal(MapCell& cell, const LineTiles& line, int way) {
    return join(cell, line, way);
}

} // namespace

MapCell& CMap::repaint(int x, int y) {
    if (MapCellView* view = m_pCellViews[x + y * m_nWidth].get()) view->dirty = true;
    RefreshView();
    return m_pCells[x + y * m_nWidth];
}

// -- Squares

void CMap::BrushWithRuber(int tile, int x, int y, int size, int anyKind) {
    BrushWithSingleIndex(tile, x, y, size, anyKind, -1);
}

void CMap::BrushWithSingleIndex(int tile, int x, int y, int size, int anyKind, int onlyOver) {
    const Window square = onMap(x, y, size, size);
    for (int j = square.bottom; j <= square.top; ++j)
        for (int i = square.left; i <= square.right; ++i) {
            const MapCell& old = m_pCells[i + j * m_nWidth];
            if (onlyOver < 0 || (old.nGroundTile == onlyOver && old.nOverlayTile == onlyOver))
                put(repaint(i, j), Ground, {tile, 1}, anyKind);
        }
}

void CMap::FillWithIndex(int tile) {
    for (int y = 0; y < m_nHeight; ++y)
        for (int x = 0; x < m_nWidth; ++x) {
            MapCell& cell = repaint(x, y);
            put(cell, Ground, {tile, 1}, 0);
            put(cell, Overlay, {tile, 2}, 0);
            cell.nGroundParam = cell.nOverlayParam = 1;
        }
}

// -- Areas

// The corners within the square come to the family; a cell keeps those that it had.
void CMap::BrushWithIndex(int tile, int x, int y, int size, int anyKind, int base) {
    const Window square = onMap(x, y, size, size);
    const auto isWithin = [&](int64_t i, int64_t j) {
        return i > x && i - x < size && j > y && j - y < size;
    };
    for (int j = square.bottom; j <= square.top; ++j)
        for (int i = square.left; i <= square.right; ++i) {
            const MapCell old = m_pCells[i + j * m_nWidth];
            if (old.nGroundTile == tile && old.nOverlayTile == tile) continue;
            for (const Layer layer : {Ground, Overlay}) {
                const bool tip = layer == Ground ? isWithin(i, j + 1) : isWithin(i + 1, j);
                const int corners = tip * Tip | isWithin(i + 1, j + 1) * Top | isWithin(i, j) * Bottom |
                                    cornersOf(old, layer, tile, base);
                put(repaint(i, j), layer, pieceWith(corners, layer, tile, base), anyKind);
            }
        }
    FixBrush(tile, x, y, size, base);
}

void CMap::FixBrush(int tile, int x, int y, int size, int base) {
    const Window square = onMap(x, y, size + int64_t(1), size + int64_t(1));
    for (int i = square.left; i <= square.right; ++i)
        for (int j = square.top; j >= square.bottom; --j)
            if (const MapCellView* view = m_pCellViews[i + j * m_nWidth].get(); !view || view->dirty)
                FixGrid(tile, i, j, base);
}

// Fits the cell to the four that touch its edges.
void CMap::FixGrid(int tile, int x, int y, int base) {
    const auto edge = [&](int i, int j, Layer layer, bool upper) {
        if (!contains(i, j)) return 0;
        const Piece piece = pieceOn(m_pCells[i + j * m_nWidth], layer);
        const auto info = layer == Ground ? GetLeftGridEdgeInfo : GetRightGridEdgeInfo;
        return info(piece.tile, upper, piece.kind, tile, base);
    };
    const int upper = edge(x, y + 1, Overlay, false), lower = edge(x - 1, y, Overlay, true);
    if (!upper && !lower) return;
    FixGridLeft(upper, lower, x, y, tile, base);
    FixGridRight(edge(x + 1, y, Ground, false), edge(x, y - 1, Ground, true), x, y, tile, base);
}

void CMap::FixGridLeft(int upper, int lower, int x, int y, int tile, int base) {
    Piece piece;
    if (FixGridWithEdge(upper, lower, tile, base, piece) &&
        piece != pieceOn(m_pCells[x + y * m_nWidth], Ground))
        put(repaint(x, y), Ground, piece);
}

void CMap::FixGridRight(int upper, int lower, int x, int y, int tile, int base) {
    Piece piece;
    if (FixGridWithEdge(mirrored(upper), mirrored(lower), tile, base, piece) &&
        mirrored(piece) != pieceOn(m_pCells[x + y * m_nWidth], Overlay))
        put(repaint(x, y), Overlay, mirrored(piece));
}

// -- Lines

// `lay` gets each cell of a row or a column that lies on the map, with the ways in which the line leaves it:
// the same one twice at an end.
template<class Lay> void CMap::brushLine(int x1, int y1, int x2, int y2, Lay lay) {
    if ((x1 == x2) == (y1 == y2)) return;
    const int on = x1 == x2 ? ToGreaterY : ToGreaterX, back = opposite(on);
    const int left = std::min(x1, x2), right = std::max(x1, x2);
    const int bottom = std::min(y1, y2), top = std::max(y1, y2);
    for (int y = std::max(bottom, 0); y <= std::min(top, m_nHeight - 1); ++y)
        for (int x = std::max(left, 0); x <= std::min(right, m_nWidth - 1); ++x)
            lay(repaint(x, y), x == right && y == top ? back : on, x == left && y == bottom ? on : back);
}

void CMap::BrushTrain(int x1, int y1, int x2, int y2) {
    brushLine(x1, y1, x2, y2, [](MapCell& cell, int way, int other) {
        const bool isEnd = way == other;
        if (Railway.lieOn(cell)) {
            for (const int each : {way, other}) DealWithTrainTerminal(cell, each);
        } else if (isEnd || cell.nGroundTile == PlainTile || cell.nOverlayTile == PlainTile) {
            put(cell, Ground, {isEnd ? BufferBed : Railway.straight, way});
            put(cell, Overlay, {isEnd ? Railway.end : Railway.straight, other});
        }
    });
}

void CMap::BrushRiverOrRoad(int tile, int tile2, int tile3, int ground, int x1, int y1, int x2, int y2) {
    eng::logLine("Brush Parameter: StartX-%d,StartY-%d,EndX-%d,EndY-%d", x1, y1, x2, y2);
    const auto isJunction = [&](int x, int y) {
        const MapCell* at = contains(x, y) ? cell(x + y * m_nWidth) : nullptr;
        return at && (at->nGroundTile == tile + 2 || at->nOverlayTile == tile + 2);
    };
    if (isJunction(x1, y1) && isJunction(x1 + (x2 > x1) - (x2 < x1), y1 + (y2 > y1) - (y2 < y1))) return;
    const LineTiles line{tile, tile + 1, tile2, tile3};
    brushLine(x1, y1, x2, y2, [&](MapCell& cell, int way, int other) {
        if (line.lieOn(cell)) {
            for (const int each : {way, other}) DealWithRiverOrRoadTerminal(cell, line, each);
            return;
        }
        const int piece = way == other ? line.end : line.straight;
        if (cell.nGroundTile == ground) put(cell, Ground, {piece, way});
        if (cell.nOverlayTile == ground) put(cell, Overlay, {piece, other});
    });
}
