/*
 * Walks through the two tutorials, the named steps of UI_NewGuide and the numbered ones of
 * UI_Guide, and checks what they show, what they store and what they report. Progress lives in
 * more than one place: in flags in memory, in the device's store and, by way of dataCalls, on the
 * server. The tests therefore set the store or the hook before they start the guide, and compare
 * these places afterwards.
 */
#include "support/Shell.h"

#include "game/data/DataCalls.h"
#include "game/data/QV7GameDataSys.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/UI_NewGuide.h"

#include <gtest/gtest.h>

TEST(Tutorial, StepsFollowEachOtherAndAreRemembered) {
    Shell shell;
    std::string sent;
    // Takes the place of the call to the server. It writes into a local string, so the hook is
    // reset before the test ends, or a later call would reach a string that is gone.
    dataCalls.sendHelpInfo = [&](const std::list<int>& ids) {
        for (int id : ids) sent += std::to_string(id) + " ";
    };
    UI_NewGuide* guide = UI_NewGuide::getInstance();
    const std::string speech = "ui_guide:4533";

    guide->showNewGuide("guide57"); // only after guide20
    EXPECT_FALSE(shell.at("ui_guide"));

    guide->showNewGuide("guide1");
    EXPECT_FALSE(shell.shows(speech));
    // Only guide1 was asked for; each touch on the speech has to bring the next step by itself.
    for (const char* step : {"guide1", "guide2", "guide44"}) {
        shell.run(0.4);
        ASSERT_TRUE(shell.shows(speech)) << step;
        EXPECT_TRUE(guide->getMGuideFlag(step));
        shell.shot(step);
        EXPECT_TRUE(shell.tap(speech));
        // Its result isn't checked: the point is that a touch between two speeches doesn't skip
        // one, which would fail the next round.
        shell.tap("ui_guide:5519"); // before the next words are there
    }
    shell.run(0.4);
    EXPECT_FALSE(shell.shows(speech));
    EXPECT_FALSE(shell.shows("ui_guide:5519")) << "the game can be touched again";
    guide->showNewGuide("guide105");
    shell.run(0.4);
    shell.shot("guide105");
    EXPECT_EQ(sent, "1 2 44 ") << "the server isn't told of the simulated fight";
    dataCalls = {};
}

TEST(Tutorial, ReadsTheStepsThatTheDeviceRemembers) {
    Shell shell;
    UI_NewGuide* guide = UI_NewGuide::getInstance();
    // The two disagree on purpose: guide8 is set in memory alone, guide7 in the store alone. After
    // loading, the store has won both ways.
    guide->localFlags["guide8"] = true;
    eng::store::setBool("guide7", true);
    guide->LoadAllFlag();
    EXPECT_TRUE(guide->localFlags.at("guide7"));
    EXPECT_FALSE(guide->localFlags.at("guide8"));
}

TEST(Tutorial, ArrowsPointAtWidgetsUntilTheseAreTouched) {
    Shell shell;
    UI_NewGuide* guide = UI_NewGuide::getInstance();
    const auto button = [](float x, float y) {
        auto* made = eng::make<eng::Button>();
        made->load("ui_kit/hud.png");
        made->setPos({x, y});
        hub().rootLayer->addWidget(made);
        return made;
    };
    eng::Widget *upperRight = button(1800, 900), *lowerLeft = button(100, 200);
    guide->showGuideArrow(upperRight, "guide14");
    // Asking twice must not add a second arrow, hence the single child below.
    guide->showGuideArrow(upperRight, "guide14");
    guide->showGuideArrow(lowerLeft, "guide34");
    shell.run(0.2);
    shell.shot("arrows");
    ASSERT_EQ(upperRight->children().size(), 1u);
    const eng::Node *left = upperRight->children()[0], *right = lowerLeft->children()[0];
    // The arrow turns with the room there is: 225 degrees and to the left of a widget near the
    // right edge, 45 degrees and above one at the lower left.
    EXPECT_EQ(left->rotation(), 225);
    EXPECT_EQ(right->rotation(), 45);
    EXPECT_LT(left->worldPos().x, 1800);
    EXPECT_GT(right->worldPos().y, 200);

    guide->GuideArrowIsClicked(upperRight, "guide34"); // that one is elsewhere
    guide->GuideArrowIsClicked(upperRight, "guide14");
    EXPECT_TRUE(upperRight->children().empty());
    EXPECT_TRUE(guide->getMGuideFlag("guide14"));
}

TEST(NumberedTutorial, PointsAtOneWidgetAfterTheOther) {
    Shell shell;
    QV7GameDataSys::GetInstance()->InitGameData();
    eng::store::setInt("guardid", 1);
    auto* button = eng::make<eng::Button>();
    button->load("ui_kit/hud.png");
    button->setPos({400, 300});
    hub().rootLayer->addWidget(button);

    UI_Guide* guide = UI_Guide::getInstance();
    guide->setguidemodeflag();
    ASSERT_TRUE(guide->isguiding());
    guide->showguide(button);
    shell.run(0.2);
    shell.shot("numbered");
    EXPECT_TRUE(shell.rig->tap(button));
    EXPECT_TRUE(shell.shows("ui_guide:1000/1021/1020")) << "a hand on the side where there is room";
    while (guide->getguideid() < 88) guide->finishguide();
    EXPECT_EQ(eng::store::getInt("guardid"), 88);
    // Step 88 is the last: finishing it shows message 92, sets the stored number back to 0 and
    // takes the guide away.
    guide->finishguide();
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(92));
    EXPECT_EQ(eng::store::getInt("guardid"), 0);
    EXPECT_FALSE(shell.shows("ui_guide"));
}

TEST(NumberedTutorial, IsNotTakenUpAgain) {
    Shell shell;
    eng::store::setInt("guardid", 37);
    UI_Guide* guide = UI_Guide::getInstance();
    EXPECT_TRUE(guide->getfailflag());
    EXPECT_FALSE(guide->isguiding());
    // The default of 1 tells a stored 0 from a missing entry, which would give 1.
    EXPECT_EQ(eng::store::getInt("guardid", 1), 0);
    EXPECT_FALSE(shell.at("ui_guide"));
}
