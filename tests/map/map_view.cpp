/*
 * Checks what CMap draws around its view, how touches turn into cells, and how it treats the edges
 * of its 600 by 600 grid. MapView centres the map on Berlin, and its helpers read the children
 * drawn under the map's root, so a test changes the map and then looks at the nodes that come of
 * it. MapFinger adds the layer and presenter for taps and catches the chosen cell through
 * netCalls.focusCell.
 */
#include "map/MapRig.h"

#include "game/net/LoginPresenter.h"
#include "game/net/NetCalls.h"

#include <gtest/gtest.h>

namespace {

struct MapView : testing::Test {
    MapView() {
        const _city& berlin = *std::ranges::find(map.m_listCities, "Berlin", &_city::name);
        x = berlin.cell % 600, y = berlin.cell / 600;
        map.MovotoTarget(x, y);
        rig.rig.step();
    }

    // How often a picture shows on the map.
    int shown(const std::string& picture) {
        // Textures are compared by pointer, so this relies on get handing out the same object that
        // the nodes hold. A lone sprite counts only while it is visible, a batch counts all its
        // quads.
        const eng::Texture* texture = eng::textures::get(picture);
        int count = 0;
        for (eng::Node* node : *map.m_pRoot->m_pRenderChildren) {
            auto* sprite = dynamic_cast<eng::Sprite*>(node);
            auto* batch = dynamic_cast<eng::SpriteBatch*>(node);
            if (sprite && sprite->texture() == texture) count += sprite->visible();
            if (batch && batch->texture() == texture) count += batch->quads().count();
        }
        return count;
    }
    std::vector<std::string> names() {
        std::vector<std::string> all;
        for (eng::Node* node : *map.m_pRoot->m_pRenderChildren)
            if (auto* name = dynamic_cast<eng::TextNode*>(node)) all.push_back(name->text());
        return all;
    }

    MapRig rig;
    CMap& map = rig.map();
    int x, y;
};

struct MapFinger : MapView {
    MapFinger() {
        hub().rootLayer = eng::make<eng::UiLayer>(); // a tap shows the mask
        eng::Stage::scene()->addChild(hub().rootLayer, 2000);
        hub().game = LoginPresenter::CreatePresenter();
        netCalls.focusCell = [this](int x, int y) { tapped = {x, y}; };
    }
    // Plays one finger from press to release. Starting from {-1, -1} tells a tap that chooses
    // nothing from one that chooses the same cell as before.
    std::pair<int, int> tap(eng::Point from, eng::Point to) {
        tapped = {-1, -1};
        hub().game->ready = true;
        map.ProcTouchDownEvent(nullptr, from);
        if (from != to) map.ProcDragEvent(nullptr, to, from, false);
        map.ProcReleaseEvent(nullptr, to);
        return tapped;
    }
    std::pair<int, int> tapped;
};

TEST_F(MapFinger, ATapChoosesTheCellThatShowsUnderIt) {
    for (float zoom : {1.F, 1.5F}) {
        map.setZoom(zoom);
        for (int dx = -3; dx <= 3; ++dx)
            for (int dy = -3; dy <= 3; ++dy) {
                map.ShowFocusOnPos(x + dx, y + dy);
                rig.rig.step();
                eng::Sprite* mark = nullptr; // lies on the cell as its picture does
                for (eng::Node* node : *map.m_pRoot->m_pRenderChildren)
                    if (auto* sprite = dynamic_cast<eng::Sprite*>(node);
                        sprite && sprite->texture() == eng::textures::get("selectin.png"))
                        mark = sprite;
                ASSERT_TRUE(mark);
                const eng::Quad box = mark->quad();
                const eng::Affine place = mark->worldTransform();
                // A cell is a diamond within the quad, so its corners are the middles of the
                // quad's edges. The mark's transform carries them to the scene, zoom included.
                auto corner = [&](const eng::Vertex& a, const eng::Vertex& b) {
                    return place({(a.x + b.x) / 2, (a.y + b.y) / 2});
                };
                const eng::Point bottom = corner(box.bl, box.br), top = corner(box.tl, box.tr),
                                 left = corner(box.tl, box.bl), right = corner(box.tr, box.br);
                const std::pair cell{x + dx, y + dy};
                for (eng::Point inside : {bottom + eng::Point{0, 8}, top - eng::Point{0, 8},
                                          left + eng::Point{30, 0}, right - eng::Point{30, 0}})
                    EXPECT_EQ(tap(eng::inView(inside), eng::inView(inside)), cell) << zoom;
                // Just below the bottom corner another cell begins, so a hit area that is too
                // large fails here.
                EXPECT_NE(tap(eng::inView(bottom - eng::Point{0, 8}), eng::inView(bottom - eng::Point{0, 8})),
                          cell);
            }
    }
}

TEST(MapAngle, CountsClockwiseFromStraightUp) {
    constexpr struct {
        eng::Point to;
        float angle;
    } cases[] = {{{0, 5}, 0}, {{5, 5}, 45}, {{5, 0}, 90}, {{0, -5}, 180}, {{-5, 0}, 270}, {{-5, 5}, 315}};
    // The start isn't zero, so an angle taken from the end point alone would fail: {7, 3} seen
    // from {2, 3} lies at 90, seen from zero at about 67.
    for (const auto& [to, angle] : cases)
        EXPECT_FLOAT_EQ(CMap::getAngle({2, 3}, eng::Point{2, 3} + to), angle);
}

TEST_F(MapFinger, AFingerThatMovedTheMapTapsNothing) {
    const std::pair nothing{-1, -1}, middle{x, y};
    // Nine pixels of movement still make a tap and leave the view where it is; twelve make a drag,
    // which moves it.
    EXPECT_EQ(tap({960, 540}, {969, 540}), middle);
    EXPECT_EQ(map.m_ptViewCentre.x, x);
    EXPECT_EQ(tap({960, 540}, {960, 552}), nothing);
    EXPECT_NE(map.m_ptViewCentre.x, x);

    map.MovotoTarget(x, y); // chosen somewhere else
    EXPECT_EQ(tap({960, 540}, {960, 540}), middle);
}

// Whatever brought it there, the window reaches to the corners of the screen.
TEST_F(MapView, TheMapFillsTheScreenWhereverItIsLookedAt) {
    constexpr eng::Color behind{255, 0, 255};
    eng::Stage::scene()->addChild(eng::make<eng::ColorLayer>(behind, eng::Size{1920, 1080}), -1);
    // Looks at 92 by 64 points of the screen and counts those where the layer behind the map shows
    // through.
    auto gaps = [&] {
        rig.rig.step();
        int count = 0;
        for (float px = 2; px < 1920; px += 21)
            for (float py = 2; py < 1080; py += 17) count += rig.rig.pixel({px, py}) == behind;
        return count;
    };
    EXPECT_EQ(gaps(), 0);
    for (int step = 0; step < 3; ++step) {
        // ZoomOut makes m_fZoom larger. It has to stand at 1.5 after three steps, and ZoomIn by 2
        // must stop at 1.
        map.ZoomOut(0.2F);
        EXPECT_EQ(gaps(), 0);
    }
    EXPECT_EQ(map.m_fZoom, 1.5F);
    map.ZoomIn(2);
    EXPECT_EQ(map.m_fZoom, 1);
    EXPECT_EQ(gaps(), 0);
    for (int step = 0; step < 30; ++step) map.ProcDragEvent(nullptr, {70, step * 9.F}, {}, false);
    EXPECT_EQ(gaps(), 0);
    map.RefreshView();
    EXPECT_EQ(gaps(), 0);

    // The view ends where the map does, however far a finger throws it.
    map.ProcDragEvent(nullptr, {-1e7F, 0}, {}, false);
    // The centre stays between 1 and 598 on both axes, one cell within the grid's 0 to 599, and
    // both limits can be met at once.
    EXPECT_EQ(map.m_ptViewCentre, (eng::Point{598, 1}));
    map.ProcDragEvent(nullptr, {1e7F, -1e7F}, {}, false);
    rig.rig.step();
    EXPECT_TRUE(map.m_ptViewCentre.x >= 1 && map.m_ptViewCentre.y <= 598);
}

TEST_F(MapView, IconsStandOnceOnTheirCellsUntilTheyAreTakenOff) {
    for (int kind : {CampIcon, FightIcon, ShieldIcon, FightIcon}) map.AddGridIcon(x, y, kind);
    map.AddGridIcon(x + 1, y, FightIcon);
    map.AddGridIcon(x, y, 5);
    // As a cell number, -1 + 600 * 600 is 359999, which exists, so the coordinates themselves have
    // to be checked.
    map.AddGridIcon(-1, 600, CampIcon);
    rig.rig.step();
    EXPECT_EQ(shown("battle.png"), 2);
    EXPECT_EQ(shown("camping.png"), 1);
    map.RemoveGridIcon(x, y, AbandonedIcon); // isn't there
    // No frame is stepped from here on, so taking icons off has to change the nodes at once.
    map.RemoveAllFightIcon();
    EXPECT_EQ(shown("battle.png"), 0);
    EXPECT_EQ(shown("camping.png") + shown("shield.png"), 2);
    map.RemoveGridIcon(x, y, CampIcon);
    EXPECT_EQ(shown("camping.png"), 0);
}

TEST_F(MapView, CitiesNearTheViewBearTheirNames) {
    auto isNamed = [&](const std::string& name) { return std::ranges::count(names(), name) == 1; };
    // Names reach 14 cells along each axis: 14 off on both still shows Berlin, 15 off on one does
    // not.
    map.Draw(x + 14, y - 14);
    EXPECT_TRUE(isNamed("Berlin"));
    map.Draw(x + 15, y);
    EXPECT_FALSE(isNamed("Berlin"));

    // A player's city, founded and renamed.
    map.BrushWithRuber(1201, x + 5, y, 1, 0);
    map.Draw(x, y);
    EXPECT_EQ(names(), std::vector<std::string>{"Berlin"}); // nobody knows its name yet
    for (const char* name : {"Aldern", "Port Aldern"}) {
        settle(x + 5, y, 0, 7, 1, name);
        map.Draw(x, y);
        EXPECT_TRUE(isNamed(name) && isNamed("Berlin"));
    }
    map.BrushWithRuber(4, x + 5, y, 1, 0); // lost
    rig.rig.step();
    EXPECT_EQ(shown("back.png"), 1);
}

TEST_F(MapView, BrushesPaintSquaresWithinTheMap) {
    auto tiles = [&](int tile) {
        int count = 0;
        for (int cell = 0; cell < 360000; ++cell) count += map.cell(cell)->nGroundTile == tile;
        return count;
    };
    const int before = tiles(101);
    map.BrushWithRuber(101, 599, 599, 3, 0);
    // Of the square from -2, -1 only x 0 with y 0 and 1 lies on the map, 2 cells. The next one,
    // from x 600, must paint nothing, though 600 as a cell number would be x 0 in row 1.
    map.BrushWithRuber(101, -2, -1, 3, 0);
    map.BrushWithRuber(101, 600, 0, 3, 0);
    EXPECT_EQ(tiles(101), before + 1 + 1 * 2);
    // The last argument names the tile that may be painted over. The corner holds 101 by now, not
    // 4.
    map.BrushWithSingleIndex(500, 599, 599, 1, 0, 4); // over another tile only
    EXPECT_EQ(map.cell(359999)->nGroundTile, 101);
}

TEST_F(MapView, APointOfTheScreenLeadsBackToItsCellAtAnyZoom) {
    for (float zoom : {1.F, 1.5F}) {
        map.setZoom(zoom);
        int found = 0;
        map.ConvertScreen(found, map.ConvertGrid(x + 2 + (y - 1) * 600));
        EXPECT_EQ(found, x + 2 + (y - 1) * 600);
    }
}

TEST_F(MapView, ANewStartLeavesNothingOfEurope) {
    std::vector<_terminal*> through;
    const int berlin = x + y * 600, paris = std::ranges::find(map.m_listCities, "Paris", &_city::name)->cell;
    EXPECT_TRUE(map.CanbeArrived(berlin, paris, through));
    EXPECT_EQ(through.size(), 2);
    map.cleanMap();
    EXPECT_EQ(map.IsInCity(x, y), nullptr);
    // Once the map is cleaned, not even a way from Berlin to itself is found, and the next map
    // must not bring the city back.
    EXPECT_FALSE(map.CanbeArrived(berlin, berlin, through));
    ASSERT_TRUE(map.Load("newbie.scn"));
    EXPECT_EQ(map.IsInCity(x, y), nullptr);
    EXPECT_TRUE(map.m_vecLandAreas.empty() && map.m_vecTerminals.empty());
}

} // namespace
