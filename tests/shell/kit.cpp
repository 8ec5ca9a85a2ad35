/*
 * Checks what the dialogues are built on: handles to widgets, list rows, labels that fit their
 * area, orders to the server, message boxes and the restart. Boxes appear one after another and
 * orders wait for hub().game->ready, so the tests let time run between steps before they look at
 * what is shown or sent.
 */
#include "game/ui/kit/kit.h"
#include "base/JsonView.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/sidePicture.h"
#include "support/Display.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

static const std::string Box = "ui_questwarning:4111/5218/12";

TEST(View, DoesNothingOnceItsWidgetIsGoneAndNamesAWrongTagOnce) {
    Shell shell;
    View panel = View(eng::ui::load("ui_diamondsure.json"))[10000];
    shell.rig->log();
    // The missing tag is named once for both rounds, and the children looked up below it are not
    // named at all.
    for (int twice : {1, 2}) panel[77][twice].text("nobody reads this").onTap([] {});
    // Tag 5000 exists but is a Button, so the wrong type is reported, under the widget's name
    // instead of its tag.
    panel[5000].percent(5);
    EXPECT_THAT(shell.rig->takeMissing(),
                ElementsAre("ui_diamondsure.json: /10000/77 is missing",
                            "ui_diamondsure.json: /10000/#return is a Button and no LoadingBar"));

    shell.run(0.1); // nobody holds the tree
    EXPECT_FALSE(panel);
    bool played = false;
    // A handle whose widget has gone ignores the whole chain: the action is not run, and nothing
    // is reported as missing.
    panel[78].text(1)->play(eng::act::call([&] { played = true; }));
    shell.run(0.1);
    EXPECT_FALSE(played);
    EXPECT_THAT(shell.rig->takeMissing(), IsEmpty());
}

TEST(Rows, StandAsTheLayoutSaysAndLeaveOtherChildrenAlone) {
    Shell shell;
    const struct {
        eng::ScrollView::Dir dir;
        int columns;
        eng::Point last; // lower left corner of the fifth row
        // A row is 80 by 50 with gaps of 10 and 4, so columns are 90 apart. With three columns the
        // fifth row is the second of the second line, at 7 + 90, and two lines need 2 * 50 + 4 =
        // 104. Sideways with two to a column it opens the third column, at 2 * 90, and the width
        // is 3 * 80 + 2 * 10 = 260.
        eng::Size inner;
    } cases[] = {{eng::ScrollView::Vertical, 1, {7, 0}, {200, 5 * 50 + 4 * 4}},
                 {eng::ScrollView::Vertical, 3, {7 + 90, 0}, {200, 104}},
                 {eng::ScrollView::Horizontal, 1, {4 * 90, 30}, {440, 100}},
                 {eng::ScrollView::Horizontal, 2, {2 * 90, 30}, {260, 100}}};
    for (const auto& each : cases) {
        auto *page = eng::make<eng::Layout>(), *model = eng::make<eng::Layout>(),
             *empty = eng::make<eng::Layout>();
        auto* list = eng::make<eng::ScrollView>();
        empty->setName("empty");
        page->addChild(empty);
        page->addChild(list);
        list->setSize({200, 100});
        list->setDir(each.dir);
        // Not a row: its tag is outside those counted from 100, and it must be the one child left
        // after the empty fill.
        list->addChild(eng::make<eng::Layout>(), 0, 555);
        model->setSize({80, 50});
        model->setPos({7, 30});
        model->setColumns(each.columns);
        model->setApart({10, 4});

        Rows rows(list, model, 100);
        // The shorter second fill must take away the four rows too many.
        for (int count : {9, 5}) rows.fill(count, [](View, int) {});
        EXPECT_EQ(rows[4], View(list)[104]);
        EXPECT_EQ(rows[4]->pos(), each.last);
        EXPECT_EQ(list->innerSize(), each.inner);
        EXPECT_FALSE(empty->visible());
        rows.fill(std::vector<int>(), [](View, int) {});
        EXPECT_EQ(list->children().size(), 1u);
        EXPECT_TRUE(empty->visible());
    }
}

TEST(Label, ThatMustFitShrinksThenLosesItsEndAndGrowsAgain) {
    Shell shell;
    auto* label = eng::make<eng::Label>();
    label->setFontSize(40);
    label->setArea({200, 50});
    label->setFits(true);
    label->setText("Seventeen letters");
    EXPECT_EQ(label->text(), "Seventeen letters");
    EXPECT_LT(label->fontSize(), 40);
    // Far too long even when shrunk, so the text is cut and ends in an ellipsis. The short name
    // afterwards must start from 40 again, not from the shrunken size.
    label->setText(std::string(500, 'W'));
    EXPECT_THAT(label->text(), testing::EndsWith("W…"));
    EXPECT_LE(eng::fonts::measure(label->text(), label->font(), label->fontSize(), {200, 0}).h, 50);
    label->setText("Ada");
    EXPECT_EQ(label->fontSize(), 40);
}

TEST(Order, WaitsForTheGateAndLeavesNoMaskWithoutARequest) {
    Display game;
    const auto build = [] { return hub().DoBuildBuilding(2001, 10201, 0, 0, 0, 0, false); };
    const auto masked = [] { return UI_Mask::getInstance()->isShown(); };
    game.asked();
    order(build);
    // The first order has closed the gate, so this one waits and goes out when ready is set again.
    order(build);
    EXPECT_EQ(game.asked(), "31:0 ");
    UI_Mask::getInstance()->hidemask(1); // the first one's answer
    hub().game->ready = true;
    game.run(1);
    EXPECT_EQ(game.asked(), "31:0 ");
    EXPECT_TRUE(masked());

    // The gate stays closed this time. The waiting order is given up unsent, its mask is lifted,
    // and the box speaks of the earlier order, whose outcome is unknown.
    order(build); // and that answer never comes
    game.run(3.6);
    EXPECT_EQ(game.asked(), "");
    EXPECT_FALSE(masked());
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::NoAnswer));
    EXPECT_EQ(game.text(Box + "/11"), text("quest", "orderunknown")) << "it went out";
}

TEST(Question, WaitsWithItsOwnSubject) {
    Display game;
    game.asked();
    UI_Warning* boxes = UI_Warning::getInstance();
    boxes->paramLong1 = 7;
    say(msg::AskHire, Question);
    int answered = 0;
    boxes->paramLong1 = 8;
    ask(msg::AskDismiss, [&] { answered = 10; });
    // The same question replaces the action of the one still waiting: had both run, the count
    // would be 11. The hiring question keeps the 7 it was asked with, although paramLong1 is 8 by
    // now.
    ask(msg::AskDismiss, [&] { ++answered; }); // for another officer, whom he has touched since
    for (int box = 0; box < 2; ++box) {
        game.run(0.6);
        EXPECT_TRUE(game.tap(Box + "/4816/81"));
    }
    EXPECT_THAT(writeJson(game.server.request()["CMD_BODY"]),
                testing::ContainsRegex(":7,.*:7[,}]")); // and the player's id
    EXPECT_EQ(game.asked(), "") << "the number's own action";
    EXPECT_EQ(answered, 1);
}

TEST(Restart, ForgetsQuestionsWaitingBoxesTheMaskAndOrdersThatWait) {
    Display game;
    bool ran = false;
    UI_DiamondConfirm::getInstance()->showConfirm([&] { ran = true; }, 1);
    say(msg::Done);
    say(msg::IntroductionTalk, Information);
    hub().game->ready = false;
    order([&] { return ran = true; });
    hub().restartGame(false);
    game.run(5);
    for (const char* layout : {"ui_diamondsure", "ui_questwarning", "ui_mask", "ui_hud"})
        EXPECT_EQ(game.at(layout), nullptr) << layout;

    // A box left waiting from before the restart would come up once this one has gone.
    say(msg::Failed);
    game.run(4);
    EXPECT_FALSE(game.shows(Box)) << "a box of the last player";
    EXPECT_FALSE(ran);
}

TEST(SidePicture, IsThatOfBothSidesInAnOlderPackage) {
    const Shell shell;
    const auto portraits = [] {
        return std::vector{sidePicture("background/adviser"), sidePicture("headbg"), sidePicture("city")};
    };
    self().setPlayerFaction(2);
    EXPECT_THAT(portraits(), ElementsAre("background/adviser2.png", "headbg2.png", "city2.png"));
    // With no search paths the numbered pictures are not found, and each name falls back to its
    // own older file, even city1 for side 2.
    eng::files::setPackage("/");
    eng::files::setPaths({});
    EXPECT_THAT(portraits(), ElementsAre("background/ipad_commander.png", "headbg.png", "city1.png"));
}
