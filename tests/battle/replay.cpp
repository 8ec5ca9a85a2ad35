/*
 * Plays a small recorded siege in the replay window and walks through it with the four buttons.
 * The report is built by hand, cut into frames by PrepareFrames and only then handed to
 * StartReplay. Each step taps one button and reads the defender's count and the turn number from
 * the screen.
 */
#include "game/data/vocabulary.h"
#include "game/fight/model/ReplayReport.h"
#include "support/BattlePlayer.h"

#include <gtest/gtest.h>

using namespace fight;

// Three turns; the count of the defender tells the frame.
TEST(Replay, ButtonsWalkByActionsAndTurns) {
    Tour tour({});
    tour.enterGame();
    auto report = std::make_shared<ReplayReport>();
    report->distance = 0; // as a report may have it
    report->battleType = FightReport::Siege;
    // The player is the defender, which is why slot 15 is shown as his own and slot 0 is not.
    report->defenderId = self().getPlayerID();
    report->officers.resize(5, {.lastName = 2001, .picture = 1});
    report->startSlots.resize(ReportSlots);
    report->startSlots[0] = {30101, 100, 0, ReportArmyInfo::OnItsOwn, 100};
    report->startSlots[15] = {30102, 100, 0, ReportArmyInfo::OnItsOwn, 100};
    report->startSlots[30] = {31502, 9, 0, ReportArmyInfo::OnItsOwn, 100};
    report->resultSlots = report->startSlots;
    for (int number = 1; number <= 3; ++number) {
        Turninfo& turn = report->turns.emplace_back();
        turn.turn = number;
        turn.actions = {{0, 0, 15, 1}, {0, 0, 15, 1}};
    }
    // Slot 77 does not exist and changes no count. The last action hits slot 30 instead of 15, so
    // the defender stays at 94 and the 9 there become 5.
    report->turns.back().actions.insert(report->turns.back().actions.end(), {{77, 0, 99, 1}, {0, 0, 30, 4}});
    ASSERT_TRUE(report->PrepareFrames());
    FightSysManager::StartReplay(report);

    BattlePlayer player(tour);
    for (int slot : {0, 15}) EXPECT_EQ(tour.shows(player.army(slot) + "/#own"), slot == 15);
    enum { LastTurn = 100002, Forward, NextTurn, Back };
    // NextTurn goes to the frame after the first action of the next turn: turn 1 ends at 98, so
    // turn 2 opens at 97. LastTurn goes to the opening of the current turn, or of the one before
    // if it is already there. Turn 1 opens with the untouched 100.
    const struct {
        int button, count, turn;
    } walk[] = {{Back, 100, 1},     {Forward, 99, 1},  {NextTurn, 97, 2}, {NextTurn, 95, 3},
                {Forward, 94, 3},   {LastTurn, 95, 3}, {LastTurn, 97, 2}, {Back, 98, 1},
                {LastTurn, 100, 1}, {NextTurn, 97, 2}, {NextTurn, 95, 3}, {Forward, 94, 3},
                {Forward, 94, 3},   {NextTurn, 94, 3}};
    for (const auto& [button, count, turn] : walk) {
        tour.tap(player.place("100001/" + std::to_string(button)));
        EXPECT_EQ(player.text("90000/100017/0/100022"), std::to_string(count));
        EXPECT_EQ(player.text("100031/100040/100041"), "Turn 0" + std::to_string(turn));
    }
    EXPECT_EQ(player.text("90000/100/101/5"), "5");
    EXPECT_FALSE(tour.at(player.place("100001/100003"))->touchable());
    EXPECT_FALSE(tour.shows(player.place("100031/1003"))) << "the attacker's fourth officer";
    player.leave();
}
