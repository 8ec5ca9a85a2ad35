/*
 * Plays campaign and practice battles by tapping through the game's windows, with a test server
 * behind them. The tour taps, waits and reads the screen, and the player built on it leads through
 * briefing and fight. A campaign battle is first reached, then briefed, and only then fought. The
 * outcome is checked on both sides: in the client's battle states and in the player that the
 * server keeps. The splitting of text for the typewriter is tested without any of this.
 */
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/campaign/progress.h"
#include "game/fight/campaign/typewriter.h"
#include "game/ui/kit/order.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "support/CampaignPlayer.h"

#include <gmock/gmock.h>

using namespace campaign;

namespace {

// The player is built from the tour, so the tour has to stay declared before it. The check in the
// destructor makes a test fail on any fault the tour has counted, whatever the test itself looks
// at.
struct Campaign : testing::Test {
    Campaign() { tour.enterGame(); }
    ~Campaign() override {
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }
    // Asks the server's own player, so that a reward which is merely shown on the screen doesn't
    // count.
    int honour() {
        int earned = 0;
        tour.server.with("Ada", [&](server::Game&, server::Player& ada) { earned = ada.honer; });
        return earned;
    }
    // Casts the const away, so that a test changes the very row that the game reads and not a copy
    // of it. It must be done before the battle uses that row.
    template<class Record> Record& table(const Record* record) { return const_cast<Record&>(*record); }

    Tour tour{{}};
    CampaignPlayer player{tour};
};

// The field that is lost by who walks into it.
TEST_F(Campaign, ABattleIsLostThenWonAndRewardedOnce) {
    constexpr int WhiteField = 20102, StandBy = 1;
    table(tables().GetGameBattleByID(WhiteField)).type = 1; // the next follows at once
    player.reach(WhiteField);
    // Taken before the first fight, because the defeat must add nothing to it and the victory 90,
    // once.
    const int before = honour();
    player.brief(WhiteField);
    tour.tap("ui_battle:3883/6");
    player.hearThemOut();
    player.fightToTheEnd();
    EXPECT_EQ(player.battle().endState, FightLayer::AttackerGone);
    EXPECT_EQ(self().getBattleState(WhiteField), Open);
    EXPECT_EQ(honour(), before);

    // Leads from the report of the defeat straight back to the field, without a second briefing.
    // Only the orders differ now: slots 0 and 2 stand by, and the same battle is won.
    tour.tap("ui_combat_report:50");
    player.awaitField();
    for (int slot : {0, 2}) player.order(slot, StandBy);
    player.fightToTheEnd();
    ASSERT_TRUE(player.battle().won());
    EXPECT_FALSE(tour.shows("ui_combat_report:50"));
    tour.tap("ui_jiangli:4000/3000"); // the reward
    tour.tap("ui_combat_report:40");

    tour.opens("ui_battle");
    tour.run(1);
    EXPECT_EQ(honour() - before, 90);
    EXPECT_EQ(self().getBattleState(WhiteField), Passed);
    EXPECT_EQ(self().getBattleState(WhiteField + 1), Open) << "its briefing shows; it isn't won";
    tour.server.with("Ada",
                     [](server::Game&, server::Player& ada) { EXPECT_EQ(ada.tasks, std::vector{332}); });
}

TEST_F(Campaign, ARestartInMidBattleWinsNothing) {
    player.reach(10101);
    table(tables().GetGameBattleByID(10101)).dialogue.clear(); // straight to the key point
    player.brief(10101);
    tour.tap("ui_battle:3883/6");
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::CampaignKeyPoint); }, "the key point");
    player.hearThemOut();
    hub().restartGame(false);
    // The tour has to take up the restarted game before the client's state is asked again.
    tour.takeUp();
    EXPECT_EQ(honour(), 0);
    EXPECT_EQ(self().getBattleState(10101), Open);
    EXPECT_FALSE(tour.shows("ui_battle"));
}

TEST_F(Campaign, TheLastStoryOpensTheSecondChapterForWhoIsInEurope) {
    tour.server.with("Ada", [](server::Game&, server::Player& ada) { ada.finishedTasks.insert(137); });
    player.reach(10106);
    player.brief(10106);
    // This battle is passed without a fight. Its id is read as chapter, side and stage, so that
    // 10106, the sixth stage of chapter 1, opens 20101, the first stage of chapter 2 for the same
    // side.
    tour.tap("ui_battle:3883/7");
    tour.run(1);
    EXPECT_EQ(self().getBattleState(10106), Passed);
    EXPECT_EQ(self().getBattleState(20101), Open);
    tour.server.with(
        "Ada", [](server::Game&, server::Player& ada) { EXPECT_THAT(ada.tasks, testing::Contains(330)); });
}

TEST_F(Campaign, APracticeBattleIsFoughtAgainstASpyReport) {
    constexpr int Tanks = 3, Bunkers = 13;
    // What is set here comes back from the report below: 300 men on the first card, building 10704
    // as level 4, and the 8 of 31501 on the wall.
    player.spyOnBob([](server::Player& bob, server::City& city) {
        city.armies = {{30101, 300}, {31501, 8}};
        city.blist.push_back({.bid = 10704});
    });
    player.openPractice();
    tour.tap("ui_invitefight:67");
    tour.readBox(); // nobody is there to fight
    tour.tap(player.card(Bunkers) + "/4984");
    EXPECT_FALSE(tour.shows("ui_numberpad"));
    tour.run(3.5);

    tour.tap("ui_invitefight:5151");
    player.muster(Tanks, 200);
    tour.tap("ui_invitefight:4024/4031/4100");
    tour.tap("ui_invitefight:90001/4566");
    tour.tap("ui_invitefight:90001/57/56");
    tour.tap("ui_invitefight:66");
    tour.tap("ui_invitefight:90002/201/2000");
    tour.tap("ui_invitefight:90002/90012");
    tour.closes("ui_invitefight:90002");
    EXPECT_EQ(tour.text(player.card(0) + "/1"), "300");
    EXPECT_EQ(tour.text(player.card(0) + "/4986"), "Grenadiers");
    EXPECT_EQ(tour.text("ui_invitefight:4879"), "Technology centre Lv.4");

    tour.tap("ui_invitefight:67");
    player.awaitField();
    EXPECT_FALSE(tour.shows("ui_hud"));
    // Looked at before the fight runs on, since the turns lower the counts. The attack is 500 with
    // 130 percent on top, which is 500 * 230 / 100 = 1150. On the wall the 8 reported weapons have
    // become 15 of the next id, 31502.
    const fight::Battle& battle = *Local_Fight_Center::getInstance()->battle;
    EXPECT_EQ(battle.at(0).attack, 500 * 230 / 100) << "an elite commander has 130";
    EXPECT_EQ(battle.at(15).hitPoints, 1080) << "two levels of Field Medicine";
    EXPECT_EQ(std::pair(battle.at(30).army, battle.at(30).count), std::pair(31502, 8 + 7))
        << "with those that the wall has for nothing";
    player.fightToTheEnd();
    EXPECT_TRUE(player.battle().won());
    EXPECT_EQ(tour.text("ui_combat_report:2000/100/101/3"), "320")
        << "all were destroyed by the tanks, the last turn's too";
    tour.tap("ui_combat_report:40");
    tour.closes("ui_combat_field");
    // The 300 were destroyed in the practice, yet the city on the server still has them.
    tour.server.with("Bob", [](server::Game& game, server::Player& bob) {
        EXPECT_EQ(game.cities(bob).front()->armies.at(30101), 300);
    });
}

TEST_F(Campaign, TheServerOpensOnlyTheBattleThatIsNextAndIsNotAskedTwice) {
    player.reach(10102);
    // One refusal at a time: the box is read and half a second run before the next id is tried, so
    // that each warning belongs to its own request. Afterwards the server must not have begun a
    // fight for any of them.
    for (int battle : {10101, 10103, 10202, 0}) { // won, locked, the other side's, none
        tour.expect("invalidcid");
        FightSysManager::StartQuest(battle);
        tour.until([] { return UI_Warning::getInstance()->isShowing(msg::BattleCannotOpen); }, "he is told");
        tour.readBox();
        tour.run(0.5);
    }
    tour.server.with([](server::Game& game) { EXPECT_TRUE(game.world.fights.empty()); });
}

TEST_F(Campaign, ABriefingOpensByTheListOfTasksAndTypesItsName) {
    UI_Battle* briefing = UI_Battle::getInstance();
    briefing->beginbattle(UI_Battle::LastBattle);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::NoCampaignBattle));
    tour.readBox();

    player.reach(10103);
    briefing->openbattlelayout();
    EXPECT_TRUE(briefing->isopenbattle());
    tour.run(1);
    EXPECT_EQ(briefing->getnowbattleid(), 10103);
    // LastBattle now means the id set here and no longer the open battle 10103, which is why the
    // name of 10102 gets typed.
    briefing->setnowbattleid(10102);
    briefing->beginbattle(UI_Battle::LastBattle);
    briefing->BattleNameAnimate();
    tour.run(5);
    EXPECT_EQ(tour.text("ui_battle:3883/4"), tables().GetGameBattleByID(10102)->name);
}

TEST_F(Campaign, TenOfficersAreOfferedForAPractice) {
    tour.server.with("Ada", [](server::Game& game, server::Player& ada) {
        // Twelve are more than the window offers, so the limit itself is tested: the entry ending
        // in 509 is there and 510 isn't.
        for (int i = 0; i < 12; ++i)
            ada.officers.push_back({.offiid = game.world.newId(),
                                    .ofname = 1001,
                                    .olname = 2001,
                                    .oimage = 1,
                                    .cityid = ada.uccid,
                                    .playerid = ada.id});
    });
    // The officers were added behind the client's back, so it has to fetch them before the window
    // is opened.
    refreshCity(section::CityOfficers);
    tour.run(0.5);
    player.openPractice();
    tour.tap("ui_invitefight:4024/4031/4100");
    EXPECT_TRUE(tour.shows("ui_invitefight:90001/#own/58/509"));
    EXPECT_FALSE(tour.shows("ui_invitefight:90001/#own/58/510"));
}

TEST(Typewriter, TypesWholeLettersAndTurnsPages) {
    // The text ends in the first two bytes of a three-byte UTF-8 letter. Such a rest is dropped,
    // while the four-byte sequence before it stays one letter.
    EXPECT_EQ(typewriter::letters("aß军\xF0\x9F\x8E\x96\xE5\x86"),
              (std::vector<std::string>{"a", "ß", "军", "\xF0\x9F\x8E\x96"}));
    std::string all;
    // Times are cut to whole numbers. The first page is full at 3 and loses its underscore. The $
    // isn't typed but starts an empty page, whose letter comes at 15 and stands without the
    // underscore at 16.
    for (const auto& [time, shown] : typewriter::pages("ab$c", 2, 1))
        all += std::to_string(int(time)) + shown + " ";
    EXPECT_EQ(all, "2a_ 3ab 15c_ 16c ");
}

} // namespace
