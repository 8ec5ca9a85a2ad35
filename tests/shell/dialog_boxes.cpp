/*
 * Checks the message boxes of UI_Warning and the menu frame of UI_Commonbg by opening them,
 * letting time pass and then looking at and touching widgets by their paths. The box tests cover
 * how each kind looks and closes, how waiting messages are ordered and which are dropped, and
 * where the texts come from. The frame tests cover what lies over, behind and inside it. Boxes are
 * closed again between cases, because one that still stood would hold up the next.
 */
#include "support/Shell.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Warning.h"

#include <gtest/gtest.h>

namespace {

const std::string box = "ui_questwarning:4111/5218/12", text = box + "/11", arrow = box + "/5219",
                  yes = box + "/4816/81", no = box + "/4816/82", dimming = "ui_questwarning:4111/4663";

// Without words, or with a mere blank, the box takes its text from the table under this number.
void ask(int number, int kind, const std::string& words = "") {
    UI_Warning::getInstance()->showMessageBox(number, kind, words, "Adviser", "");
}

} // namespace

TEST(MessageBox, EachKindLooksAndClosesItsWay) {
    Shell shell;
    struct Case {
        int kind;
        bool dims, points, asks;
        std::string answer; // the widget that closes it; "": it goes by itself
    };
    // The notice comes twice, once touched and once left alone, and the question once for each of
    // its buttons.
    for (const auto& [kind, dims, points, asks, answer] :
         {Case{Information, true, true, false, box}, Case{Notice, false, false, false, box},
          Case{Notice, false, false, false, ""}, Case{Question, true, false, true, yes},
          Case{Question, true, false, true, no}}) {
        SCOPED_TRACE("kind " + std::to_string(kind) + " closed by " + answer);
        ask(1000, kind, "Ready?");
        shell.run(0.3);
        EXPECT_TRUE(shell.shows(text));
        EXPECT_EQ(shell.shows(dimming), dims);
        EXPECT_EQ(shell.shows(arrow), points);
        EXPECT_EQ(shell.shows(yes), asks);
        shell.shot("box" + std::to_string(kind));
        if (asks) {
            EXPECT_FALSE(shell.tap(box)) << "only the buttons answer a question";
        }
        if (answer.empty()) {
            // 3.1 seconds after it was asked for, the notice must still stand; the 0.4 seconds
            // below take it to 3.5, when it must be gone. Its time has to run out in between.
            shell.run(2.8);
            EXPECT_TRUE(shell.shows(text));
        } else {
            EXPECT_TRUE(shell.tap(answer));
        }
        shell.run(0.4);
        EXPECT_FALSE(shell.shows(text));
        EXPECT_FALSE(UI_Warning::getInstance()->isShowing(1000));
    }
}

TEST(MessageBox, BoxesComeOneAfterTheOther) {
    Shell shell;
    constexpr int Talk = 105, Lost = 250; // every line of a conversation is shown, and each city that fell
    // A number that is showing or already waiting isn't taken again, so the repeats of 1 and 2 are
    // dropped, as is the unknown kind 7. Talk and Lost are exempt and keep both of their lines.
    ask(1, 1, "first");
    ask(2, 1, "second"); // in the same call
    ask(2, 1, "second again");
    ask(1, 1, "first again");
    ask(0, 7, "of no kind");
    ask(Talk, 1, "talk");
    ask(Talk, 1, "more talk");
    ask(Lost, 1, "Dover");
    ask(Lost, 1, "Calais");
    std::string seen;
    // Eight rounds for seven messages: the last must find no box and add nothing. "third" is asked
    // for after the talk but comes before it, as closemenu() leaves no box standing, while the
    // lines that were waiting survive it.
    for (int i = 0; i < 8; ++i) {
        shell.run(0.3);
        if (shell.shows(text)) seen += shell.text(text) + ", ";
        shell.tap(box);
        if (i == 1) UI_Warning::getInstance()->closemenu(); // a restart of the game
        if (i == 1) ask(3, 1, "third");
        shell.run(0.3);
    }
    EXPECT_EQ(seen, "first, second, third, talk, more talk, Dover, Calais, ");
}

TEST(MessageBox, TextsComeFromTheTableAndFit) {
    Shell shell;
    UI_Warning* boxes = UI_Warning::getInstance();
    boxes->LoadWarning();
    for (const char* lacking : {"", " "}) {
        ask(20, 3, lacking);
        EXPECT_EQ(shell.text(text), boxes->getWarningText(20));
        EXPECT_NE(shell.text(text), "");
        boxes->closemenu();
    }

    ask(9999, 1);
    EXPECT_EQ(shell.text(text), "") << "not what the box before said";
    boxes->closemenu();

    std::string longText;
    // 25 times 15 characters make 375, against a box of fixed size.
    for (int i = 0; i < 25; ++i) longText += "reconnaissance ";
    boxes->showMessageBox(20, 3, longText, std::string(40, 'W'), "");
    shell.run(0.3);
    shell.shot("box-long");
    for (const char* part : {"/11", "/4815"}) {
        const eng::Label* label = shell.label(box + part);
        // Gives the label's own width and leaves the height open, so the result is the height that
        // the wrapped text needs there.
        const eng::Size needed =
            eng::fonts::measure(label->text(), label->font(), label->fontSize(), {label->size().w, 0});
        EXPECT_LE(needed.h, label->size().h) << part;
    }
}

TEST(MessageBox, MarchErrorsHaveMessagesOfTheirOwn) {
    Shell shell;
    UI_Warning* boxes = UI_Warning::getInstance();
    // Pairs of error code and message number. A 0 as message means that no box may open, as for
    // code 0 and for 26, just past the last one listed.
    for (const auto& [code, message] :
         {std::pair{1, 50}, {3, 52}, {13, 7}, {18, 34}, {25, 249}, {0, 0}, {26, 0}}) {
        boxes->showMessageBoxbyErrorList(code);
        EXPECT_EQ(boxes->isShowing(message), message != 0) << code;
        EXPECT_EQ(shell.at("ui_questwarning") != nullptr, message != 0) << code;
        boxes->closemenu();
    }
}

TEST(MenuFrame, ClosesWithTheScreenInItAndDimsPopUps) {
    Shell shell;
    UI_Commonbg* frame = UI_Commonbg::getInstance();
    UI_Info::getInstance()->showinfo(UI_Info::Diamonds);
    ASSERT_TRUE(shell.shows("ui_info"));
    frame->showmenubg(FrameQuest);
    shell.run(0.1);
    EXPECT_FALSE(shell.shows("ui_info")) << "it would lie over the screen";
    shell.shot("frame");
    ASSERT_TRUE(shell.shows("ui_menu_bg:10000/2"));

    auto* popup = eng::make<eng::ImageView>();
    popup->setPos({700, 300});
    popup->setSize({200, 100});
    popup->setZ(3000);
    hub().rootLayer->addWidget(popup);
    eng::Widget* dimming = UI_Commonbg::show3rdmenubg(popup).widget();
    // A second call for the same pop-up must return the dimming it already has, not lay another
    // over it.
    EXPECT_EQ(UI_Commonbg::show3rdmenubg(popup), dimming);
    // The pop-up stands at 700, 300, yet its dimming has to begin at the corner of the screen.
    EXPECT_EQ(dimming->toWorld({0, 0}), (eng::Point{0, 0}));
    EXPECT_FALSE(shell.tap("ui_menu_bg:10000/2")) << "the dimming keeps touches from what lies behind";
    // The dimming has to go with its pop-up, or the tap below would still be stopped.
    popup->detach();

    EXPECT_TRUE(shell.tap("ui_menu_bg:10000/2"));
    EXPECT_FALSE(shell.at("ui_menu_bg"));
}

TEST(MenuFrame, TabsSlideInUntouched) {
    Shell shell;
    const eng::Ptr<eng::ImageView> tab = eng::make<eng::ImageView>();
    tab->setPos({600, 1000});
    tab->setSize({262, 90});
    tab->setTouch(true);
    hub().rootLayer->addWidget(tab);
    UI_Commonbg::getInstance()->TopButtonIn(tab, 1);
    shell.run(0.7);
    EXPECT_EQ(tab->pos(), (eng::Point{600, 1000}));
    EXPECT_FALSE(shell.rig->tap(tab));
    // The tab has reached its place but takes no touches yet. It is off the screen when the rest
    // of the wait runs, and must be touchable all the same once it is back, not stay locked for
    // good.
    tab->detach(); // the screen closes meanwhile
    shell.run(0.2);
    hub().rootLayer->addWidget(tab);
    shell.run(0.1);
    EXPECT_TRUE(shell.rig->tap(tab));
}
