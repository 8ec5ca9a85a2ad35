/*
 * Checks the marches and borders drawn on the world map, and where a marching troop is at a given
 * time. A test changes land or adds routes, lets the rig step so that the pieces are laid out, and
 * then reads the quads from the batches in MapPieces. borders() and ways() turn those quads into
 * line ends, and loose() picks the ends that meet no other. The remaining tests look at the view's
 * centre or at the tracks, which are kept apart from the pieces.
 */
#include "map/MapRig.h"

#include "game/data/DataCalls.h"
#include "game/map/MapPieces.h"

#include <cmath>
#include <gtest/gtest.h>
#include <random>

// Marches and borders are put together from pieces. A piece is tested by where its line begins and ends:
// whatever lies on the map, every end must meet another one.

namespace {

constexpr int Middle = 300;

int cell(int x, int y) { return x + y * 600; }

using Places = std::vector<eng::Point>;

// `ends` are those of the picture, in parts of its width and height from the top left.
void addEnds(Places& all, const eng::SpriteBatch& batch, const Places& ends) {
    auto& quads = const_cast<eng::SpriteBatch&>(batch).quads();
    const eng::Texture& picture = *batch.texture();
    for (const eng::Quad* quad = quads.data(); quad < quads.data() + quads.count(); ++quad)
        for (eng::Point end : ends) {
            // The corner that shows the picture's upper left tells how it is turned.
            const bool sideways = quad->tl.u > picture.u(0.5F), upright = quad->tl.v > picture.v(0.5F);
            // A mirrored picture has its ends on the other side: one at 0.25 of the width is then
            // found at 0.75.
            const float x = sideways ? 1 - end.x : end.x, y = upright ? 1 - end.y : end.y;
            // This goes along the top and left sides and so takes the quad for an upright
            // rectangle, which holds while the camera looks straight down.
            all.push_back(
                {quad->tl.x + (quad->tr.x - quad->tl.x) * x, quad->tl.y + (quad->bl.y - quad->tl.y) * y});
        }
}

// Those that no other one meets.
Places loose(const Places& ends) {
    Places alone;
    for (eng::Point end : ends)
        if (std::ranges::count_if(ends, [&](eng::Point other) { return distance(end, other) < 5; }) == 1)
            alone.push_back(end);
    return alone;
}

struct MapMarches : testing::Test {
    MapMarches() {
        // The view has to be over the test's land before anything is drawn, since cells out of
        // sight have no pieces.
        map.MovotoTarget(Middle, Middle);
        rig.rig.step(2);
        eng::Sprite::_fCameraNear = 1e8F; // straight from above
    }

    Places borders() {
        static const Places ends[] = {
            {{0, 117 / 216.F}, {1, 63 / 216.F}}, {{0, 63 / 216.F}, {1, 9 / 216.F}},
            {{1, 63 / 216.F}, {1, 153 / 216.F}}, {{0, 63 / 216.F}, {1, 30 / 216.F}},
            {{0, 63 / 216.F}, {66 / 106.F, 0}},  {{1, 63 / 216.F}, {0, 95.6F / 216}}};
        Places all;
        // The batches come in groups of six pictures with the same shapes, so i % 6 finds the ends
        // whatever the group.
        for (size_t i = 0; i < pieces.m_pEdge.size(); ++i) addEnds(all, *pieces.m_pEdge[i], ends[i % 6]);
        return all;
    }
    // Turns, straight ways, starts and ends.
    Places ways(const std::array<MapPieces::Batch, 5>& batches) {
        // In the order of the batches. A start or an end has one open side, so just that one is
        // listed and has to be met.
        static const Places ends[] = {{{0.5F, 0.75F}, {0.5F, 0.25F}},
                                      {{0.25F, 0.75F}, {0.75F, 0.75F}},
                                      {{0.25F, 0.75F}, {0.75F, 0.25F}},
                                      {{0.75F, 0.25F}},
                                      {{0.75F, 0.25F}}};
        Places all;
        for (size_t i = 0; i < batches.size(); ++i) addEnds(all, *batches[i], ends[i]);
        return all;
    }

    MapRig rig{"newbie.scn"};
    CMap& map = rig.map();
    MapPieces& pieces = MapPieces::all();
};

TEST_F(MapMarches, ABorderIsClosedRoundLandOfAnyShape) {
    // A fixed seed gives the same shapes on each run, so a failing round can be repeated.
    std::mt19937 dice(3);
    for (int colour = 0; colour < 4; ++colour)
        for (int round = 0; round < 10; ++round) {
            for (int x = -4; x <= 4; ++x)
                for (int y = -4; y <= 4; ++y) {
                    // The outer ring stays free, so the land can't touch anything beyond it.
                    // Inside, each cell is held with a chance of two in three, which also gives
                    // holes and cells that touch at a corner.
                    const bool isHeld = std::abs(x) < 4 && std::abs(y) < 4 && dice() % 3;
                    // With a reach of 0 each cell is its own city. Free cells are written too,
                    // which wipes out the shape of the round before.
                    settle(Middle + x, Middle + y, 0, isHeld ? 7 : 0, isHeld ? colour : -1);
                }
            map.ShowEdge(Middle - 5, Middle - 5, 11, 11);
            rig.rig.step();
            // Without any pieces the next check would pass for nothing.
            EXPECT_FALSE(borders().empty());
            const Places open = loose(borders());
            ASSERT_TRUE(open.empty())
                << "colour " << colour << ", round " << round << " at " << open[0].x << ", " << open[0].y;
        }
}

TEST_F(MapMarches, AWayHasNoGapsHoweverMarchesCross) {
    std::mt19937 dice(5);
    const auto within = [&](int old) {
        // Draws from 296 to 304 until the number differs from the old one, so no leg of a route
        // has length 0.
        int next = old;
        while (next == old) next = Middle - 4 + int(dice() % 9);
        return next;
    };
    for (int round = 0; round < 30; ++round) {
        map.ClearArrow();
        for (int troop = 0; troop < 4; ++troop) {
            int x = Middle, y = Middle;
            std::vector<int> route{cell(x, y)};
            // Changes x when the route has an odd number of cells and y when it is even, so rows
            // and columns take turns. A route gets 2 to 6 cells.
            for (size_t corners = 2 + dice() % 5; route.size() < corners; route.push_back(cell(x, y)))
                route.size() % 2 ? x = within(x) : y = within(y);
            map.AddArrow(troop, troop < 2 ? 2 : 0x20002, route, 0, 100);
        }
        rig.rig.step();
        // The two kinds of march are checked apart, so an end of one can't close a gap in the
        // other.
        for (const auto& batches : {pieces.m_pArrow, pieces.m_pArrow_enemy}) {
            EXPECT_FALSE(ways(batches).empty());
            ASSERT_TRUE(loose(ways(batches)).empty()) << "round " << round;
        }
    }
    map.ClearArrow();
    rig.rig.step();
    EXPECT_TRUE(ways(pieces.m_pArrow).empty() && ways(pieces.m_pArrow_enemy).empty());
}

TEST_F(MapMarches, WaysWithoutARowOrColumnAndForeignCellsShowNoPieces) {
    map.AddArrow(1, 5, {cell(Middle, Middle)}, 0, 100);
    map.AddArrow(2, 5, {cell(Middle, Middle), cell(Middle + 3, Middle + 2)}, 0, 100); // by air
    map.AddArrow(3, 5, {}, 0, 100);
    map.AddArrow(4, 5, {cell(Middle, Middle), -600}, 0, 100);
    // 360000 is 600 * 600, the first number after the map, as -600 lies one row before it.
    map.AddArrow(5, 5, {cell(Middle, Middle), 360000}, 0, 100);
    rig.rig.step();
    EXPECT_TRUE(ways(pieces.m_pArrow).empty());
    EXPECT_EQ(map.m_mapTroopTracks.size(), 2);
}

// They belong to the cell, whatever becomes of its pictures.
TEST_F(MapMarches, MarchesAndBordersAreThereAgainWhenTheirCellsAre) {
    settle(Middle, Middle, 1, 7, 1);
    map.ShowEdge(Middle - 2, Middle - 2, 5, 5);
    map.AddArrow(1, 2, {cell(Middle, Middle), cell(Middle + 3, Middle)}, 0, 100);
    rig.rig.step();
    // The counts are kept to compare with after the cells have been repainted and after they have
    // been out of sight.
    const size_t border = borders().size(), way = ways(pieces.m_pArrow).size();
    EXPECT_TRUE(border && way);

    map.BrushWithRuber(200, Middle, Middle, 2, 0);
    rig.rig.step();
    EXPECT_EQ(borders().size(), border);
    map.MovotoTarget(100, 500);
    rig.rig.step();
    EXPECT_EQ(borders().size() + ways(pieces.m_pArrow).size(), 0);
    rig.rig.run(6);
    for (int tick = 0; tick < 36; ++tick) map.Run(0.25F); // over the whole map
    map.MovotoTarget(Middle, Middle);
    rig.rig.step();
    EXPECT_EQ(borders().size(), border);
    EXPECT_EQ(ways(pieces.m_pArrow).size(), way);
}

TEST_F(MapMarches, ATroopIsWhereItsTimeHasBroughtIt) {
    // Begin and finish are given in the clock that the offset leads to, so it is taken off here.
    const auto now = int64_t(rig.rig.time()) - dataCalls.timeOffset();
    const std::vector<int> route{cell(Middle, Middle), cell(Middle + 6, Middle),
                                 cell(Middle + 6, Middle + 4)};
    // The route is 6 + 4 = 10 cells long. After 100 of 200 the troop has done 5 cells, after 800
    // of 1000 it has done 8: six along and two down. Before its time it waits at the start,
    // afterwards it stands at the end. Equal times count as arrived and must not lead to a
    // division by zero.
    const struct {
        int64_t begin, finish;
        eng::Point place;
    } cases[] = {{now + 50, now + 90, {0, 0}},
                 {now - 100, now + 100, {5, 0}},
                 {now - 800, now + 200, {6, 2}},
                 {now - 500, now - 100, {6, 4}},
                 {now, now, {6, 4}}};
    for (const auto& [begin, finish, place] : cases) {
        map.ClearArrow();
        map.AddArrow(1, 2, route, begin, finish);
        map.MoveToTroop(1);
        EXPECT_NEAR(map.m_ptViewCentre.x, Middle + place.x, 0.1);
        EXPECT_NEAR(map.m_ptViewCentre.y, Middle + place.y, 0.1);
    }
    map.ClearArrow();
    map.AddArrow(1, 2, route, now, now + 100);
    map.MoveToTroop(1);
    // 30 of 100 is 3 of the 10 cells. After stopTracking() another 30 would bring the troop to 6,
    // but the view stays at 3.
    rig.rig.run(30); // and the view goes with it
    EXPECT_NEAR(map.m_ptViewCentre.x, Middle + 3, 0.2);
    map.stopTracking();
    rig.rig.run(30);
    EXPECT_NEAR(map.m_ptViewCentre.x, Middle + 3, 0.2);
}

TEST_F(MapMarches, AWindowOfAnySizeGetsItsBorders) {
    settle(Middle, Middle, 0, 7, 1);
    // A negative width shows nothing. The largest one, added to 300, would overflow, so the window
    // has to be limited to the map without forming that sum.
    map.ShowEdge(Middle, Middle, INT32_MIN, 5);
    rig.rig.step();
    EXPECT_TRUE(borders().empty());
    map.ShowEdge(Middle, Middle, INT32_MAX, INT32_MAX);
    rig.rig.step();
    EXPECT_FALSE(borders().empty());
}

TEST_F(MapMarches, OneWayIsTakenOffAndItsTroopMarchesOn) {
    map.AddArrow(1, 2, {cell(Middle, Middle), cell(Middle + 2, Middle)}, 0, 100);
    map.AddArrow(2, 0x20002, {cell(Middle, Middle + 1), cell(Middle + 2, Middle + 1)}, 0, 100);
    // Takes away the pieces of this route but not its track, so both tracks are still counted at
    // the end. Number 3 was never added, and clearing it changes nothing.
    map.ClearArrow(1);
    map.ClearArrow(3);
    rig.rig.step();
    EXPECT_TRUE(ways(pieces.m_pArrow).empty());
    EXPECT_FALSE(ways(pieces.m_pArrow_enemy).empty());
    EXPECT_EQ(map.m_mapTroopTracks.size(), 2);
}

} // namespace
