/*
 * Judges each quest twice against a player's holdings: just short of the goal, and again after one
 * deed that reaches it. nearlyThere builds the starting holdings, a Case gives the quest, the deed
 * and the progress expected before and after, and verdictOn wraps the numbers in a GameTask with
 * small tables of its own and calls judge. The last two tests cover lands that do not count and
 * quests that stay unmet.
 */
#include "game/data/formulas/quests.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/cells.h"

#include <gtest/gtest.h>

#include <functional>

using namespace quest;

namespace {

// Corner touches Home diagonally, and Far lies two columns off. Land that touches the city does
// not count for the quests, so conquer uses Far.
constexpr int Home = cellAt(100, 100), Corner = cellAt(101, 101), Far = cellAt(102, 100);

// A player of the Axis with two cities, who falls just short of every quest below.
Holdings nearlyThere() {
    Holdings::City home{
        .cell = Home, .technologies = {20101}, .officers = {}, .army = {{30102, 30}, {30101, 99}}};
    // Near misses: the factory 10500 is of level 0 and does not count, two of the four works share
    // series 115, and 10201 three times with 10202 makes four dwellings, as 10200 is left out. The
    // buildings of the other city do not help the quests judged by id.
    home.buildings = {10102, 10301, 10500, 11501, 11502, 11601, 11701, 10201, 10201, 10202, 10201, 10200};
    const Holdings::City other{.cell = cellAt(200, 200),
                               .buildings = {10503, 11801, 10201},
                               .officers = {{.level = 3, .star = 2}, {.level = 2, .star = 1}},
                               .army = {{30102, 19}}};
    return {.side = 2,
            .daysInARow = 2,
            .honour = 99,
            .cities = {home, other},
            .technologies = {20101, 20301},
            .lands = {{.cell = Home + 1, .level = 2, .yields = true}},
            .battlesWon = {10201, 10101, 20201}};
}

struct Case {
    const char* name;
    int condition, parameter, amount; // by its id: the id stands as the parameter
    Progress before;
    std::function<void(Holdings&)> deed;
    Progress after;
};

// Copies id and count into the lambda, which runs after this call has returned.
auto build(int id, size_t count = 1) {
    return [=](Holdings& h) { h.cities[0].buildings.insert(h.cities[0].buildings.end(), count, id); };
}
auto hire(int level, int star) {
    return [=](Holdings& h) { h.cities[0].officers.push_back({level, star}); };
}
auto conquer(int level) {
    return [=](Holdings& h) { h.lands.push_back({Far, level, true}); };
}

Verdict verdictOn(int condition, int parameter, int amount, const Holdings& holdings) {
    QV7GameDataSys tables;
    GameQuestTech list;
    list.list = {20101, 20201};
    tables.InsertGameQuestTechByID(10, list);
    GameTask task;
    // One number fills both fields, so a case of ByItsId passes the quest's id as its parameter.
    task.TaskID = task.ConditionType = parameter;
    task.CompleteCondition = condition;
    task.Amount = amount;
    return judge(task, holdings, tables);
}

} // namespace

TEST(QuestJudge, EachConditionUnmetAndMet) {
    // The amount is not the goal everywhere: a single building of 10504 or higher is enough, so
    // that quest is met at 1 of 3. Soldiers add up over both cities, 30 + 19 = 49 and then 30 + 21
    // = 51, without the 99 of 30101.
    const Case cases[] = {
        {"soldiers of his side",
         Soldiers,
         30100,
         50,
         {49, 50},
         [](auto& h) { h.cities[1].army[30102] = 21; },
         {51, 50}},
        {"one building is enough", Building, 10504, 3, {0, 3}, build(10505), {1, 3}},
        {"a technology",
         Technology,
         20102,
         5,
         {0, 1},
         [](auto& h) { h.cities[1].technologies = {20103}; },
         {1, 1}},
        {"honour", Honour, 0, 100, {99, 100}, [](auto& h) { h.honour = 100; }, {100, 100}},
        {"days", DaysInARow, 0, 7, {2, 7}, [](auto& h) { h.daysInARow = 9; }, {7, 7}},
        {"a list",
         TechnologiesOfList,
         10,
         2,
         {1, 2},
         [](auto& h) { h.technologies.push_back(20201); },
         {2, 2}},
        {"stars", OfficersOfStar, 2, 2, {1, 2}, hire(1, 3), {2, 2}},
        {"lands", ResourceLands, 2, 1, {0, 1}, conquer(2), {1, 1}},
        {"levels", OfficersOfLevel, 3, 2, {1, 2}, hire(3, 1), {2, 2}},
        {"his chapter",
         BattlesOfChapter,
         1,
         2,
         {1, 2},
         [](auto& h) {
             // Before this, only 10201 counted, not 10101 or 20201. Now three wins count, but
             // progress stops at the goal, 2 of 2.
             h.battlesWon = {10201, 10202, 10203};
         },
         {2, 2}},
        {"a factory that stands", ByItsId, HeadquartersAndFactory, 1, {1, 2}, build(10501), {2, 2}},
        {"two farms are no works", ByItsId, FourWorks, 1, {4, 4}, build(11801), {5, 4}},
        {"an officer here", ByItsId, AnOfficer, 1, {0, 1}, hire(1, 1), {1, 1}},
        {"a promotion here", ByItsId, APromotion, 1, {0, 1}, hire(2, 1), {1, 1}},
        {"a land beyond the city", ByItsId, AWildLand, 1, {0, 1}, conquer(1), {1, 1}},
        {"five dwellings", ByItsId, FiveDwellings, 1, {4, 5}, build(10201), {5, 5}},
        {"ten dwellings", ByItsId, TenDwellings, 1, {4, 10}, build(10201, 6), {10, 10}},
        {"Europe", ByItsId, LeaveTrainingArea, 1, {0, 1}, [](auto& h) { h.leftTrainingArea = true; }, {1, 1}},
    };
    for (const Case& each : cases) {
        Holdings holdings = nearlyThere();
        const Verdict before = verdictOn(each.condition, each.parameter, each.amount, holdings);
        each.deed(holdings);
        const Verdict after = verdictOn(each.condition, each.parameter, each.amount, holdings);
        EXPECT_TRUE(!before.met && before.progress == each.before) << each.name;
        EXPECT_TRUE(after.met && after.progress == each.after) << each.name;
    }
}

TEST(QuestJudge, ALandCountsOnlyBeyondTheCityAndAtItsVeryLevel) {
    Holdings holdings = nearlyThere();
    // Each land fails in one point: Corner touches the city, Far is of level 3 instead of 2, and
    // the last yields nothing.
    holdings.lands = {{Corner, 2, true}, {Far, 3, true}, {Far + 1, 2, false}};
    const Verdict verdict = verdictOn(ResourceLands, 2, 1, holdings);
    EXPECT_FALSE(verdict.met);
    EXPECT_EQ(verdict.progress, (Progress{0, 1}));
}

TEST(QuestJudge, WhatItDoesNotKnowIsNeverMet) {
    // An amount of 0 must not make an unknown quest count as done.
    for (int condition : {1, 5, 8, 9, 11, int(ByItsId)}) {
        const Verdict verdict = verdictOn(condition, 999, 0, nearlyThere());
        EXPECT_TRUE(!verdict.met && !verdict.progress) << condition;
    }
    EXPECT_EQ(verdictOn(21, 0, 0, nearlyThere()).progress, (Progress{0, 1}));
    EXPECT_FALSE(verdictOn(TechnologiesOfList, 11, 1, nearlyThere()).met);
    // 0 of 0 honour would count as reached if the missing city did not prevent it.
    EXPECT_FALSE(verdictOn(Honour, 0, 0, Holdings{}).met); // without a city
}
