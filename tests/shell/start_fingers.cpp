/*
 * Puts fingers on the map and the city and checks where the map's view centre and zoom end up and
 * when the map is fetched. Most gestures go through the Rig frame by frame; one is handed straight
 * to the scene's touch methods. Requests are counted from the Rig's log.
 */
#include "MainScene.h"
#include "engine/engine.h"
#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "support/Tour.h"

#include <gtest/gtest.h>

namespace {

// Fingers that no widget takes, over the map and over the city.
class Fingers : public testing::Test {
protected:
    Fingers() : tour({}) { tour.enterGame(); }

    void slide(int finger, eng::Point from, eng::Point way, int steps) {
        // Each position is worked out from the start, so rounding doesn't add up, and the last
        // step has a factor of 1 and lands on from + way.
        for (int i = 1; i <= steps; ++i) {
            tour.rig->move(finger, from + way * (float(i) / float(steps)));
            tour.rig->step();
        }
    }
    int mapRequests() {
        int count = 0;
        for (const std::string& line : tour.rig->log())
            count += line.starts_with("Raw String") && line.find("\"CMD_ID\":41,") != std::string::npos;
        return count;
    }

    Tour tour;
};

constexpr eng::Point Middle{960, 400};

} // namespace

TEST_F(Fingers, DragTheMapAndFetchItOnceTheyRest) {
    CMap& map = *hub().map;
    const eng::Point before = map.m_ptViewCentre;
    tour.rig->down(0, Middle);
    tour.run(0.1);
    // The count is dropped on purpose: this reads past what entering the game has logged, so that
    // the checks below count from here.
    mapRequests();
    slide(0, Middle, {-600, 0}, 30);
    tour.run(1);
    EXPECT_GT(map.m_ptViewCentre.x, before.x);
    EXPECT_EQ(mapRequests(), 0) << "the finger has not slowed down";
    // The slide above went 20 units a step and then stopped dead, which fetches nothing. This
    // single step of 1 unit is slow enough to count as coming to rest.
    slide(0, Middle - eng::Point{600, 0}, {-1, 0}, 1);
    tour.run(1);
    EXPECT_EQ(mapRequests(), 1);
    tour.rig->up(0);
    tour.run(1);
}

TEST_F(Fingers, DragTheMapAlsoWhenTheyComeOneByOne) {
    const eng::Point before = hub().map->m_ptViewCentre;
    eng::Touch finger;
    eng::TouchInfo info;
    // before equals at, so the touch begins without a movement of its own.
    finger.at = finger.before = Middle;
    EXPECT_TRUE(g_pMainScene->onTouchBegan(&finger, &info));
    finger.at.x -= 400;
    g_pMainScene->onTouchMoved(&finger, &info);
    g_pMainScene->onTouchEnded(&finger, &info);
    EXPECT_GT(hub().map->m_ptViewCentre.x, before.x);
}

TEST_F(Fingers, PinchTheMapAndTouchNothingThen) {
    CMap& map = *hub().map;
    const float zoom = map.m_fZoom;
    tour.rig->down(0, Middle);
    tour.rig->step();
    tour.rig->down(1, Middle + eng::Point{300, 0});
    tour.rig->step();
    const eng::Point centre = map.m_ptViewCentre;
    // The fingers move from 300 to 360 apart, a fifth more, and the zoom rises by 0.2.
    slide(1, Middle + eng::Point{300, 0}, {60, 0}, 10);
    EXPECT_NEAR(map.m_fZoom - zoom, 0.2f, 0.01f);
    tour.rig->up(1);
    tour.rig->step();
    slide(0, Middle, {200, 0}, 10); // what is left of the pinch drags nothing
    EXPECT_NEAR(map.m_ptViewCentre.x, centre.x, 0.01f);
    tour.rig->up(0);
    tour.run(0.5);
}

TEST_F(Fingers, LeaveTheMapAloneWhileTheCityShows) {
    tour.tap("ui_hud:1060");
    tour.run(1);
    const eng::Point before = hub().map->m_ptViewCentre;
    tour.rig->down(0, Middle);
    slide(0, Middle, {-300, 0}, 10);
    tour.rig->up(0);
    tour.run(0.5);
    // Compared exactly, not nearly: the centre may not shift at all.
    EXPECT_EQ(hub().map->m_ptViewCentre, before);
}
