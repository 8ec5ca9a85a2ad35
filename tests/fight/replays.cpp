/*
 * Checks how a battle report becomes frames that can be stepped through, each with its words and
 * the armies as they stand after it. The fixture builds three turns by hand, and PrepareFrames
 * plays their actions onto the starting line. It has to be called again after a test changes the
 * turns. Other tests read a report from JSON, follow which aircraft ride on which carrier and
 * compare the two classes of report.
 */
#include "base/JsonView.h"
#include "engine/core/files.h"
#include "game/data/QV7GameDataSys.h"
#include "game/fight/model/BattleReport.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/readReports.h"
#include "support/folders.h"

#include <gtest/gtest.h>

namespace {

// Fighters on their carrier against riflemen: launched in the second turn, with a skill in the first two.
struct Replays : testing::Test {
    // Runs once, before the first fixture is built, because the constructor already reads the
    // tables from the package.
    static void SetUpTestSuite() { eng::files::setPackage(packageFolder()); }
    Replays() {
        QV7GameDataSys::GetInstance()->InitArmyData();
        QV7GameDataSys::GetInstance()->InitGameData();
        // An entry is army, count, position and state. The fighters in slot 0 start with state 0,
        // aboard the carrier in slot 1, while the riflemen stand at 300 on their own.
        std::vector<ReportArmyInfo> line(fight::FieldSlots);
        line[0] = {30901, 10};
        line[1] = {31301, 1, 0, 1};
        line[15] = {30102, 50, 300, 1};
        report.startSlots = line;
        // Copies the line as it is at the moment of the call. The changes between the calls are
        // therefore part of the story: the fighters' state becomes 1 before the second turn and
        // the riflemen are gone before the third.
        const auto add = [&](int number, std::vector<int> skills) {
            Turninfo& turn = report.turns.emplace_back();
            std::tie(turn.turn, turn.attackerSkills, turn.slots) = std::tie(number, skills, line);
        };
        add(1, {1011});
        line[0].state = 1;
        // Skill 1011 is still listed, so its loss is told only in the third turn. The other three
        // numbers get no words in the frames.
        add(2, {1011, 5, 0, 1021});
        report.turns.back().actions = {{.slot = 0, .move = 100, .target = 15, .damage = 20},
                                       {.slot = 15, .target = 0, .damage = 1, .counter = true}};
        line[15].count = 0;
        add(3, {});
        // The 99 are more than the 30 riflemen left of 50, and the text must say 30. Slot 77 and
        // target 30 lie outside this line and must change nothing.
        report.turns.back().actions = {{.slot = 0, .move = 200},
                                       {.slot = 0, .target = 15, .damage = 99},
                                       {.slot = 77, .move = 5},
                                       {.slot = 1, .move = 5, .target = 30, .damage = 1}};
        report.resultSlots = line;
    }
    ReplayReport report;
};

TEST_F(Replays, EachActionIsAFrameWithItsWords) {
    ASSERT_TRUE(report.PrepareFrames());
    const std::vector<std::string> texts = {
        "",
        "The attacker uses the skill Steady Fire\nNo army acted.\n",
        "Attacker's  Fighter took off. Attacker's Fighter moved 100  attacked Defender's Grenadiers  and "
        "destroyed 20.\n",
        "Defender's Grenadiers struck back at Attacker's Fighter  and destroyed 1.\n",
        "The attacker loses the skill Steady Fire\nAttacker's Fighter moved 200 ",
        "Attacker's Fighter attacked Defender's Grenadiers  and destroyed 30.\nDefender's Grenadiers "
        "wiped out\n"};
    // Eight frames: the start, one for the turn in which nobody acted, two for the second turn and
    // four for the third. The last two come from the actions with impossible slots and are looked
    // at separately.
    ASSERT_EQ(report.frames.size(), texts.size() + 2);
    for (size_t i = 0; i < texts.size(); ++i) EXPECT_EQ(report.frames[i].text, texts[i]) << i;

    using F = ReplayFrame;
    const auto blow = [&](int i) { return std::pair(report.frames[i].repeat, report.frames[i].contact); };
    EXPECT_EQ(blow(2), std::pair(F::FirstBlow, F::Apart));
    EXPECT_EQ(blow(3), std::pair(F::FirstBlow, F::CounterAtDistance));
    EXPECT_EQ(blow(4), std::pair(F::NoBlow, F::Apart));
    EXPECT_EQ(blow(5), std::pair(F::FurtherBlow, F::SamePosition));
    // One of ten was lost to the blow struck back, and moves of 100 and 200 add up to 300. That is
    // where the riflemen stand, hence SamePosition.
    EXPECT_EQ(report.frames[5].slots[0], (ReportArmyInfo{30901, 9, 300, 1}));
    EXPECT_EQ(report.frames.back().slots, report.frames[5].slots) << "what is no slot does nothing";
    EXPECT_EQ(report.getResult(), ReplayReport::AttackerWon);
}

TEST_F(Replays, AWeaponOfTheWallDoesNotTakeOff) {
    report.startSlots.resize(fight::LineSlots);
    // The state goes from 0 to OnItsOwn, just as it does for the fighters when they take off. For
    // a weapon of the wall the change must pass without words.
    report.startSlots[30] = {31501, 5};
    Turninfo& turn = report.turns.front();
    turn.slots = report.startSlots;
    turn.slots[30].state = ReportArmyInfo::OnItsOwn;
    turn.attackerSkills.clear();
    turn.actions = {{.slot = 30, .target = 0, .damage = 1}};
    report.PrepareFrames();
    EXPECT_EQ(report.frames[1].text, "Defender's Pillbox attacked Attacker's Fighter  and destroyed 1.\n");
}

TEST_F(Replays, SteppingStopsAtBothEnds) {
    EXPECT_TRUE(report.isFirstTurn() && report.isListBegin() && report.isListEnd())
        << "a turn without actions";
    // The three turns have none, two and four actions, so six steps lead exactly to the end.
    for (int action = 0; action < 6; ++action) report.getNextAction();
    EXPECT_TRUE(report.isLastTurn() && report.isListEnd() && !report.isListBegin());

    report.PrepareFrames();
    EXPECT_EQ(report.setToFirstFrame()->number, 0);
    EXPECT_EQ(report.getBackFrame(), nullptr);
    // The frames are numbered 0 to 7. Steps beyond the last give the last one again, whereas
    // stepping back from the first gives null.
    for (int step = 1; step < 10; ++step) EXPECT_EQ(report.getNextFrame()->number, std::min(step, 7));
    EXPECT_TRUE(report.isLastFrame());
    EXPECT_EQ(report.getBackFrame()->number, 6);

    report.forgetTurns();
    EXPECT_FALSE(report.PrepareFrames());
    // Without turns the start alone remains as a frame, and the false tells that there is nothing
    // to play.
    EXPECT_EQ(report.frames.size(), 1u);
}

TEST_F(Replays, AsPlainTextTheyNameNoSides) {
    BattleReport plain;
    plain.startSlots = report.startSlots;
    plain.turns = report.turns;
    plain.PrepareFrames();
    EXPECT_EQ(plain.frames[2].text, "Fighter moved 100  attacked Grenadiers  and destroyed 20.\n");
    // Unlike ReplayReport, this class gives the first frame and not null when it is stepped back
    // at the start.
    EXPECT_EQ(plain.getBackFrame(), &plain.frames[0]);
    EXPECT_EQ(plain.resultText(), "The attacker has won.") << "when nobody is left at all";
}

TEST_F(Replays, AircraftRideUntilTheServerSaysThatTheyAreLaunched) {
    const auto example = FightSysUtil::getCarryExampleFightReport();
    EXPECT_TRUE(example->isAvailableFightReport());
    // Slot 7 is put on its own, so it is missing between 6 and 8 in the list of carrier 12. The
    // relation is worked out only when parseCarryRelation is called, so the state has to be set
    // before.
    example->resultSlots[7].state = ReportArmyInfo::OnItsOwn;
    example->parseCarryRelation();
    EXPECT_EQ(example->carried, (std::map<int, std::vector<int>>{{12, {6, 8, 9}}, {27, {21, 22, 23, 24}}}));
    // The example is accepted only with the length it came with; extended to LineSlots it no
    // longer is.
    example->resultSlots.resize(fight::LineSlots);
    EXPECT_FALSE(example->isAvailableFightReport());
}

TEST_F(Replays, ListsOfOtherLengthsAndKindsAreReadAsFarAsTheyFit) {
    Json::Value body;
    ASSERT_TRUE(parseJson(
        R"({"btype":33,"bdis":900,"iaslot":[30101,30201],"inslot":[5],"caslot":7,"cnslot":[1,2],"gold":5000000000,
        "folist":[{"foln":3},4],"frlist":[{"frturn":1,"alist":[{"frtar":-1,"frab":1}],"caslot":[1,2],"cnslot":[9,8,7],"csslot":[1]}]})",
        body));
    const auto read = fight::readBattleReport(body);
    EXPECT_EQ(read->getType(), ReportBase::Quest);
    // Two armies but one count: both slots stay blank rather than one being filled.
    EXPECT_EQ(read->startSlots, std::vector<ReportArmyInfo>(2));
    // The result is taken from the turn, as caslot outside it is a number and no list. A count too
    // many, the 7, is dropped, and a slot without a state gets 0.
    EXPECT_EQ(read->resultSlots, (std::vector<ReportArmyInfo>{{1, 9, 0, 1}, {2, 8}}));
    EXPECT_TRUE(read->turns.at(0).actions.at(0).counter);
    // Gold needs more than 32 bits. An amount that isn't in the body is -1, which keeps it apart
    // from a real zero.
    EXPECT_EQ(std::pair(read->amounts.gold, read->amounts.crop), std::pair(5000000000L, -1L));
    EXPECT_EQ(read->officers.at(0).star, 1);
    EXPECT_TRUE(read->PrepareFrames());
}

} // namespace
