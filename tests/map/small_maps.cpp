/*
 * Checks the maps that accompany the big one: the small map, the marks of a search, the clouds and
 * the map of regions. SmallMaps puts the small map on the stage and into the hub, and sets the big
 * map's view to 300, 300. The tests then read pixels, child nodes or label texts, and send touches
 * either straight to the small map or through the rig.
 */
#include "map/MapRig.h"

#include "game/data/QV7GameDataSys.h"
#include "game/map/CMiniMap.h"
#include "game/map/SearchRoad.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/LoginPresenter.h"

#include <gtest/gtest.h>

namespace {

constexpr int Town = 1201, Base = 1150; // tiles

// The maps that lead over the map of Europe, whose view stands at 300, 300 in Poland.
struct SmallMaps : testing::Test, MapRig {
    SmallMaps() {
        QV7GameDataSys::GetInstance()->InitGameData();
        for (int page = 1; page <= 300; ++page) self.addHelpInfo(page);
        self.capitalRegion = 1;
        for (const char* folder : {"ui_menu", "officer"})
            eng::files::putFirst(eng::files::package() + folder);
        hub().rootLayer = eng::make<eng::UiLayer>();
        eng::Stage::scene()->addChild(hub().rootLayer, 2000);
        hub().miniMap = &miniMap;
        miniMap.LoadMiniMap("");
        eng::Stage::scene()->addChild(miniMap.m_pNode, 1999);
        map().m_ptViewCentre = {300, 300};
    }
    // The hub would otherwise keep a pointer to a member that dies with the fixture.
    ~SmallMaps() override { hub().miniMap = nullptr; }

    void build(int tile, int x, int y, int colour) {
        map().BrushWithRuber(tile, x, y, 1, 1);
        settle(x, y, 0, 7, colour);
    }
    // The small map's colour at a cell, "r", "g", "b" or "" for plain land.
    std::string dotAt(int x, int y) {
        miniMap.Run(0);
        rig.step();
        const int dx = x - 300, dy = y - 300;
        // The view's own cell lies at 1550, 820, and 310, 300 is looked for at 1585, 803. A pixel
        // whose brightest part is below 180 counts as land.
        const eng::Color c = rig.pixel({1550 + 3.5f * (dx - dy), 1080 - 260 - 1.7f * (dx + dy)});
        if (std::max({c.r, c.g, c.b}) < 180) return "";
        return c.r > c.g && c.r > c.b ? "r" : c.g > c.b ? "g" : "b";
    }
    std::string text(const std::string& place) {
        const auto* label = dynamic_cast<eng::Label*>(rig.at(place));
        return label ? label->text() : "(none)";
    }

    UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    CMiniMap miniMap;
};

TEST_F(SmallMaps, ShowWhoseTheCitiesAroundAre) {
    build(Town, 300, 300, 1);
    build(Town, 310, 300, 3);
    build(Base, 300, 312, 2);
    build(Base, 320, 320, 9); // nobody knows this colour
    miniMap.Pause(true);
    miniMap.RefreshView(300, 300);
    EXPECT_EQ(dotAt(310, 300), "");
    // RefreshView isn't called again, so the Run in dotAt has to show what the pause held back.
    miniMap.Pause(false);
    EXPECT_EQ(dotAt(300, 300), "b");
    EXPECT_EQ(dotAt(310, 300), "r");
    EXPECT_EQ(dotAt(300, 312), "g");
    EXPECT_EQ(dotAt(320, 320), "");

    miniMap.AddClubCapital(280, 280, "Hawks", true);
    EXPECT_EQ(dotAt(280, 280), "r");
    miniMap.ClearClubCapital();
    EXPECT_EQ(dotAt(280, 280), "");
}

TEST_F(SmallMaps, KeepTapsButNoDragsFromTheCellsBelow) {
    const eng::Point on{1550, 820}, beside{1400, 900};
    EXPECT_TRUE(miniMap.ProcReleaseEvent(nullptr, on));
    EXPECT_FALSE(miniMap.ProcReleaseEvent(nullptr, beside));
    // A drag is passed on, and so is the release that ends it. The release after that is a tap
    // again.
    EXPECT_FALSE(miniMap.ProcDragEvent(nullptr, on, beside));
    EXPECT_FALSE(miniMap.ProcReleaseEvent(nullptr, on));
    EXPECT_TRUE(miniMap.ProcReleaseEvent(nullptr, on));
    // Nine moves of one pixel still make a tap, ten don't. The 9 stands twice because each release
    // has to start the count anew; 18 in a row would be too many.
    for (const int jitter : {9, 9, 10}) {
        for (int i = 0; i < jitter; ++i) miniMap.ProcDragEvent(nullptr, on + eng::Point{1, 0}, on);
        EXPECT_EQ(miniMap.ProcReleaseEvent(nullptr, on), jitter < 10);
    }
}

TEST_F(SmallMaps, NoteWhereACellLiesOnAPictureOfTheWorld) {
    miniMap.SetPixelValue(300, 300, {9, 9, 9, 0});
    miniMap.SetPixelValue(600, 0, {});
    EXPECT_EQ(std::pair(miniMap.m_listPixels[0].x, miniMap.m_listPixels[0].y), std::pair(0, 0));
    // The corner is 300 times the square root of 2 away from the middle, about 424, and 212 is
    // half of that.
    EXPECT_EQ(std::pair(miniMap.m_listPixels[1].x, miniMap.m_listPixels[1].y), std::pair(212, 0));
    EXPECT_EQ(miniMap.m_listPixels[0].colour.a, 255);
}

TEST_F(SmallMaps, ShowADeveloperHisLastSearchOnly) {
    SearchRoad& search = *SearchRoad::getInstance();
    search.initLocalMap();
    const auto marks = [] {
        size_t count = 0;
        for (const eng::Node* sheet : hub().rootLayer->children()) count += sheet->children().size();
        return count;
    };
    const size_t before = marks();
    const auto road = search.getGridsByEnemy(300, 300, 303, 300, 1);
    ASSERT_FALSE(road.empty());
    search.showOnMap(road);
    // The second call has to take the first one's marks away, or there would be twice as many.
    search.showOnMap(road);
    EXPECT_EQ(marks(), before + road.size());
    search.ShowSearchDetail(road);
    const size_t labelled = marks();
    EXPECT_GT(labelled, before + road.size());
    search.ShowSearchDetail(road);
    EXPECT_EQ(marks(), labelled);
}

TEST_F(SmallMaps, HaveCloudsAboveThatGrowWithTheMap) {
    CMap clouded;
    clouded.setZoom(1.5F);
    // The zoom was set on a map made just for this test and has to reach child 1 of the small
    // map's node.
    ASSERT_TRUE(miniMap.m_pNode->child(1));
    EXPECT_EQ(miniMap.m_pNode->child(1)->scale(), 1.5F);
}

TEST_F(SmallMaps, OfTheRegionsLeadToARegionOrAPlace) {
    UI_GroupMap& regions = *UI_GroupMap::getInstance();
    const eng::Point poland{981, 1080 - 486};
    const auto drag = [&](eng::Point from, float x, float y) {
        rig.down(0, from);
        rig.step();
        rig.move(0, from + eng::Point{x, y});
        rig.step();
        rig.up(0);
        rig.step();
    };
    regions.showmenu();
    rig.step();
    EXPECT_EQ(text("ui_groupmap:10000/1500/200"), "300");
    EXPECT_EQ(text("ui_groupmap:10000/1500/300"), "300");

    // A finger that moved 21 pixels shifts the place to 309, 299 and opens no region, while 10 by
    // 10 below still counts as a tap.
    drag(poland, 21, 0);
    EXPECT_FALSE(rig.at("ui_groupmap:20000")->visible());
    EXPECT_EQ(text("ui_groupmap:10000/1500/200"), "309");
    EXPECT_EQ(text("ui_groupmap:10000/1500/300"), "299");
    drag(poland, 0, 470); // there is no land
    EXPECT_EQ(text("ui_groupmap:10000/1500/200"), "309");
    drag({470, 900}, 0, 0); // in the box of a region, beside its land
    EXPECT_FALSE(rig.at("ui_groupmap:20000")->visible());

    drag(poland, 10, 10);
    EXPECT_TRUE(rig.at("ui_groupmap:20000")->visible());
    EXPECT_EQ(text("ui_groupmap:20000/1000"), "Poland");
    rig.tap(rig.at("ui_groupmap:20000/1050"));
    rig.tap(rig.at("ui_groupmap:10000/1500/100"));
    EXPECT_FALSE(regions.isLoaded());
    // The place from the first drag has outlasted the visit to Poland's sheet, and the big map
    // goes there.
    EXPECT_EQ(map().m_ptViewCentre, (eng::Point{309, 299}));
}

} // namespace
