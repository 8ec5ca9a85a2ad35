/*
 * Plays a visit to the topics board: listing, sorting, paging, voting and writing a topic. No
 * server answers here, so the tests put topics into the user data themselves and call the board's
 * refresh method where an answer would have arrived. Requests are taken from the recorder after
 * each step, which also shows that a repeated action sends nothing more.
 */
#include "support/Display.h"

#include "game/data/UserVote.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"

#include <gtest/gtest.h>

namespace {

void addTopics(int count) {
    for (int i = 1; i <= count; ++i) {
        auto topic = std::make_unique<UserVote>();
        topic->id = i;
        topic->title = "Topic " + std::to_string(i);
        topic->time = 1700000000000 + std::min(i, 44); // the last two at once
        topic->voted = false;
        QV7UserDataSys::GetInstance()->InsertUserVoteByID(i, std::move(topic));
    }
}

} // namespace

TEST(Topics, ListsPagesAndVotes) {
    Display game;
    addTopics(45);
    UI_FAQ* board = UI_FAQ::getInstance();
    board->showFAQ();
    game.tap("ui_FAQ_0:1010");
    game.run(0.5);
    auto* list = dynamic_cast<eng::ScrollView*>(game.at("ui_FAQ_0:10000/1000"));
    const auto title = [&](size_t row) { return list->children().at(row)->child<eng::Label>(1)->text(); };
    ASSERT_EQ(list->children().size(), 45u);
    // Topics 44 and 45 share a time and may come in either order, so row 2 is the first whose
    // content is certain.
    EXPECT_EQ(title(2), "Topic 43") << "the newest first";
    EXPECT_TRUE(game.tap("ui_FAQ_0:200"));
    EXPECT_EQ(title(0), "Topic 1");

    // Pulling the list up asks for the next page, once until it is here.
    game.asked();
    list->toBottom();
    for (int pull = 0; pull < 2; ++pull) {
        game.rig->down(0, {1100, 500});
        // The finger travels from 500 to 240 with a frame after each move, which makes it a drag
        // and not a tap. The second pull comes before any answer and must not ask again.
        for (float y = 480; y > 200; y -= 40) game.rig->move(0, {1100, y}), game.rig->step();
        game.rig->up(0);
        game.run(0.5);
    }
    const Json::Value request = game.server.request();
    EXPECT_EQ(request["CMD_ID"], 135);
    EXPECT_EQ(request["CMD_BODY"]["page"], 2);
    EXPECT_EQ(game.asked(), "");

    // A topic opens when its detail has come, and takes one vote.
    list->toTop();
    game.run(0.1);
    EXPECT_TRUE(game.rig->tap(static_cast<eng::Widget*>(list->children()[0])));
    EXPECT_EQ(game.asked(), "136:0 ");
    // Stands in for the answer: the detail is filled in, the mask that swallowed the tap is
    // lifted, and the board is told to show it.
    UserVote* topic = QV7UserDataSys::GetInstance()->GetUserVoteByID(1);
    topic->agrees = 12;
    EXPECT_FALSE(game.tap("ui_FAQ_0:10000/500")) << "nothing else until then";
    UI_Mask::getInstance()->hidemask(1);
    board->OnRefreshVoteDetail();
    game.run(0.5);
    EXPECT_EQ(game.text("ui_FAQ_vote:10000/200/1"), "12");
    EXPECT_TRUE(game.tap("ui_FAQ_vote:10000/200/10"));
    EXPECT_EQ(game.asked(), "137:0 ");
    EXPECT_TRUE(game.tap("ui_FAQ_vote:10000/200/20"));
    EXPECT_EQ(game.asked(), "");
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(134));
}

TEST(Topics, ANewOneNeedsHonourAndAShortTitle) {
    Display game;
    UI_FAQ::getInstance()->showFAQ();
    game.tap("ui_FAQ_0:1010");
    game.run(0.5);
    const std::string form = "ui_FAQ_0:10000/3000";
    // One point below the limit: 99999 is refused with box 130, 100000 opens the form.
    self().setPlayerHoner(99999);
    game.tap("ui_FAQ_0:10000/500");
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(130));
    EXPECT_FALSE(game.shows(form));
    UI_Warning::getInstance()->closemenu();

    self().setPlayerHoner(100000);
    game.tap("ui_FAQ_0:10000/500");
    game.run(0.5);
    ASSERT_TRUE(game.tap(form + "/2"));
    // Thirty of the widest letters do not fit the 480 points allowed at size 40, so the title is
    // sent shortened.
    game.rig->type(std::string(30, 'W'));
    game.run(0.1);
    ASSERT_TRUE(game.tap(form + "/10000/2"));
    game.rig->type("Winter is no excuse.");
    game.run(0.1);
    EXPECT_EQ(game.text(form + "/10000/2"), "Winter is no excuse.");
    game.asked();
    ASSERT_TRUE(game.tap(form + "/10"));
    const Json::Value sent = game.server.request()["CMD_BODY"];
    const std::string title = sent["tt"].asString();
    EXPECT_LT(title.size(), 30u);
    EXPECT_LE(eng::fonts::measure(title, "Helvetica", 40, {}).w, 480);
    EXPECT_EQ(sent["ct"], "Winter is no excuse.");
}
