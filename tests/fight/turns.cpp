/*
 * Tests the rules of a turn in the fight model, first by exact losses and then by what must hold
 * in any battle. One fixture fills tables of its own with round numbers and writes each turn as a
 * short text, so that order, moves and blows are compared at once. The other uses the game's real
 * tables for the length of a local battle and for random line-ups. Those are also replayed from
 * their reports, which ties playTurn to PrepareFrames.
 */
#include "engine/core/files.h"
#include "game/data/QV7GameDataSys.h"
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/model/ReplayReport.h"
#include "support/folders.h"

#include <gtest/gtest.h>
#include <random>

using namespace fight;

namespace {

using enum Local_Slot_Data::Order;

// Round numbers, so that every loss below can be worked out on paper.
class ByHand : public testing::Test {
protected:
    enum {
        Rifles = 30101,
        Guns = 30301,
        Tanks = 30401,
        Fighters = 30901,
        Carriers = 31301,
        Boxes = 31501,
        Flak = 31701
    };

    // The values are hit points, attack, armour, range and speed. Armour multiplies the hit points
    // by 1 + armour / 20, so a tank counts 400 x 2 = 800 and a box 600 x 4 = 2400. The buffs are
    // percentages between classes, and a pair that isn't listed fights at 100.
    ByHand() {
        army(Rifles, 100, 10, 0, 100, 500);
        army(Guns, 100, 20, 20, 100, 2000);
        army(Tanks, 400, 50, 20, 300, 800);
        army(Fighters, 100, 10, 0, 100, 900);
        army(Carriers, 1000, 0, 0, 100, 100);
        army(Boxes, 600, 30, 60, 300, 0);
        army(Flak, 300, 80, 20, 500, 0);
        buff(304, {{301, 150}, {309, 0}});
        buff(301, {{304, 50}});
        buff(309, {{304, 0}});
    }

    void army(int id, int hitPoints, int attack, int armour, int range, int speed) {
        GameArmy army;
        std::tie(army.ahp, army.attack, army.aarmor, army.arange, army.aspeed) =
            std::tie(hitPoints, attack, armour, range, speed);
        tables.InsertGameArmyByID(id, army);
    }
    void buff(int from, IdCounts percent) {
        GameArmyBuff row;
        row.buff = percent;
        tables.InsertGameArmyBuffByID(from, row);
    }
    // Writes an influence with a single value set; the pointer to a member chooses which. Skills
    // and technologies store theirs under their own id, so an id must not serve for both.
    int effect(int id, int32_t GameInfluence::*what, int percent) {
        GameInfluence effects;
        effects.*what = percent;
        tables.InsertGameInfluenceByID(id, effects);
        return id;
    }
    int skill(int id, int turns, int32_t GameInfluence::*what = &GameInfluence::iaaa, int percent = 0) {
        OfficerSkill skill;
        skill.skid = id;
        skill.skmt = turns;
        skill.iid = effect(id, what, percent);
        tables.InsertOfficerSkillByID(id, skill);
        return id;
    }
    int technology(int id, int32_t GameInfluence::*what, int percent) {
        GameBuilding level;
        level.series = id / 100;
        level.iid = effect(id, what, percent);
        tables.InsertGameBuildingByID(id, level);
        return id;
    }

    void begin() { drawUp(tables, battle); }
    // An action is its slot, its move, and "> target damage"; "<" for a blow struck back.
    std::string turn() {
        // Kept in a member, so that a test can look at the slots and skills of the turn after
        // comparing its text. An army that neither moves nor strikes appears as its bare slot.
        played = playTurn(tables, battle);
        std::string all;
        for (const ReplayArmyAction& action : played.actions) {
            all += (all.empty() ? "" : ", ") + std::to_string(action.slot);
            if (action.move) all += (action.move > 0 ? " +" : " ") + std::to_string(action.move);
            if (action.state == ReportArmyInfo::Carried) all += " aboard";
            if (action.target != NoSlot)
                all += (action.counter ? " <" : " >") + std::to_string(action.target) + " " +
                       std::to_string(action.damage);
        }
        return all;
    }

    QV7GameDataSys tables;
    Battle battle;
    Turninfo played;
};

TEST_F(ByHand, OpenField) {
    battle.attacker.add(Tanks, 10);
    battle.defender.add(Rifles, 100);
    begin();
    // This is 2000 more than the longest range on the field, the tanks' 300.
    EXPECT_EQ(battle.distance, 2300);
    EXPECT_EQ(turn(), "0 +800, 15 -500");
    // Losses are rounded up: 10 x 50 x 1.5 = 750 against 100 hit points kills 8. The riflemen then
    // close up to 1600, where the tanks are, and a blow at the same position counts double. The 92
    // left make 92 x 10 x 0.5 = 460, and 2 x 460 / 800 kills 2.
    EXPECT_EQ(turn(), "0 +800 >15 8, 15 -200 >0 2"); // 750 / 100; stopped by the tanks, 2 x 460 / 800
    EXPECT_EQ(turn(), "0 >15 12, 15 >0 1");          // 2 x 600 / 100; 2 x 400 / 800
    // Two turns back of 800 each lead from 1600 to 0. In the third the order still stands, but the
    // edge of the field allows no move.
    battle.order(0, Back);
    battle.order(15, Stand);
    EXPECT_EQ(turn(), "0 -800, 15");
    EXPECT_EQ(turn(), "0 -800, 15");
    EXPECT_EQ(turn(), "0, 15");
    EXPECT_EQ(played.slots[0], (ReportArmyInfo{Tanks, 7, 0, 1, 300}));
    EXPECT_EQ(played.slots[15], (ReportArmyInfo{Rifles, 80, 1600, 1, 100}));
}

TEST_F(ByHand, CityWithDefences) {
    battle.attacker.add(Tanks, 100);
    battle.defender.add(Rifles, 10);
    battle.defender.add(Flak, 5, true);
    battle.defender.add(Boxes, 20, true);
    begin();
    battle.order(15, Stand);
    // An order to advance doesn't move a defence, as its speed is 0.
    battle.order(30, Advance);
    EXPECT_EQ(turn(), "0 +800, 15, 30, 31");
    EXPECT_EQ(turn(), "0 +800, 15, 30, 31");
    // The riflemen first, then at once the defence of the lower number: 5000 / 2400.
    EXPECT_EQ(turn(), "0 +800 >15 75, 0 >31 3, 30 >0 1, 31 >0 1");
    EXPECT_EQ(turn(), "0 +100 >31 5, 30 >0 1, 31 >0 1"); // 2 x 4900 / 2400
    // The blow counted 75, but there were only 10 riflemen. An action gives the full force of a
    // blow, while the losses stop at the number of men.
    EXPECT_EQ(battle.at(15).losses, 10);
    EXPECT_TRUE(battle.anyLeft(false));
}

TEST_F(ByHand, OfficersSkillsAndTechnologies) {
    battle.attacker.add(Guns, 100);
    battle.attacker.technologies = {technology(20301, &GameInfluence::iaaa, 4),
                                    technology(20302, &GameInfluence::iaaa, 6)}; // which add up
    battle.attacker.officer = {.attack = 50,
                               .skills = {skill(1011, 1, &GameInfluence::iaaa, 25), skill(1130, 9)}};
    battle.defender.add(Guns, 100);
    battle.defender.officer = {.armour = 100,
                               .skills = {skill(1031, 1, &GameInfluence::iaa, 100), 77, skill(1125, 2)}};
    begin();
    battle.order(15, Stand);
    // The officer's 50 and the technologies' 10 percent add up: 2000 x 1.6 = 3200. The skill then
    // multiplies that by 1.25, which makes 4000 / 600 and so 7 dead. The 93 left strike twice with
    // 1860, once in reply and once in their own move.
    EXPECT_EQ(turn(), "0 +2000 >15 7, 15 <0 10, 15 >0 10"); // 3200 x 1.25 / (300 x 2); 1860 / 200
    // Skill 77 isn't in the tables and is passed over without a word.
    EXPECT_EQ(played.defenderSkills, (std::vector{1031, 1125}));
    battle.order(0, Stand);
    // The skills of one turn have run out, so the hit points are 300 again. The reply lasts for
    // one more turn, as long as skill 1125 does.
    EXPECT_EQ(turn(), "0 >15 9, 15 <0 9, 15 >0 9"); // 2560 / 300; 1680 / 200
    EXPECT_EQ(turn(), "0 >15 7, 15 >0 8");          // 1984 / 300; 1540 / 200
    EXPECT_EQ(played.attackerSkills, std::vector{1130});
    EXPECT_TRUE(played.defenderSkills.empty());
}

TEST_F(ByHand, SpeedFromASkillPilesUpAndFallsAway) {
    battle.attacker.add(Tanks, 1);
    battle.defender.add(Rifles, 1);
    battle.defender.officer.skills = {skill(1041, 3, &GameInfluence::isa, 150)};
    begin();
    for (int slot : {0, 15}) battle.order(slot, Stand);
    // The skill adds 150 in each of its three turns and then all of it is gone. The tanks have
    // 800, so the riflemen go first only at 950; at an equal 800 the attacker does.
    for (const char* order : {"0, 15", "0, 15", "15, 0", "0, 15"})
        EXPECT_EQ(turn(), order); // 650, 800, 950, 500
}

TEST_F(ByHand, OwnClassIsTheTargetAndWhoCannotBeHurtIsNoObstacle) {
    battle.attacker.add(Tanks, 10);
    for (int army : {Fighters, Rifles, Tanks}) battle.defender.add(army, 100);
    begin();
    for (auto [slot, position] : {std::pair(15, 300), {16, 900}, {17, 1100}}) {
        battle.at(slot).position = position;
        battle.order(slot, Launch); // holds its fire
    }
    // The tanks pass the fighters at 300, since neither can hurt the other. From 800 both the
    // riflemen and the tanks are in range, and the tanks are chosen although they are farther
    // away. 500 / 800 kills one.
    EXPECT_EQ(turn(), "15, 0 +800 >17 1, 17, 16");
}

TEST_F(ByHand, CarriedArmiesRideUntilTheyAreLaunched) {
    battle.attacker.add(Fighters, 10);
    battle.attacker.add(Carriers, 1);
    battle.defender.add(Guns, 100);
    begin();
    battle.embark();
    // A copy from before the first turn, so that the second ending starts from the same field.
    const Battle aboard = battle;
    battle.order(15, Stand);
    EXPECT_EQ(turn(), "15, 0 +100 aboard, 1 +100");
    battle.order(1, Launch);
    // The turn of the launch brings no move. The fighters fly at their own 900 only from the next
    // turn on, while the carrier stays behind.
    EXPECT_EQ(turn(), "15, 1, 0");
    EXPECT_EQ(turn(), "15, 0 +900, 1");

    battle = aboard;
    // 2000 against 1000 hit points is more than the one carrier can take, and the ten fighters
    // aboard are counted as lost in a second action.
    EXPECT_EQ(turn(), "15 -2000 >1 2, 15 >0 10, 15") << "they go down with it";
    EXPECT_FALSE(battle.anyLeft(true));
}

TEST_F(ByHand, AnArmyWithoutHitPointsIsNoArmy) {
    army(31201, 0, 10, 0, 9000, 100);
    battle.attacker.add(Guns, 1);
    battle.defender.add(31201, 5);
    // An id without a row in the tables is treated like an army without hit points: neither counts
    // as left, and neither stops the guns.
    battle.defender.add(39999, 5);
    begin();
    EXPECT_FALSE(battle.anyLeft(false));
    EXPECT_EQ(turn(), "0 +2000");
}

class WithTheGamesTables : public testing::Test {
protected:
    WithTheGamesTables() {
        eng::files::setPackage(packageFolder());
        tables.InitArmyData();
        tables.InitGameData();
    }
    QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
};

TEST_F(WithTheGamesTables, ALocalBattleHasFortyTurns) {
    Local_Fight_Center& center = *Local_Fight_Center::getInstance();
    center.setSides({.slots = {{{30101, 5}}}}, {.slots = {{{30102, 5}}}});
    drawUp(tables, *center.battle, {}, {});
    // Only slot 0 may be told to stand here; the other side's slot and the numbers that are no
    // slots must do no harm. That it is still at position 0 after forty turns shows the order was
    // kept.
    for (int turn = 0; turn < 40; ++turn) center.oncommandsent({0, 15, -1, 99}, {}, {}, {});
    ASSERT_TRUE(center.battle);
    EXPECT_EQ(center.battle->turn, 40);
    EXPECT_EQ(center.battle->at(0).position, 0);
    // The turn after the fortieth ends the battle and empties the pointer. The second round shows
    // that commands are accepted without a battle too.
    for (int beyond = 0; beyond < 2; ++beyond) {
        center.oncommandsent({0}, {}, {}, {});
        EXPECT_FALSE(center.battle);
    }
}

// Draws up both sides at random with up to 15 armies of 13 kinds and up to 3 defences each. The
// sizes range from a handful to INT32_MAX, to bring out overflows in the sums. The 1u in upTo
// makes its own sum unsigned, so that even the largest limit doesn't overflow.
Battle anyLineUp(const QV7GameDataSys& tables, std::mt19937& dice) {
    auto upTo = [&](int most) { return int(dice() % (most + 1u)); };
    Battle battle;
    for (Local_Side_Data* side : {&battle.attacker, &battle.defender}) {
        const int most = std::array{3, 500, 300'000, INT32_MAX}[upTo(3)];
        for (int armies = 1 + upTo(14); armies > 0; --armies) side->add(30101 + 100 * upTo(12), upTo(most));
        for (int defences = upTo(3); defences > 0; --defences)
            side->add(31501 + 100 * upTo(2), upTo(most), true);
        side->officer = {
            .attack = upTo(200), .armour = upTo(200), .skills = {1011 + upTo(14), 1117 + upTo(8)}};
    }
    drawUp(tables, battle, {.range = upTo(20), .speed = upTo(20)}, {.hitPoints = upTo(20)});
    battle.embark();
    return battle;
}

TEST_F(WithTheGamesTables, InAnyBattleCountsOnlyFallAndItsReplayEndsAsItDid) {
    std::mt19937 dice(1944);
    int decided = 0;
    for (int round = 0; round < 150; ++round) {
        Battle battle = anyLineUp(tables, dice);
        ReplayReport report;
        report.startSlots = report.resultSlots = battle.line();
        // At least one turn is played, so the report has something to replay.
        do {
            for (int orders = 0; orders < 4; ++orders)
                battle.order(dice() % FieldSlots,
                             std::array{Advance, Advance, Stand, Back, Launch}[dice() % 5]);
            const Turninfo& turn = report.turns.emplace_back(playTurn(tables, battle));
            // Three rules for every slot after each turn: nobody comes back, nobody leaves the
            // field, and the living and the lost together make the number at the start.
            for (int slot = 0; slot < LineSlots; ++slot) {
                const ReportArmyInfo& now = turn.slots[slot];
                ASSERT_TRUE(now.count >= 0 && now.count <= report.resultSlots[slot].count) << round;
                ASSERT_TRUE(now.position >= 0 && now.position <= battle.distance) << round;
                ASSERT_EQ(now.count + battle.at(slot).losses, report.startSlots[slot].count) << round;
            }
            // Set after the checks, which compare with the turn before, and before getResult,
            // which judges by these slots.
            report.resultSlots = turn.slots;
        } while (battle.turn < LastTurn && report.getResult() == ReplayReport::Draw);
        decided += report.getResult() != ReplayReport::Draw;

        ASSERT_TRUE(report.PrepareFrames());
        // The frames were reached from the start by the actions alone. If an action left out a
        // loss or a move, the last frame would differ from the line that the battle ended with.
        std::vector<ReportArmyInfo> last = report.frames.back().slots;
        last.resize(LineSlots);
        ASSERT_EQ(last, report.resultSlots) << round;
    }
    // Guards against line-ups in which hardly anything happens, for which the rules above would
    // hold by themselves.
    EXPECT_GT(decided, 100);
}

} // namespace
