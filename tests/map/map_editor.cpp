/*
 * Checks the editing side of the map on a small board of 12 by 12 cells: brushes for areas and
 * lines, the search for a way, and the linking of seas. The fixture fills the board with one tile,
 * a test paints on it, and pieces() or all() reads back what the two layers of the cells hold.
 * Comparing snapshots from all() shows that different strokes lead to the same picture, or that a
 * stroke changed nothing.
 */
#include "map/MapRig.h"

#include <gtest/gtest.h>

namespace {

using Ints = std::vector<int>;
constexpr int Side = 12, Plain = 4, Grass = 600, Wood = 700, Road = 76, Bend = 78, Crossing = 79;

int at(int x, int y) { return x + y * Side; }

struct MapEditor : testing::Test {
    // Members are initialised before this body runs, so map can be used here. It refers into rig,
    // which therefore has to stay declared before it.
    MapEditor() { fill(Plain); }
    void fill(int tile) {
        map.CreateCustomMap(Side, Side);
        map.FillWithIndex(tile);
    }
    Ints pieces(int x, int y) {
        const MapCell& cell = *map.cell(at(x, y));
        return {cell.nGroundTile, cell.nGroundFlags, cell.nOverlayTile, cell.nOverlayFlags};
    }
    Ints all() {
        Ints list;
        for (int cell = 0; cell < Side * Side; ++cell)
            for (int value : pieces(cell % Side, cell / Side)) list.push_back(value);
        return list;
    }
    int tile(int x, int y) { return map.cell(at(x, y))->nGroundTile; }

    MapRig rig{""};
    CMap& map = rig.map();
};

TEST_F(MapEditor, AreasGetBordersAndGrowTogetherWithoutASeam) {
    fill(Grass);
    // The square reaches from (2, 2) to (6, 6): (4, 4) is its inside, (2, 2) and (2, 6) are
    // corners, (4, 2) is an edge and (7, 4) is grass left as it was.
    map.BrushWithIndex(Wood, 2, 2, 5, 0, Grass);
    EXPECT_EQ(pieces(4, 4), (Ints{Wood, 1, Wood, 2}));
    EXPECT_EQ(pieces(2, 2), (Ints{Wood + 1, 9, Wood + 1, 10}));
    EXPECT_EQ(pieces(2, 6), (Ints{Grass, 1, Wood + 2, 1}));
    EXPECT_EQ(pieces(4, 2), (Ints{Grass + 1, 5, Wood + 1, 10}));
    EXPECT_EQ(pieces(7, 4), (Ints{Grass, 1, Grass, 2}));
    const Ints whole = all();

    fill(Grass);
    // Four squares of 3 cells share column 4 and row 4 and together cover the same 5 by 5 cells.
    // Borders that one stroke drew there have to vanish under the next, whatever the order.
    for (const auto& [x, y] : {std::pair{4, 2}, {2, 4}, {2, 2}, {4, 4}})
        map.BrushWithIndex(Wood, x, y, 3, 0, Grass);
    EXPECT_EQ(all(), whole);

    map.BrushWithRuber(Plain, 4, 2, 1, 0); // a hole in the border
    map.FixBrush(Wood, 4, 2, 0, Grass);
    EXPECT_EQ(all(), whole);

    // The brush starts outside and is far larger than the board, so it has to be clipped. The last
    // corner then shows the inside piece, not a border.
    map.BrushWithIndex(Wood, -1, -1, INT32_MAX, 0, Grass);
    EXPECT_EQ(pieces(Side - 1, Side - 1), (Ints{Wood, 1, Wood, 2}));
}

TEST_F(MapEditor, LinesEndBendAndCross) {
    const Ints empty = all();
    // A line needs a row or a column and more than one cell. The first of these is slanted and the
    // second has no length, so neither leaves a trace.
    map.BrushTrain(1, 1, 4, 5);
    map.BrushRiverOrRoad(Road, Bend, Crossing, Plain, 3, 3, 3, 3);
    EXPECT_EQ(all(), empty);

    map.BrushWithRuber(Wood, 5, 2, 1, 0);
    map.BrushTrain(2, 6, 2, 2);
    EXPECT_EQ(pieces(2, 2), (Ints{85, 5, 81, 5}));
    EXPECT_EQ(pieces(2, 6), (Ints{85, 10, 81, 10}));
    const Ints once = all();
    // Drawing the line backwards, or a part of it again, must not turn its ends or put new ones in
    // the middle.
    map.BrushTrain(2, 2, 2, 6);
    map.BrushTrain(2, 3, 2, 5);
    EXPECT_EQ(all(), once);
    // Clipped at the board's edge, a line gets no end piece there: (2, 11) and (0, 4) hold 82, not
    // 85. The old end at (2, 6) becomes 82 too, because the line now runs on through it.
    map.BrushTrain(2, 6, 2, 99);
    map.BrushTrain(2, 2, 4, 2);
    map.BrushTrain(-5, 4, 4, 4);
    EXPECT_EQ((Ints{tile(2, 6), tile(2, Side - 1), tile(2, 2), tile(2, 4), tile(0, 4)}),
              (Ints{82, 82, 83, 84, 82}));

    // The road goes over Plain alone, so the wood at (5, 2) stays. The second stroke turns the end
    // at (5, 8) into a bend, and the third crosses the first at (5, 6).
    map.BrushRiverOrRoad(Road, Bend, Crossing, Plain, 5, 0, 5, 8);
    map.BrushRiverOrRoad(Road, Bend, Crossing, Plain, 5, 8, 8, 8);
    map.BrushRiverOrRoad(Road, Bend, Crossing, Plain, 4, 6, 8, 6);
    EXPECT_EQ((Ints{tile(5, 0), tile(5, 1), tile(5, 2), tile(5, 6), tile(5, 8)}),
              (Ints{Road, Road + 1, Wood, Crossing, Bend}));
}

TEST_F(MapEditor, TheShortestWayGoesRoundWhatIsBlocked) {
    // Steps go along rows and columns, never slantwise. The list leaves out the start and ends
    // with the target.
    EXPECT_EQ(map.RecursiveSearchRoad(0, 0, 1, 1), (Ints{at(0, 1), at(1, 1)}));
    map.SetGridFlag(at(1, 0), true);
    EXPECT_EQ(map.RecursiveSearchRoad(0, 0, 2, 0), (Ints{at(0, 1), at(1, 1), at(2, 1), at(2, 0)}));
    EXPECT_EQ(map.RecursiveSearchRoad(0, 0, 1, 0), Ints{});
    for (int y = 0; y < Side; ++y) map.SetGridFlag(at(1, y), true);
    // Cells (0, 5) and (11, 4) have the neighbouring numbers 60 and 59. A search that just took
    // one from the number would slip past the blocked column.
    EXPECT_EQ(map.RecursiveSearchRoad(0, 5, Side - 1, 4), Ints{}) << "not round the edge of the map";
    EXPECT_FALSE(map.CreateCustomMap(0, 5));
    ASSERT_TRUE(map.CreateCustomMap(600, 600));
    EXPECT_EQ(map.RecursiveSearchRoad(0, 0, 599, 599).size(), 2 * 599);
}

TEST_F(MapEditor, AStraitLinksTwoSeas) {
    Ints colours(Side * Side);
    colours[at(0, 0)] = colours[at(5, 5)] = 0xFF0000;
    colours[at(0, 1)] = 0xFF00FF;
    colours[at(1, 0)] = colours[at(5, 6)] = 0x00CCFF;
    _terminal strait;
    EXPECT_FALSE(map.CalcSeaTerminal(colours.data(), 1, 0, &strait));
    ASSERT_TRUE(map.CalcSeaTerminal(colours.data(), 0, 0, &strait));
    // The strait already has its two areas, so this call fails, and the cells checked next are
    // still those of the call before.
    EXPECT_FALSE(map.CalcSeaTerminal(colours.data(), 5, 5, &strait)) << "a third one";
    ASSERT_EQ(strait.cells, (Ints{at(0, 1), at(1, 0)}));
    EXPECT_EQ(strait.areas[0].first, 8);
    EXPECT_EQ(strait.areas[1].second->terminals, std::vector{&strait});
}

} // namespace
