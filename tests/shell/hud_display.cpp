#include "Display.h"

#include <gtest/gtest.h>

TEST(HeadUpDisplay, OffersWhatThePlayerHasLearnt) {
    Display game;
    const auto offered = [&](int tag) { return game.hud->control(tag)->enabled(); };
    game.hud->CheckAllHUDControllsEnable();
    for (int tag : {HUD::Mining, HUD::Trade, HUD::Wall, HUD::Club, HUD::Group}) EXPECT_FALSE(offered(tag)) << tag;
    EXPECT_TRUE(offered(HUD::GoldShop)) << "by the building alone";
}
