/*
 * Follows quests, day tasks, missions and event tasks from being fulfilled to being paid, with the
 * deeds either played or written straight into the local server. A test mostly opens the window
 * that shows the state, touches a row, collects and compares the display and self() with
 * onServer(). Rows are found by their place in the list, which changes when a quest goes and
 * another comes, so names() tells what stands where. Badges follow with a delay and have to be
 * waited for.
 */
#include "Shopping.h"

#include "game/data/formulas/quests.h"
#include "game/net/CMainLoop.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "support/CityPlayer.h"

using namespace testing;

namespace {

constexpr char Collect[] = "ui_renwu:4434/4446/4494", Progress[] = "ui_renwu:4434/4446/4456";
constexpr int QuestBadge = 4, CampaignBadge = 18, OverlordBadge = 29;

bool isMarked(int kind) { return UI_Remind::getInstance()->isRemindShow(kind); }

struct Quests : Shopping {
    static std::string row(int i) { return "ui_renwu:4434/4444/" + std::to_string(10000 + i); }
    std::vector<std::string> names() {
        std::vector<std::string> all;
        for (int i = 0; tour.rig->at(row(i)); ++i) all.push_back(tour.text(row(i) + "/4447"));
        return all;
    }
    void collect(int i) {
        tour.run(1); // the rows come in
        tour.tap(row(i));
        tour.tap(Collect);
        ada.takeReward();
    }
};

} // namespace

TEST_F(Quests, TheFirstIsDoneInTheCityAndCollected) {
    ada.open(HUD::Quests, "ui_renwu");
    EXPECT_EQ(tour.text(Progress), "(0/1)");
    EXPECT_FALSE(tour.shows(Collect));
    ada.close();

    tour.goToCity();
    CityPlayer builder(tour);
    builder.build(1, 10201, builder.lot(0));
    tour.until([&] { return builder.stands(10201); }, "the dwelling stands");
    const int64_t crop = currentCity()->crop;
    ada.open(HUD::Quests, "ui_renwu");
    EXPECT_EQ(tour.text(Progress), "(1/1)");
    tour.run(1);
    tour.tap(row(0));
    // The quests are asked for before the reward, with the server silent until both requests are
    // made. The older answer mustn't bring the collected quest back.
    tour.server.silent = true;
    hub().DoGetTaskInfo(); // what it tells is older than the reward
    tour.tap(Collect);
    tour.server.silent = false;
    ada.takeReward();
    EXPECT_THAT(names(), ElementsAre("Four Works"));
    EXPECT_THAT(onServer().tasks, ElementsAre(quest::FourWorks));
    // The reward is 200; 5 allows for what the city makes meanwhile.
    EXPECT_NEAR(currentCity()->crop, crop + 200, 5);
}

TEST_F(Quests, WhatIsFulfilledMeanwhileCanBeCollected) {
    // The quest that gets done stands second: were the open list sorted anew, it would jump to the
    // top.
    ada.arrange([](Game&, Player& player, City&) { player.tasks = {quest::FourWorks, quest::First}; });
    tour.goToCity();
    CityPlayer builder(tour);
    builder.build(1, 10201, builder.lot(0));
    ada.open(HUD::Quests, "ui_renwu");
    ada.tapAndWait(row(1));
    EXPECT_FALSE(tour.shows(Collect));
    tour.until([&] { return tour.shows(Collect); }, "the roof is done");
    EXPECT_EQ(tour.text(Progress), "(1/1)");
    EXPECT_THAT(names(), ElementsAre("Four Works", "A Roof"));
    EXPECT_FALSE(tour.shows(row(1) + "/4491")) << "the list stays as he reads it";
    collect(1);
    EXPECT_THAT(names(), ElementsAre("Four Works"));
}

TEST_F(Quests, ThoseThatAreDoneComeFirstAndOneOpensTheCampaign) {
    ada.arrange([](Game& game, Player& player, City& city) {
        player.tasks = {quest::First, quest::OpensCampaign, quest::FourWorks, 1};
        // The building and the 50 men fulfil two of the four, which then stand before the others
        // in spite of their order in tasks.
        city.blist.push_back({game.world.newId(), 10701, 760, 700});
        city.armies[30101] = 50;
    });
    ada.open(HUD::Quests, "ui_renwu");
    EXPECT_THAT(names(), ElementsAre("First Company", "To the Front", "A Roof", "Four Works"));
    collect(1);
    EXPECT_EQ(self().getBattleState(10101), 2);
    EXPECT_TRUE(isMarked(CampaignBadge));
    EXPECT_THAT(onServer().tasks, Contains(286)); // so it is open at the next log-in too
}

TEST_F(Quests, ALandThatWasJustWonCounts) {
    tour.server.with("Ada", [](Game& game, Player& player) {
        const City& city = *game.city(player, player.uccid);
        player.tasks = {quest::AWildLand};
        // The land is given on the server, without a word to the client, so opening the window has
        // to bring the news.
        game.claim(city.map, city.cell + 3, city);
    });
    ada.open(HUD::Quests, "ui_renwu");
    EXPECT_TRUE(tour.shows(Collect));
}

TEST_F(Quests, NoRowOfALongListStaysBehind) {
    ada.arrange([](Game&, Player& player, City&) { player.tasks.assign(70, quest::FourWorks); });
    ada.open(HUD::Quests, "ui_renwu");
    EXPECT_EQ(names().size(), 70);
    tour.tap("ui_renwu:3");
    // After the change of tab, row 0, row 65 of 0 to 69 and the details beside them must be gone.
    EXPECT_FALSE(tour.rig->at(row(0)) || tour.rig->at(row(65)) || tour.shows("ui_renwu:4434/4446"));
}

TEST_F(Quests, TheDaysTasksComeAgainTheNextDay) {
    // Leaves the window open, so it has to be closed before the next call.
    const auto waiting = [&] {
        ada.open(HUD::Quests, "ui_renwu");
        tour.tap("ui_renwu:1");
        std::vector<int> tasks;
        for (const auto& [task, state] : UI_Quest::getInstance()->dayTaskProgress)
            if (state == UI_Quest::RewardWaits) tasks.push_back(task);
        return tasks;
    };
    tour.until([] { return isMarked(QuestBadge); }, "the judge points at the quests", 7);
    // On the first day 272 and 277 wait; a day later 272 is back and 278 has come.
    EXPECT_THAT(waiting(), ElementsAre(272, 277));
    tour.tap(row(1));
    tour.leave(30);
    tour.run(5);
    EXPECT_TRUE(tour.shows(Collect)) << "after a log-in too";
    collect(0);
    collect(1);
    ada.close();
    EXPECT_THAT(waiting(), IsEmpty());
    ada.close();
    tour.run(7);
    EXPECT_FALSE(isMarked(QuestBadge));

    const int64_t diamonds = onServer().money();
    stayAway(1);
    EXPECT_THAT(waiting(), ElementsAre(272, 278));
    // The third row is the second day in a row. The first day was paid before diamonds was read
    // again, so just 20 are added.
    collect(2);
    EXPECT_EQ(self().getPlayerMoney(), diamonds + 20);
}

TEST_F(Quests, ALaterDayInARowTakesTheSkippedOnesWithIt) {
    const int64_t diamonds = onServer().money();
    stayAway(1);
    ada.open(HUD::Quests, "ui_renwu");
    tour.tap("ui_renwu:1");
    collect(0); // today's orders
    // The first day was never collected. Taking the second settles it as well: its row has nothing
    // left to collect and the badge goes.
    collect(2); // the second day
    EXPECT_EQ(self().getPlayerMoney(), diamonds + 10 + 20);
    tour.tap(row(1));
    EXPECT_FALSE(tour.shows(Collect));
    EXPECT_FALSE(isMarked(QuestBadge));
}

TEST_F(Quests, TwoMissionsAreCollectedInOneVisit) {
    tour.server.with("Ada", [](Game& game, Player& player) {
        const City& city = *game.city(player, player.uccid);
        // Two more lands and ten battles won fulfil both missions at once, without a march.
        for (int away : {3, 4}) game.claim(city.map, city.cell + away, city);
        player.did(server::Deed::BattleWon, 10);
    });
    tour.until([] { return isMarked(OverlordBadge); }, "the heartbeat tells of the missions", 25);
    ada.open(HUD::Overlord, "ui_bawang");
    constexpr char Take[] = "ui_bawang:22222/4000/10", Taken[] = "ui_bawang:22222/4000/20";
    tour.tap("ui_bawang:100000/10002");
    EXPECT_FALSE(tour.shows(Take) || tour.shows(Taken)); // not its turn
    tour.tap("ui_bawang:22222/5000");
    for (const char* mission : {"ui_bawang:100000/10001", "ui_bawang:100000/10002"}) {
        tour.tap(mission);
        ada.tapAndWait(Take, 1);
        tour.tap(mission);
        EXPECT_FALSE(tour.shows("ui_bawang:22222")) << "while it lights up";
        // The lighting up has to be over before the next mission is touched.
        tour.run(4.5);
    }
    EXPECT_EQ(View(tour.at("ui_bawang:7418/1002")).as<eng::LoadingBar>()->percent(), 100);
    EXPECT_FALSE(isMarked(OverlordBadge));
    EXPECT_THAT(onServer().items, IsSupersetOf({Pair(300401, 10), Pair(300300, 3)}));
}

TEST_F(Quests, AnEventsTasksArePaidOnceOrAgainAndAgain) {
    const std::string tasks = "ui_huodong:5757/20000";
    // Opens the tasks if they aren't there yet, touches the row, so that button 9000 then acts on
    // it, and gives its count and its state in one text.
    const auto standing = [&](int task) {
        if (!tour.shows(tasks)) ada.tapAndWait("ui_huodong:60000/20", 2);
        const std::string row = tasks + "/5905/" + std::to_string(task);
        tour.tap(row);
        return tour.text(row + "/50") + " " + tour.text(row + "/40");
    };
    ada.arrange([](Game& game, Player& player, City& city) {
        player.did(server::Deed::BattleWon, 7);
        // Due at once, so the 230 men are trained by the time the events are opened.
        city.tlist.push_back({.tftime = game.now(), .ttype = TimerTrain, .tpara1 = 30101, .tpara2 = 230});
    });
    ada.open(HUD::Events, "ui_huodong");
    EXPECT_EQ(standing(10001), "(0/10) Under way");
    tour.tap(tasks + "/9000");
    tour.hears(msg::TaskUnfinished);
    // The first task is paid once and stays at (3/3). The second starts again: 230 men are two
    // full hundreds, paid with 2 pieces, and 30 count toward the next.
    for (const auto& [task, before, after] : {std::tuple{10000, "(3/3) Finished", "(3/3) Claimed"},
                                              {10002, "(100/100) Finished", "(30/100) Under way"}}) {
        EXPECT_EQ(standing(task), before);
        tour.tap(tasks + "/9000");
        ada.takeReward();
        EXPECT_EQ(standing(task), after);
    }
    EXPECT_EQ(self().itemCounts[300401], 5 + 3);
    EXPECT_EQ(self().itemCounts[300501], 2) << "one touch pays for every hundred";
}

TEST_F(Quests, NewNoticesShowOldestFirstAndOnce) {
    tour.server.with([](Game& game) {
        // Stored with the later one first, so the order shown has to come from the times.
        game.world.bulletins = {{"Newer", "", "", game.now() + 120'000}, {"Older", "", "", game.now()}};
    });
    hub().DoRefreshNotice();
    tour.run(1.5);
    ada.open(HUD::Notice, "ui_Notice");
    for (const char* title : {"Older", "Newer"}) {
        EXPECT_EQ(tour.text("ui_Notice:30000/10"), title);
        tour.tap("ui_Notice:30000/50");
    }
    // The server still has both notices, but they have been read and mustn't come up again.
    hub().DoRefreshNotice();
    tour.run(2);
    EXPECT_FALSE(tour.shows("ui_Notice") || tour.shows("ui_hud:4800"));
}
