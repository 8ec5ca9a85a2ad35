/*
 * Decides which quests are fulfilled, keeps the lists of current and finished ones, and tracks the
 * tasks that come again. run() lets questjudge() through at most every sixth call; that gathers
 * the player's holdings once and passes them by way of isComplete() to quest::judge. triggertask()
 * and addquest() feed currentTasks, while dayTaskProgress holds Open, RewardWaits or Taken for
 * daily and log-in tasks. SetDayTaskMap() has to fill that map first, since a task missing from it
 * counts as Taken.
 */
#include "game/ui/shop/quest/UI_Quest.h"

#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/data/formulas/quests.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

static bool holds(const std::vector<int>& tasks, int task) { return std::ranges::count(tasks, task) > 0; }

// An unknown task has kind 0, so callers needn't check the record themselves.
static int kindOf(int task) {
    const GameTask* record = tables().GetGameTaskByID(task);
    return record ? record->TaskTypes : 0;
}

// -- What the judge is shown

static quest::Holdings::City holdingsOf(const UserCity& city) {
    quest::Holdings::City held{.cell = city.cell(), .army = city.armyMap};
    for (const UserBuilding& building : city.buildingList) held.buildings.push_back(building.id);
    held.technologies.assign(city.usableTechList.begin(), city.usableTechList.end());
    for (int64_t id : city.officerIdList)
        if (const UserOfficer* officer = store().GetUserOfficerByID(id))
            held.officers.push_back({officer->level, officer->star});
    return held;
}

static std::vector<quest::Holdings::Land> wildLands() {
    std::vector<quest::Holdings::Land> lands;
    for (int cell : self().wildGridList)
        if (const UserGrid* grid = store().GetUserGridByID(cell))
            lands.push_back({cell, grid->level, tables().GetGameGridInfoByType(grid->type)->gobase > 0});
    return lands;
}

// Without a current city there is none at all, and nothing is fulfilled.
quest::Holdings UI_Quest::holdings() const {
    const UserCity* current = currentCity();
    if (!current) return {};
    // The current city goes in first; the loop below appends the others and skips it by pointer,
    // so that it isn't counted twice.
    quest::Holdings held{.side = self().getPlayerFaction(),
                         .daysInARow = self().loginStreak,
                         .honour = self().getPlayerHoner(),
                         .leftTrainingArea = self().capitalRegion != 0,
                         .cities = {holdingsOf(*current)},
                         .technologies = {self().techList.begin(), self().techList.end()},
                         .lands = wildLands()};
    for (const _citydata& entry : self().cityList)
        if (const UserCity* city = store().GetUserCityByID(entry.id); city && city != current)
            held.cities.push_back(holdingsOf(*city));
    // battlesWon takes the ConditionType of a finished battle task, not its task number.
    for (int task : battleTasks)
        if (const GameTask* record = tables().GetGameTaskByID(task); record && getTaskComplete(task))
            held.battlesWon.push_back(record->ConditionType);
    return held;
}

// -- Judging

bool UI_Quest::isquestcomplete(int task) { return isComplete(task, holdings()); }

// Not a pure query: fulfilling an open recurring task moves it to RewardWaits.
bool UI_Quest::isComplete(int task, const quest::Holdings& held) {
    const GameTask* record = tables().GetGameTaskByID(task);
    if (!record || held.cities.empty()) return false;
    const bool met = quest::judge(*record, held, tables()).met;
    const bool inARow = record->CompleteCondition == quest::DaysInARow;
    if (!inARow && record->CompleteCondition != quest::NewDay) return met;
    // Reached by DaysInARow and NewDay tasks. Once no longer Open they aren't judged again: a
    // DaysInARow task still counts as complete while its reward waits, a NewDay task doesn't, and
    // Taken gives false for both.
    if (getDayTaskCP(task) != Open) return inARow && getDayTaskCP(task) == RewardWaits;
    if (met) SetDayTaskReward(task);
    return met;
}

std::string UI_Quest::progressText(int task) const {
    const GameTask* record = tables().GetGameTaskByID(task);
    const auto progress = record ? quest::judge(*record, holdings(), tables()).progress : std::nullopt;
    return progress ? "(" + shareText(progress->have, progress->need) + ")" : " ";
}

void UI_Quest::questjudge() {
    const UI_Battle* briefing = UI_Battle::existing();
    if ((briefing && briefing->battlelayoutopen()) || currentTasks.empty()) return;
    const auto remind = [this](int task) {
        HUD::getInstance()->RemindAboutQuest();
        markTab(kindOf(task));
    };
    // Read from the map rather than the loop below, so it is announced even if it isn't among
    // currentTasks.
    if (getDayTaskCP(quest::DailyOrders) == RewardWaits) remind(quest::DailyOrders);
    const quest::Holdings held = holdings();
    for (int task : currentTasks)
        if (isComplete(task, held)) remind(task);
}

void UI_Quest::run() {
    constexpr int Interval = 6;
    // Calls 1 to 5 return here and the 6th goes on. Without a current city the counter keeps
    // rising, so judging starts as soon as there is one.
    if (++secondsUnjudged < Interval || !currentCity()) return;
    secondsUnjudged = 0;
    if (!isLoaded()) questjudge();
}

bool UI_Quest::checkNewWild(int cell) const {
    const UserCity* city = currentCity();
    return city && quest::isBeyondCity(cell, city->cell());
}

// -- The lists

bool UI_Quest::getTaskComplete(int task) const { return holds(finishedTasks, task); }

// A task is listed once at a time. A finished one is refused unless it is daily, since those come
// again.
bool UI_Quest::addquest(int task) {
    if (holds(currentTasks, task) || (getTaskComplete(task) && kindOf(task) != quest::Daily)) return false;
    currentTasks.push_back(task);
    return true;
}

// Trigger ids are grouped by kind: trigger 5 of kind 3 is 30,000,005. A 32-bit int has room for
// kinds up to 214.
constexpr int TriggersOfAKind = 10'000'000;

void UI_Quest::triggertask(int kind) {
    // Stops at the first missing id, so the triggers of a kind must be numbered from 1 without
    // gaps.
    for (int dep = kind * TriggersOfAKind + 1; const GameTrigger* trigger = tables().GetGameTriggerByID(dep);
         ++dep)
        triggertask(trigger->tid, kind);
}

// The server hears of a task just when it has newly entered currentTasks; the other results say
// why nothing was started.
UI_Quest::Triggered UI_Quest::triggertask(int dep, int kind) {
    const GameTrigger* trigger = tables().GetGameTriggerByID(dep + kind * TriggersOfAKind);
    if (!trigger) return NoTrigger;
    if (holds(currentTasks, trigger->task)) return Held;
    if (getTaskComplete(trigger->task) && kindOf(trigger->task) != quest::Daily) return Finished;
    if (!addquest(trigger->task)) return Refused;
    hub().DoNewTask(trigger->task);
    return Started;
}

// -- Rewards

void UI_Quest::showreward(int task) {
    if (const GameTask* record = tables().GetGameTaskByID(task))
        UI_Reward::getInstance()->ShowRewardByInfluence(record->Reward);
}

void UI_Quest::RefreshResourceByTask(int task) {
    const GameTask* record = tables().GetGameTaskByID(task);
    if (const GameInfluence* gives = record ? tables().GetGameInfluenceByID(record->Reward) : nullptr)
        HUD::getInstance()->refreshresourcebyaward(gives->crop, gives->steel, gives->oil, gives->metal,
                                                   gives->gold, 0, gives->money);
}

// -- Tasks that come again

void UI_Quest::SetDayTaskMap() {
    dayTaskProgress.clear();
    // Walks the ids from 0 to the first missing one, so a gap in the table would cut off the
    // recurring tasks behind it.
    for (int task = 0; const GameTask* record = tables().GetGameTaskByID(task); ++task)
        if (record->TaskTypes == quest::Daily || record->TaskTypes == quest::LogIn)
            dayTaskProgress[task] = Open;
}

int UI_Quest::getDayTaskCP(int task) const {
    const auto found = dayTaskProgress.find(task);
    return found == dayTaskProgress.end() ? Taken : found->second;
}

void UI_Quest::SetDayTaskReward(int task) {
    // The check keeps operator[] from adding a task that doesn't recur.
    if (dayTaskProgress.contains(task)) dayTaskProgress[task] = RewardWaits;
}

void UI_Quest::SetLoginTaskToDefault() {
    for (auto& [task, state] : dayTaskProgress)
        if (kindOf(task) == quest::LogIn) state = Open;
}

// Relies on log-in tasks being numbered in their order: those before current become Taken, current
// itself and later ones keep their state.
void UI_Quest::SetPreLoginTaskToCP(int current) {
    for (auto& [task, state] : dayTaskProgress)
        if (task < current && kindOf(task) == quest::LogIn) state = Taken;
}
