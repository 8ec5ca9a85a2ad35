/*
 * Walks through battle reports and headquarters' letters by touch, against a server that the test
 * holds itself. Tour carries the touches and the clock, Theatre and Front bring about the fights,
 * and tour.server.with changes the server's state directly, before the screen that shows the
 * change is opened. Both tests end with tour.faults() at zero, so trouble counted on the way fails
 * them even if each text was right.
 */
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/group/mail/mails.h"
#include "support/Front.h"
#include "support/GroupPlayer.h"
#include "support/Theatre.h"

#include <gtest/gtest.h>

TEST(ABattleOfTheGroup, OpensFromHubLogsChatAndMailAndLeadsBack) {
    const std::string logs = "ui_zhihuibu_0:229/117/", report = "ui_fightreport";
    Tour tour({.home = "", .pictures = "", .peopled = false});
    tour.enterGame();
    GroupPlayer ada(tour);
    Theatre war(tour);
    Fellow penrow(tour.server, "Penrow");
    GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Penrow"});
    war.happen({server::Troop::Rob, war.wildLand(0), {{Theatre::Riflemen, 300}}, 0});
    tour.server.with("Ada", [](server::Game& game, server::Player& player) { // which is no battle
        game.reportPractice(player, {.player = player.id, .cell = 0, .hours = 1}, 0);
    });
    // The report is left by war.back() and the screen beneath must show again, so each of the four
    // doors is tested in both directions.
    const auto readAndComeBackTo = [&](const std::string& screen) {
        tour.opens(report);
        war.back();
        tour.opens(screen);
    };

    ada.openGroup();
    ada.reads("ui_guild_new:2/50/100/0/40000", "Eagles");
    // The robbery alone counts: the practice reported for Ada just before must not enter the
    // group's list.
    ASSERT_EQ(self().heldClub->reports.size(), 1u);
    const _battlereport battle = self().heldClub->reports.front();
    EXPECT_EQ(std::tuple(battle.winner, battle.cell), std::tuple("Ada", war.wildLand(0)));
    tour.tap("ui_guild_new:2/50/100/0");
    readAndComeBackTo("ui_guild_new");

    penrow.get(cmd::ClubOP, object({{"cop", 7}, {"coprid", Json::Int64(battle.id)}, {"copd", "Look"}}));
    tour.tap("ui_guild_new:2/30");
    ada.reads(logs + "4659/60/400000/4676", "Ada");
    // 5 * 86400 is 432000 seconds. The offset moves before the next tab is touched, and the entry
    // that Penrow has just shared must then read "5d ago".
    HUD::getInstance()->timeOffset -= 5 * 86400; // his own clock is five days slow
    tour.tap(logs + "104");
    ada.reads(logs + "4951/160/500000/4678", "5d ago");
    tour.tap(logs + "4951/160/500000");
    tour.tap(logs + "4951/102");
    readAndComeBackTo("ui_zhihuibu_0");
    tour.closeFrame();
    tour.closeFrame();

    // One line serves twice, spoken in the chat and later as the whole content of a mail, and has
    // to lead to the report from both.
    const std::string shared = IntelSystemUtil::buildShareLine(battle.id, intel::BattleRequest, "Ada wins");
    penrow.say(2, shared);
    tour.tap("ui_chat:4566");
    tour.tap("ui_mail:4441/4620/4669/4672/1219/100000/4514");
    readAndComeBackTo("ui_chat");

    tour.server.with("Ada", [&](server::Game& game, server::Player& player) {
        game.mail(player, {.mcontent = shared, .mtype = server::Mail::Kind(mails::BattleLog)});
    });
    mailMenu::getInstance()->showMailMenu();
    tour.tap("ui_mail:#box/104");
    tour.run(1);
    tour.tap("ui_mail:4441/4621/#battles/102/100/40000");
    readAndComeBackTo("ui_chat");
    EXPECT_EQ(tour.faults(), 0);
}

TEST(ALetterFromHeadquarters, SaysWhoWritesAndWhatFor) {
    const std::string rows = "ui_mail:4441/4621/#system/30/", letter = "ui_mail:4441/4621/132/";
    Tour tour({.home = "", .pictures = "", .peopled = false});
    Front front(tour);
    GroupPlayer ada(tour);
    tour.server.with("Ada", [&](server::Game& game, server::Player& player) {
        // Bound as a reference, so that the loop sees the stronghold change hands.
        const auto& held = game.world.strongholds[front.lyon].group;
        // One attack may not be enough, so up to thirty are made. Each is fought until no fight is
        // left before the next one is camped.
        for (int attack = 0; attack < 30 && held != player.clubid; ++attack) {
            Front::camp(game, front.home, front.lyon, server::Troop::ConquerTown, {{HeavyTanks, 250}});
            game.advance(game.now());
            while (!game.world.fights.empty()) game.playTurn(game.world.fights.begin()->second);
        }
        ASSERT_EQ(held, player.clubid);
    });
    tour.tap("ui_chat:5368");
    for (const auto& [title, words] :
         {std::pair{"Your orders", "Welcome, Commander. Build up your city, train your troops and find "
                                   "friends. We count on you."},
          {"Lyon", "Lyon is ours, Commander. This is your share of what was found there."}}) {
        // The titles are char pointers. Making one side a std::string compares the letters and not
        // the addresses.
        const std::string row = rows + (title == std::string("Lyon") ? "30001" : "30000");
        tour.tap(row);
        ada.reads(letter + "124", title);
        EXPECT_EQ(tour.text(letter + "128"), "Headquarters");
        EXPECT_EQ(tour.text(letter + "5251/5247/5248"), words);
        tour.tap(letter + "125");
    }
    EXPECT_EQ(tour.faults(), 0);
}
