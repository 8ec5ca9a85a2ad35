// From the deed on the map or in the city to its reward, all by touches.
#include "support/Front.h"
#include "support/Governor.h"
#include "support/Shopper.h"

#include "game/ui/dialogs/UI_Remind.h"

#include <gtest/gtest.h>

namespace {

struct Deeds : testing::Test {
    // Asks the server, not the client's copy, so it is right even before the client has heard of a
    // change; 0 when he has none.
    int held(int item) {
        int count = 0;
        tour.server.with("Ada", [&](server::Game&, server::Player& player) {
            if (player.items.contains(item)) count = player.items.at(item);
        });
        return count;
    }

    Tour tour{{.home = "", .pictures = "", .speed = 1, .peopled = false}};
    // Works through tour, which therefore has to be declared first.
    Shopper ada{tour};
};

} // namespace

TEST_F(Deeds, ASecondLandConqueredFulfilsTheFirstMission) {
    constexpr char Mission[] = "ui_bawang:100000/10001", Take[] = "ui_bawang:22222/4000/10";
    constexpr int Badge = 29, Prize = 300401;
    const auto badge = [] { return UI_Remind::getInstance()->isRemindShow(Badge); };
    Front front(tour);
    ada.open(HUD::Overlord, "ui_bawang");
    tour.tap(Mission);
    // With one land of two there is neither a reward to take nor a badge.
    EXPECT_FALSE(tour.shows(Take) || badge());
    EXPECT_EQ(tour.text("ui_bawang:22222/2000"), "Hold 2 wild lands. (1/2)");
    tour.tap("ui_bawang:22222/5000");
    ada.close();

    front.send(front.farm, tool::Conquer, {{HeavyTanks, 100}});
    // 500 s away are enough for the troop to arrive and win the land.
    tour.leave(500);
    tour.until(badge, "the heartbeat tells of the mission", 25);
    // Read after the battle and before the reward, so that the difference is the mission's prize
    // alone.
    const int before = held(Prize);
    ada.open(HUD::Overlord, "ui_bawang");
    tour.tap(Mission);
    ada.tapAndWait(Take, 1);
    EXPECT_FALSE(badge());
    ada.close();
    ada.open(HUD::Items, "ui_item");
    EXPECT_EQ(self().itemCounts[Prize], before + 5);
}

TEST_F(Deeds, AHundredSoldiersTrainedFulfilAnEventsTask) {
    const std::string factory = "ui_armsfactory:31000/", tasks = "ui_huodong:5757/20000/";
    constexpr int Prize = 300501;
    // Opens the window anew for each reading, so the tasks and the window must be closed before
    // the next call.
    const auto progress = [&] {
        ada.open(HUD::Events, "ui_huodong");
        ada.tapAndWait("ui_huodong:60000/20", 2);
        return tour.text(tasks + "5905/10002/50");
    };
    Governor governor(tour);
    governor.enter(HUD::ArmyFactory);
    governor.tap(factory + "2000/" + std::to_string(Rifles) + "/1");
    tour.enterNumber(factory + "20000/6", 100);
    governor.tap(factory + "8");
    governor.leave();
    EXPECT_EQ(progress(), "(0/100)"); // ordered isn't trained
    tour.tap(tasks + "9001");
    ada.close();

    // An hour is more than the hundred need for their training; until then the order counts
    // nothing.
    governor.wait(3600);
    EXPECT_EQ(progress(), "(100/100)");
    const int before = held(Prize);
    tour.tap(tasks + "5905/10002");
    tour.tap(tasks + "9000");
    ada.takeReward();
    EXPECT_EQ(self().itemCounts[Prize], before + 1);
}
