/*
 * Checks the line of battle by itself, without a screen: whom an army would attack, how recorded
 * actions change the armies, which orders go out for a side, and where moves and screen positions
 * end. The helper lineOf builds a line from a few placed armies, with attackers in low slots,
 * defenders from 15 and a defence in 31. targetOf only answers a question about such a line, while
 * play changes it in place, so counts read afterwards show the state after the last action.
 */
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/scene/BattleLine.h"
#include "game/fight/scene/LineScale.h"

#include <climits>
#include <gtest/gtest.h>

using namespace fight;

namespace {

constexpr int Rifles = 30101, Tanks = 30401, Heavy = 30601, Fighters = 30901, Carrier = 31301, Bunker = 31501;

// Each of 100 troops, which move 200 and shoot 300, on a line of 2000.
struct Placed {
    int slot, army, position;
};
// The aircraft are marked as carried before fill reads the slots, and board then says which
// carrier holds them. The move distance is not among the values given to the slots, so it is
// written into the finished line.
BattleLine lineOf(const std::vector<Placed>& armies, const std::map<int, std::vector<int>>& carriers = {}) {
    std::vector<ReportArmyInfo> slots(LineSlots);
    for (const Placed& each : armies)
        slots[each.slot] = {each.army, 100, each.position, ReportArmyInfo::OnItsOwn, 300};
    for (const auto& [carrier, aircraft] : carriers)
        for (int slot : aircraft) slots[slot].state = ReportArmyInfo::Carried;
    BattleLine line;
    line.distance = 2000;
    line.fill(slots, slots, true);
    line.board(carriers);
    for (fightArmyinfo& slot : line.slots) slot.moveDistance = 200;
    return line;
}

// The choice goes by class, then distance, then id. Tanks + 1 at 300 away beats Rifles at 100, a
// nearer Heavy beats farther Rifles, and of two at 1100 the Rifles win with the lower id.
TEST(BattleLine, NamesWhomAnArmyWouldAttack) {
    // The range includes its end: 1300 - 1000 = 300 hits, 301 does not. The move counts first, so
    // advancing from 1000 gives 1200, from where 1500 is in reach, and going back gives 800, from
    // where 1101 is not. An enemy at 1050 halts the advance; otherwise the Tanks at 1400 would be
    // in reach and win by class. The Bunker is hit from 1700 although its position says 0, so that
    // position does not count.
    const struct {
        const char* why;
        std::vector<Placed> armies; // the first one acts
        int command, target;
    } cases[] = {
        {"just in range", {{0, Tanks, 1000}, {15, Rifles, 1300}}, StandBy, 15},
        {"just beyond", {{0, Tanks, 1000}, {15, Rifles, 1301}}, StandBy, NoSlot},
        {"after its move", {{0, Tanks, 1000}, {15, Rifles, 1500}}, Advance, 15},
        {"stopped at the front", {{0, Tanks, 1000}, {15, Rifles, 1050}, {16, Tanks, 1400}}, Advance, 15},
        {"going back", {{0, Tanks, 1000}, {15, Rifles, 1101}}, Retreat, NoSlot},
        {"nowhere to go back to", {{0, Tanks, 0}, {15, Rifles, 300}}, Retreat, 15},
        {"its own class first", {{0, Tanks, 1000}, {15, Rifles, 1100}, {16, Tanks + 1, 1300}}, StandBy, 16},
        {"then the lower id", {{0, Tanks, 1000}, {15, Heavy, 1100}, {16, Rifles, 1100}}, StandBy, 16},
        {"a defence last", {{0, Tanks, 1700}, {15, Rifles, 2000}, {31, Bunker, 0}}, StandBy, 15},
        {"a defence alone", {{0, Tanks, 1700}, {31, Bunker, 0}}, StandBy, 31},
        {"a defender advances", {{15, Tanks, 1000}, {0, Rifles, 500}}, Advance, 0},
        {"a defender at his end", {{15, Tanks, 2000}, {0, Rifles, 1700}}, Retreat, 0},
        {"of two the nearer", {{15, Tanks, 1000}, {0, Rifles, 700}, {1, Heavy, 900}}, StandBy, 1},
        {"a defender goes back", {{15, Tanks, 1000}, {0, Rifles, 899}}, Retreat, NoSlot},
    };
    for (const auto& each : cases)
        EXPECT_EQ(lineOf(each.armies).targetOf(each.armies[0].slot, each.command), each.target) << each.why;
}

TEST(BattleLine, WhoIsOnBoardFightsNobodyAndNobodyFightsHim) {
    // The carried Fighters share the class of those in slot 15, so they would be the first choice
    // if they could be hit.
    const BattleLine line = lineOf({{1, Fighters, 0}, {2, Carrier, 0}, {15, Fighters, 100}}, {{2, {1}}});
    EXPECT_EQ(line.targetOf(15, StandBy), 2);
    EXPECT_EQ(line.targetOf(1, StandBy), NoSlot);
    // The enemy is 100 away and in range, yet an army that launches has no target.
    EXPECT_EQ(line.targetOf(2, Launch), NoSlot);
}

TEST(BattleLine, PlaysOnlyWhatMakesSense) {
    BattleLine line = lineOf({{0, Tanks, 0}, {15, Rifles, 2000}});
    // Slots 33 and -1 drop the whole action. A bad target such as 99 only clears target and
    // damage, and the move is still made, cut to the 2000 that the line has. Damage is held
    // between 0 and the troops left, so -7 becomes 0 and 250 becomes 100.
    const std::vector<ReplayArmyAction> played = line.play({{33, 5, 15, 5},
                                                            {-1, 5, 15, 5},
                                                            {0, INT_MAX, 99, 50},
                                                            {0, 0, 15, -7},
                                                            {15, -300, 0, 30},
                                                            {0, 0, 15, 250}});
    EXPECT_EQ(played, (std::vector<ReplayArmyAction>{
                          {0, 2000, NoSlot, 0}, {0, 0, 15, 0}, {15, -300, 0, 30}, {0, 0, 15, 100}}));
    EXPECT_EQ(line.slots[0].count, 70);
    EXPECT_TRUE(line.slots[15].killed);
    EXPECT_TRUE(line.troopsAllGone(t_side::Defender));
}

TEST(BattleLine, AircraftSinkWithTheirCarrierUnlessTheyHaveTakenOff) {
    BattleLine line =
        lineOf({{1, Fighters, 0}, {2, Fighters, 0}, {3, Carrier, 0}, {15, Tanks, 0}}, {{3, {1, 2}}});
    EXPECT_TRUE(line.existsCarriedArmy(Carrier, true));
    EXPECT_FALSE(line.existsCarriedArmy(Carrier, false));
    // The first action makes slot 1 take off, which is what drop reports. The second sinks the
    // carrier, and slot 2, still on board, is lost with it.
    EXPECT_TRUE(line.play({{1}, {.slot = 15, .target = 3, .damage = 100, .counter = true}})[0].drop);
    EXPECT_EQ(line.slots[1].count, 100);
    EXPECT_EQ(line.slots[2].count, 0);
    EXPECT_TRUE(line.slots[2].killedByCounter);
    EXPECT_FALSE(line.existsCarriedArmy(Carrier, true));
}

TEST(BattleLine, SendsTheOrdersOfAWholeSideAndOnlyThoseGiven) {
    BattleLine line;
    for (fightArmyinfo& slot : line.slots) slot.army = Rifles, slot.commanded = true;
    // No command was set here, so the armies stand under advance by default.
    EXPECT_EQ(line.ordersOf(t_side::Defender).advance, BattleLine::armiesOf(t_side::Defender));
    for (fightArmyinfo& slot : line.slots) slot.commanded = false;
    line.slots[4].command = Launch;
    line.slots[4].commanded = true;
    EXPECT_TRUE(line.ordersOf(t_side::Attacker).advance.empty());
    EXPECT_EQ(line.ordersOf(t_side::Attacker).launch, std::vector{4});
    // The values go by slot number. The 0 for slot 1 leaves its command alone, and slot 4 keeps
    // its own because it is marked as commanded.
    line.beginTurn({StandBy, 0, 0, 0, StandBy});
    EXPECT_EQ(line.slots[0].command, StandBy);
    EXPECT_EQ(line.slots[1].command, Advance) << "nothing is told of it";
    EXPECT_EQ(line.slots[4].command, Launch) << "the player has just said so";
}

TEST(BattleLine, AMoveEndsOnTheLine) {
    // An attacker advances towards 2000 and a defender towards 0. The limits apply to a move: 1990
    // + 50 ends at 2000, but whoever stands by at 2400 stays there.
    const struct {
        int from, command;
        bool attacker;
        int to;
    } moves[] = {{1990, Advance, true, 2000},
                 {30, Retreat, true, 0},
                 {900, Advance, false, 850},
                 {900, Retreat, false, 950},
                 {2400, StandBy, true, 2400}};
    for (const auto& [from, command, attacker, to] : moves)
        EXPECT_EQ(FightSysUtil::CalcNextPosition(from, 50, 2000, command, attacker), to) << from;
}

TEST(LineScale, KeepsAllOnTheLineEvenWhenItHasNoLength) {
    // The open line runs from 240 + 250 = 490 to 1920 - 490 = 1430, so its middle is 960. With a
    // length of 0 every position falls on 490.
    const LineScale open(2000, 1920, 240, 250), walled(2000, 1920, 240, 250, 260), none(0, 1920, 240, 250);
    EXPECT_EQ(std::tuple(open.x(-5), open.x(1000), open.x(9000)), std::tuple(490, 960, 1430));
    EXPECT_EQ(std::tuple(walled.x(2000), walled.length(1000)), std::tuple(1270, 340));
    EXPECT_EQ(std::tuple(none.x(0), none.x(700), none.length(700)), std::tuple(490, 490, 0));
}

} // namespace
