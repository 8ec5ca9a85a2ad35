// What the buildings' screens can do though no button of theirs leads there, and their lessons.
#include "engine/core/store.h"
#include "engine/engine.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_TownHall.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_Garrison.h"
#include "game/ui/city/cityLists.h"
#include "game/ui/city/techCenterMenu.h"
#include "support/Governor.h"
#include "support/numberedTutorial.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// Works the building screens partly by taps and partly by calling their handlers directly, then
// reads the widgets to see what changed. The tests share one tour and one Governor built on it, so
// the tour has to be declared first. The tutorial tests set the player's progress before entering
// a screen and then follow the guide through it. The last test needs no screen and checks only how
// units are ordered. TearDown fails a test whose tour met faults.
class Buildings : public testing::Test {
protected:
    void TearDown() override {
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }

    Tour tour{{.home = "", .pictures = "", .speed = 1}};
    Governor ada{tour};
};

} // namespace

TEST_F(Buildings, TheFactorysTilesMakeRoomAndTurnDeaf) {
    const std::string tiles = "ui_armsfactory:31000/2000/";
    UI_ArmyFactory* factory = UI_ArmyFactory::getInstance();
    // Looks both tiles up anew at each call, so the result is where they stand at that moment:
    // first the one that must stay, then the one that must give way.
    const auto heights = [&] {
        return std::pair{tour.at(tiles + "30101")->pos().y, tour.at(tiles + "30301")->pos().y};
    };
    ada.enter(HUD::ArmyFactory);
    tour.tap(tiles + "30401/1");
    const auto [above, beside] = heights();
    factory->itemsanimation(true);
    // Time for the movement to end before measuring. With the second tile at 400 and a panel 150
    // high, it must stand at 250, and at 400 again once closed.
    tour.run(0.3);
    EXPECT_EQ(heights().first, above);
    EXPECT_NEAR(heights().second, beside - tour.at("ui_armsfactory:31000/20000")->size().h, 0.01);
    factory->itemsanimation(false);
    tour.run(0.2);
    EXPECT_NEAR(heights().second, beside, 0.01);

    factory->SetAllItemTouchNotEnable();
    // The rig's tap tells whether a widget took the touch, which is what is asked here, so a
    // refusal is a result and not a failure.
    EXPECT_FALSE(tour.rig->tap(tour.at(tiles + "30101/1")));
    factory->SetAllItemTouchEnable();
    EXPECT_TRUE(tour.rig->tap(tour.at(tiles + "30101/1")));
}

TEST_F(Buildings, TheTreeShowsHowFarTheCentreReachesAndWhatIsMissing) {
    const std::string tree = "TechCenter_1:10000/1000/10000";
    const auto groundOf = [&](const std::string& block) {
        return View(tour.at(tree + "/" + block + "/4")).as<eng::PictureWidget>()->file();
    };
    ada.enter(HUD::TechCenter);
    // Counted before the tap, so a line drawn by the tap and again by the call would show: from 40
    // children, 41 is right and 42 is one too many.
    const size_t blocks = tour.at(tree)->children().size();
    tour.tap(tree + "/2020204"); // its first level is missing
    techCenterMenu::getInstance()->callback_showdeps();
    EXPECT_EQ(tour.at(tree)->children().size(), blocks + 1) << "one line, drawn once";

    techCenterMenu::getInstance()->resetallblocks();
    // Two blocks with different grounds, so the reset has to judge each block and not paint all
    // alike.
    EXPECT_EQ(groundOf("2020204"), "block/default.png");
    EXPECT_EQ(groundOf("2010305"), "block/locked.png");
}

TEST_F(Buildings, PoliciesAndTownHallLeadToEachOther) {
    UI_Policy* policies = UI_Policy::getInstance();
    // Goes from the chosen policy to its type, so the test need not know which policy of a type is
    // picked first.
    const auto typeShown = [&] { return tables().GetGamePolicyByID(policies->chosenPolicy)->type; };
    policies->showmenubytype(1);
    tour.run(0.6);
    // A touch is two events, and the handler gets them in the order a finger would give them.
    for (const int event : {eng::Began, eng::Ended}) policies->touchreturn(tour.at("ui_policy:100"), event);
    tour.run(1);
    EXPECT_TRUE(tour.shows("ui_townhall") && tour.shows("ui_policy"));
    EXPECT_EQ(typeShown(), 3);

    // The number in the path is not the type: button 3 leads to type 2.
    UI_TownHall::getInstance()->touchbutton(tour.at("ui_policy:1000/200/3"));
    tour.run(0.6);
    EXPECT_EQ(typeShown(), 2);
    // One leave has to close both screens, though one was opened from the other.
    ada.leave();
    EXPECT_FALSE(tour.shows("ui_townhall") || tour.shows("ui_policy"));
}

TEST_F(Buildings, LabelsTakeWhatIsTyped) {
    ada.enter(HUD::Wall);
    ada.tap("ui_wall:30000");
    // Called directly to begin the typing; the text then goes through the rig, and the label puts
    // two dashes before it.
    UI_Garrison::getInstance()->touchlabel();
    tour.rig->type("Welcome");
    tour.rig->enter();
    tour.run(0.2);
    EXPECT_EQ(tour.text("ui_garrison:41000/1000"), "--Welcome");
    ada.leave();

    const std::string sales = "ui_jiaoyihang:85/27/4105/";
    ada.tap("ui_hud:1100");
    ada.tap("ui_jiaoyihang:40");
    ada.tap(sales + "58");
    UI_Trade::getInstance()->touchlabel();
    // More than the field allows: 9999 has to come out as 1000, neither refused nor kept.
    tour.enterNumber(9999);
    EXPECT_EQ(ada.number(sales + "57/4522/3979"), 1000);
}

TEST_F(Buildings, EachTellsANewcomerWhatItIsFor) {
    // Steps must come in the order given. Each is checked while the guide is still open, so it has
    // to be marked by then, and the tap makes way for the next.
    const auto listen = [&](std::initializer_list<int> steps) {
        for (const int step : steps) {
            tour.opens("ui_guide:4533");
            EXPECT_TRUE(self().checkHelpInfo(step)) << step;
            tour.tap("ui_guide:4533");
        }
    };
    // The arrow is looked for before the tap, since it must point at the very widget that leads
    // on.
    const auto follow = [&](const std::string& place) {
        EXPECT_TRUE(tour.shows(place + "/#guidearrow")) << place;
        ada.tap(place);
    };
    hub().restartGame(false);
    ada.atServer([](server::Game&, server::Player& player, server::City&) {
        // Erased between the restart and taking the game up again. Each step listed is asked for
        // below; one left in would already count as seen, and its check would prove nothing.
        for (const int step : {26, 27, 29, 30, 35, 36, 47, 121, 130, 131}) player.hinfo.erase(step);
    });
    tour.takeUp();
    tour.goToCity();
    ada.enter(HUD::Wall);
    listen({35, 36});
    ada.leave();
    ada.tap("ui_hud:1100");
    listen({30});
    ada.leave();
    UI_Policy::getInstance()->showmenubytype(1);
    listen({29});
    ada.leave();

    ada.enter(HUD::Government);
    listen({121});
    ada.tap("ui_shizheng_0:70000");
    listen({27, 47});
    follow("ui_shizheng_0:40000");
    listen({26});
    follow("ui_shizheng_0:10000/3000");
    // No listen call waits for these two, yet they must be marked once both arrows have been
    // followed.
    EXPECT_TRUE(self().checkHelpInfo(130) && self().checkHelpInfo(131));
}

TEST_F(Buildings, TheNumberedTutorialLeavesOnlyItsWidgetInReach) {
    const auto reached = [&](const std::string& place) { return tour.rig->tap(tour.at(place)); };
    const std::string tiles = "ui_armsfactory:31000/2000/", centre = "TechCenter_1:10000/";
    takeUpNumberedTutorial(54);
    ada.enter(HUD::ArmyFactory);
    EXPECT_FALSE(reached(tiles + "30401/1"));
    EXPECT_TRUE(reached(tiles + "30101/1"));
    // Hidden before leaving, because the tutorial holds touches to its own widget.
    UI_Guide::getInstance()->widgets().hide();
    ada.leave();

    takeUpNumberedTutorial(82);
    ada.enter(HUD::TechCenter);
    EXPECT_FALSE(reached(centre + "300"));
    ada.tap(centre + "200");
    EXPECT_FALSE(reached(centre + "1000/20000/2090101"));
    EXPECT_TRUE(reached(centre + "1000/20000/2070101"));
    // Taken up at 82, the guide has moved on to 85 after the screen was entered and two widgets
    // were tapped; the refused taps must not advance it.
    EXPECT_EQ(UI_Guide::getInstance()->getguideid(), 85); // the research button is shown
}

TEST(ArmyInfo, TheMostNumerousComeFirstAndThenTheLowerId) {
    std::vector<armyinfo> units = {{.id = 3, .count = 5}, {.id = 2, .count = 5}, {.id = 9, .count = 70}};
    // Sorts by the type's own comparison. The 70 goes first, and of the two fives id 2 precedes id
    // 3, the reverse of how they were listed, so the tie is truly decided by id.
    std::sort(units.begin(), units.end());
    EXPECT_EQ((std::vector{units[0].id, units[1].id, units[2].id}), (std::vector{9, 2, 3}));
}
