/*
 * Takes one tour of the game through the city, the map, the loading tips and a siege, and drops
 * the graphics context at each stop, where loseContext must return 0. The stops share one Tour, so
 * each begins from the state the last one left.
 */
#include "game/map/CMiniMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/loading/UI_Loading.h"
#include "support/BattlePlayer.h"

#include <gtest/gtest.h>

TEST(LostContext, EverySceneLooksAsBefore) {
    Tour tour({});
    tour.enterGame();
    tour.goToCity();
    ASSERT_TRUE(tour.shows("bg_city"));
    EXPECT_EQ(tour.rig->loseContext(), 0) << "the city";

    tour.goToMap();
    ASSERT_TRUE(hub().miniMap->m_pNode->visible());
    EXPECT_EQ(tour.rig->loseContext(), 0) << "the map";

    UI_Loading::getInstance()->showmenu(false);
    tour.run(1);
    EXPECT_EQ(tour.rig->loseContext(), 0) << "the tips' blurred shadows";
    UI_Loading::getInstance()->closemenu();
    tour.closes("ui_loading");

    BattlePlayer ada(tour);
    ada.enter(ada.besiege({"Ada", "Bob", {{30101, 50}}, {{30102, 50}}}));
    tour.run(2);
    tour.tap(ada.army(0));
    tour.run(0.5);
    EXPECT_EQ(tour.rig->loseContext(), 0) << "a battle, with the outline of the chosen army";
}
