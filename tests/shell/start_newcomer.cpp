/*
 * Plays the newcomer's story in two parts: choosing a side and a name, and coming back later to
 * the talk that leads into the first battle. The story runs on its own clock, so the fixture
 * alternates timed runs with taps, and a wait that no longer fits a scene shows up as a tap that
 * hits nothing. The results are read from the shared player data, the mask and the warnings.
 */
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/start/UI_NewUser.h"
#include "support/Shell.h"

#include <gtest/gtest.h>

namespace {

const std::string box = "ui_questwarning:4111/5218/12", scene = "ui_NewUser:5231";

class Newcomer : public testing::Test {
protected:
    Newcomer() { UI_Warning::getInstance()->LoadWarning(); }
    // Ten frames a second, so the 33 seconds of the opening take 330 frames. Parts of a tenth are
    // cut off.
    void run(double seconds) { shell.rig->step(int(seconds * 10), 0.1); } // in few frames
    void read() {
        ASSERT_TRUE(shell.tap(box));
        run(0.5);
    }
    // An ASSERT that fails in here ends only this helper; the test that called it goes on.
    void comeToTheSides() {
        story.playnewuser();
        run(33);
        read();
        run(9);
        ASSERT_TRUE(shell.tap(scene));
        run(2.2);
    }

    Shell shell;
    UI_NewUser& story = *UI_NewUser::getInstance();
};

} // namespace

TEST_F(Newcomer, ChoosesASideAndASoundName) {
    comeToTheSides();
    ASSERT_TRUE(shell.tap(scene + "/5247"));
    // While the question about the first side is open, the other side can't be touched. Its answer
    // 5302 takes the choice back and 5301 confirms it, so only the second side is kept.
    EXPECT_FALSE(shell.tap(scene + "/5248")) << "the question stands";
    ASSERT_TRUE(shell.tap(scene + "/5253/5302"));
    ASSERT_TRUE(shell.tap(scene + "/5248"));
    ASSERT_TRUE(shell.tap(scene + "/5253/5301"));
    run(3);
    EXPECT_EQ(QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerFaction(), 2);

    const std::string card = scene + "/4500/4649";
    eng::EditBox* name = nullptr;
    for (eng::Node* child : shell.at(card + "/4744")->children())
        if (auto* found = dynamic_cast<eng::EditBox*>(child)) name = found;
    ASSERT_TRUE(name);
    // Refused are an empty name, 7 letters, a space and an accented letter; 5 letters, two Chinese
    // characters, and a digit with an underscore pass.
    const std::pair<const char*, bool> names[] = {{"", false},     {"Seventy", false}, {"a b", false},
                                                  {"Erika", true}, {"将军", true},     {"Ab_9", true},
                                                  {"Ärger", false}};
    for (const auto& [typed, good] : names) {
        name->setText(typed);
        ASSERT_TRUE(shell.tap(card + "/4745")) << typed;
        // A sound name goes on to be checked and puts the mask up; a bad one raises warning 80
        // instead. Exactly one of the two must happen.
        EXPECT_EQ(UI_Mask::getInstance()->isShown(), good) << typed;
        EXPECT_EQ(UI_Warning::getInstance()->isShowing(80), !good) << typed;
        // The mask has to go before the next name, or its check would see the old one.
        UI_Mask::getInstance()->hidemask(1);
        // Gives warning 80 time to disappear, so that it isn't counted against the next name.
        if (!good) run(4);
    }
    story.checkNameCallback(true);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(21));
}

// Who left before the first battle goes on there.
TEST_F(Newcomer, ComesBackToTheGeneral) {
    // Side and name are set directly, in place of the scenes that playact3 skips.
    story.side = 2;
    story.nick = "Erika";
    story.playact3();
    run(0.5);
    for (const char* visitor : {"/5232", "/5252"}) EXPECT_FALSE(shell.shows(scene + visitor));
    const char* const lines[][2] = {{"General of the Axis", "So you are Erika. I have heard much about you."},
                                    {"Adviser", nullptr},
                                    {"General of the Axis", nullptr},
                                    {"Adviser", nullptr}};
    // A null text means that only the speaker is compared. Each line is read away before the next
    // speaker can appear.
    for (const auto& [speaker, text] : lines) {
        EXPECT_EQ(shell.text(box + "/4815"), speaker);
        if (text) {
            EXPECT_EQ(shell.text(box + "/11"), text);
        }
        read();
        run(1.6);
    }
    EXPECT_TRUE(shell.at("ui_combat_field")) << "the first battle begins";
    // Stands in for a battle fought to its end; the story then notes help entry 79 and unloads
    // itself.
    story.fightEnd();
    EXPECT_TRUE(QV7UserDataSys::GetInstance()->GetSelfInfo()->checkHelpInfo(79));
    EXPECT_FALSE(story.isLoaded());
}
