/*
 * Tests the pop-ups that take the player's input or report results to him: number pad, diamond
 * question, rewards and information pages. Each is opened through its single instance, worked by
 * touches or key names, and judged by its labels, its place on the screen or the value it hands
 * back. Since the instances are shared, cases in a loop close the pop-up before the next one opens
 * it.
 */
#include "support/Display.h"

#include "engine/ui/TouchRouter.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/dialogs/UI_Warning.h"

#include <gtest/gtest.h>
#include <sstream>

TEST(NumberPad, TypesBetweenItsLimits) {
    Shell shell;
    struct Case {
        int64_t min, max;
        std::string keys; // by their tags
        std::string typed, given;
    };
    // The maximum holds while typing, the minimum only on closing: 789 turns into 500 at once, but
    // a cleared pad shows 0 and gives 1. Key 16 adds six zeros, so 3 becomes 3000000; five of them
    // after a 9 would pass the range of int64_t and must stop at its maximum, not wrap around.
    // Deleting more digits than there are does no harm.
    for (const Case& c :
         {Case{0, 500, "7 8 9", "500", "500"},
          {0, 10000000, "3 16", "3000000", "3000000"},
          {0, 10000000, "3 16 15", "10000000", "10000000"},
          {0, INT64_MAX, "9 16 16 16 16 16", std::to_string(INT64_MAX), std::to_string(INT64_MAX)},
          {1, 99, "4 14", "0", "1"},
          {5, 99, "13 11", "9", "9"},
          {0, 99, "7 11 11 10 6", "6", "6"}}) {
        const eng::Ptr<eng::Label> label = eng::make<eng::Label>();
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(label, nullptr, c.max, c.min);
        shell.run(0.3);
        std::istringstream keys(c.keys);
        for (std::string key; keys >> key;) EXPECT_TRUE(shell.tap("ui_numberpad:10000/" + key));
        EXPECT_EQ(shell.text("ui_numberpad:10000/20000/2"), c.typed) << c.keys;
        shell.shot("pad");
        EXPECT_TRUE(shell.tap("ui_numberpad:10000/12"));
        EXPECT_FALSE(shell.tap("ui_numberpad:10000/9")) << "closing";
        shell.run(0.3);
        EXPECT_FALSE(shell.at("ui_numberpad"));
        EXPECT_EQ(label->text(), c.given) << c.keys;
    }
    const eng::Ptr<eng::Label> label = eng::make<eng::Label>();
    label->setText("before");
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(label, nullptr, 9, 0);
    // Closed this way and not by key 12, the pad must leave the label as it was.
    UI_NumberPad::getInstance()->closemenu(); // with all pop-ups
    shell.run(0.5);
    EXPECT_EQ(label->text(), "before");
}

// By the names of its keys, as a keyboard presses them.
TEST(NumberPad, IsTypedOnWithAKeyboard) {
    Shell shell;
    const eng::Ptr<eng::Label> label = eng::make<eng::Label>();
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(label, nullptr, 999, 0);
    shell.run(0.3);
    // The pad goes through 4, 47, 4 and 42 before return hands the number over.
    for (const char* key : {"4", "7", "backspace", "2", "return"}) EXPECT_TRUE(eng::pressNamed(key)) << key;
    shell.run(0.3);
    EXPECT_EQ(label->text(), "42");
    EXPECT_FALSE(eng::pressNamed("return")) << "it is closed";
}

TEST(Diamonds, AreSpentOnlyWhenThePlayerAgrees) {
    Shell shell;
    self().setPlayerMoney(100);
    self().setPlayerBindingMoney(30);
    UI_DiamondConfirm* question = UI_DiamondConfirm::getInstance();
    const std::string panel = "ui_diamondsure:10000";
    int spent = 0;
    const auto spend = [&](int cost) {
        // The callback may run only at a later tap, after spend() has returned, so it holds its
        // own copy of cost. spent belongs to the test and lives on.
        question->showConfirm([&spent, cost] { spent += cost; }, cost);
        shell.run(0.1);
        return std::exchange(spent, 0);
    };

    EXPECT_EQ(spend(100), 0);
    // The bound 30 go first and the other 70 make up the rest. They are part of the 100 and not on
    // top of it, which is why a cost of 101 is refused below.
    EXPECT_EQ(shell.text(panel + "/1000") + "+" + shell.text(panel + "/2000"), "30+70");
    shell.shot("diamonds");
    EXPECT_TRUE(shell.tap(panel + "/5000"));
    EXPECT_EQ(std::exchange(spent, 0), 100);
    EXPECT_FALSE(shell.at(panel));

    EXPECT_EQ(spend(20), 0);
    EXPECT_EQ(shell.text(panel + "/1000") + "+" + shell.text(panel + "/2000"), "20+0");
    EXPECT_TRUE(shell.tap(panel + "/7000")); // don't ask again
    EXPECT_TRUE(shell.tap(panel + "/6000")); // but not this time
    EXPECT_EQ(spent, 0);
    // The choice not to be asked again holds although that purchase was declined.
    EXPECT_EQ(spend(20), 20) << "without a question";
    EXPECT_EQ(spend(101), 0);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(6));
}

TEST(Rewards, EachHasAPlaceOfItsOwnOnTheScreen) {
    Shell shell;
    const eng::Rect screen{0, 0, 1920, 1080};
    // Turns two opposite corners into world coordinates, so that boxes with different parents can
    // be compared.
    const auto boxOf = [](eng::Node* node) {
        const eng::Point low = node->toWorld({0, 0}), high = node->toWorld({node->size().w, node->size().h});
        return eng::Rect{low.x, low.y, high.x - low.x, high.y - low.y};
    };
    const auto inside = [](const eng::Rect& a, const eng::Rect& b) {
        return a.x >= b.x && a.y >= b.y && a.x + a.w <= b.x + b.w && a.y + a.h <= b.y + b.h;
    };
    for (int count : {1, 5, 6, 7, 11, 12, 14, 30}) {
        SCOPED_TRACE(count);
        UI_Reward::getInstance()->ShowResourceAndEquipReward(std::vector<UI_Reward::RewardInfo>(
            size_t(count), {UI_Reward::RewardInfo::Resource, UI_Reward::Steel, 7}));
        UI_Reward::getInstance()->ShowResourceAndEquipReward({}); // comes too late
        shell.run(0.5);
        shell.shot("rewards-" + std::to_string(count));
        EXPECT_TRUE(inside(boxOf(shell.at("ui_jiangli:4000")), screen));
        // Starts with two other widgets of the panel, which the entries must not cover either.
        // Each entry is then compared with all before it, so every pair is checked once.
        std::vector<eng::Rect> taken{boxOf(shell.at("ui_jiangli:4000/2000")),
                                     boxOf(shell.at("ui_jiangli:4000/3000"))};
        for (int i = 0; i < count; ++i) {
            const std::string entry = "ui_jiangli:4000/1000/" + std::to_string(20000 + i);
            // Stops the test here if the entry is missing, since boxOf() would follow a null
            // pointer.
            ASSERT_TRUE(shell.at(entry)) << i;
            EXPECT_EQ(shell.text(entry + "/20/1"), "*7");
            const eng::Rect box = boxOf(shell.at(entry + "/10"));
            for (const eng::Rect& other : taken) EXPECT_FALSE(box.meets(other)) << i;
            EXPECT_TRUE(inside(box, boxOf(shell.at("ui_jiangli:4000")))) << i;
            taken.push_back(box);
        }
        EXPECT_TRUE(shell.tap("ui_jiangli:4000/3000"));
    }
    EXPECT_FALSE(shell.at("ui_jiangli"));
}

TEST(Information, ShowsGainsLossesAndPagesOfTheHandbook) {
    Shell shell;
    QV7GameDataSys::GetInstance()->InitGameData();
    auto city = std::make_unique<UserCity>();
    // The city becomes the current one, and it and its officer are stored under the ids that refer
    // to them, 5 and 9.
    city->id = self().currentCityId = 5;
    auto officer = std::make_unique<UserOfficer>();
    officer->level = 2;
    city->officerIdList.push_back(9);
    QV7UserDataSys::GetInstance()->InsertUserOfficerByID(9, std::move(officer));
    QV7UserDataSys::GetInstance()->InsertUserCityByID(5, std::move(city));

    UI_Info* info = UI_Info::getInstance();
    info->showinfo(UI_Info::Production);
    shell.run(0.4);
    shell.shot("production");
    EXPECT_EQ(shell.text("ui_info:2000/5"), "- 40");
    EXPECT_TRUE(shell.rig->tap(shell.at("ui_info"))) << "a touch anywhere closes it";
    EXPECT_FALSE(shell.at("ui_info"));

    info->showinfo(34);
    shell.run(0.4);
    shell.shot("handbook");
    const eng::Label* words = shell.label("ui_info:1/#words");
    // Measured at size 40 whatever the label uses, so words that fit only in smaller type fail.
    EXPECT_LE(eng::fonts::measure(words->text(), words->font(), 40, {words->size().w, 0}).h, words->size().h);
    // Page 34 is still open, so an unknown number must also take down what is showing.
    info->showinfo(987654); // no such page
    EXPECT_FALSE(shell.at("ui_info"));
}
