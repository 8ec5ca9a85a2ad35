/*
 * Answers the client's quest requests: which tasks are open, claiming a reward, and taking up a
 * triggered task. A claim runs from finish, which picks one of three functions by task type,
 * through fulfilled, which judges a snapshot of the player's state, to pay, which hands out the
 * reward. Quests move from player.tasks to player.finishedTasks, while daily and log-in tasks
 * leave the time of their last payment in player.dayTasks.
 */
#include "game/data/formulas/quests.h"
#include "server/commands/Commands.h"
#include "server/commands/Quests.h"
#include "server/world/Deeds.h"

#include <algorithm>

// Quests, the day's task and the rewards for days in a row.
namespace server {
namespace {

// -- The judge's view of a player

quest::Holdings::City holdingsOf(const Game& game, const Player& player, const City& city) {
    quest::Holdings::City held{.cell = city.cell};
    for (const Building& building : city.blist) held.buildings.push_back(building.bid);
    held.technologies.assign(player.techs.begin(), player.techs.end());
    for (const Officer& officer : player.officers)
        if (officer.cityid == city.cityid) held.officers.push_back({officer.lv, officer.star});
    // Adds rather than assigns, as the troop loop below adds to the same entries: 30 of a unit in
    // the city and 20 in one of its troops make 50.
    for (const auto& [unit, count] : city.armies) held.army[int32_t(unit)] += count;
    // The game may not know yet that soldiers have left.
    for (const auto& [id, troop] : game.world.troops)
        if (troop.cid == city.cityid)
            for (const auto& [unit, count] : troop.army) held.army[int32_t(unit)] += count;
    return held;
}

quest::Holdings holdingsOf(Game& game, const Player& player) {
    const QV7GameDataSys& tables = game.rules.tables;
    quest::Holdings held{.side = player.faction, .daysInARow = player.streak, .honour = player.honer};
    for (const City* city : game.cities(player)) {
        held.cities.push_back(holdingsOf(game, player, *city));
        // The flag is taken from the city at uccid alone; where the other cities lie does not
        // matter.
        if (city->cityid == player.uccid) held.leftTrainingArea = city->map != Game::Newcomers;
    }
    held.technologies.assign(player.techs.begin(), player.techs.end());
    for (const Land* land : wildLands(game, player)) {
        const Terrain::Cell& ground = game.terrain(land->map)[land->cell];
        held.lands.push_back(
            {land->cell, ground.level, tables.GetGameGridInfoByType(ground.type)->gobase > 0});
    }
    // Battles are noted by the task's ConditionType, not its id. Finished ids that the tables do
    // not know are passed over.
    for (int32_t id : player.finishedTasks)
        if (const GameTask* task = tables.GetGameTaskByID(id); task && task->TaskTypes == quest::Campaign)
            held.battlesWon.push_back(task->ConditionType);
    return held;
}

// Seen from any of the player's cities. The campaign is fought in the game, whose word counts.
bool fulfilled(Game& game, const Player& player, const GameTask& task) {
    if (task.TaskTypes == quest::Campaign) return true;
    // The holdings are built once and only the index current moves from city to city. Without
    // cities the loop never runs and the task counts as unfulfilled.
    quest::Holdings held = holdingsOf(game, player);
    for (; held.current < held.cities.size(); ++held.current)
        if (quest::judge(task, held, game.rules.tables).met) return true;
    return false;
}

// -- Tasks that come again

bool paidSince(const Player& player, int32_t task, int64_t day) {
    // dayTasks holds a time, which dayOf turns into a day number for the comparison. A task
    // without an entry was never paid.
    const auto last = player.dayTasks.find(task);
    return last != player.dayTasks.end() && dayOf(player, last->second) >= day;
}

bool paidInThisRow(const Player& player, int32_t task) {
    // The row's first day: with lastDay 20 and a streak of 3 it is 18, so a payment on day 17
    // belongs to an earlier row and does not count.
    return paidSince(player, task, player.lastDay - player.streak + 1);
}

// The game takes the log-in tasks before the one that is listed as done.
std::optional<int32_t> currentLogInTask(const Game& game, const Player& player) {
    const std::vector<const GameTask*> row = logInTasks(game);
    // The first unpaid task wins, and the last one is named even when it is paid. Only an empty
    // row gives no task.
    for (const GameTask* task : row)
        if (task == row.back() || !paidInThisRow(player, task->TaskID)) return task->TaskID;
    return {};
}

// Judges and rewards but records nothing, so each caller has to note the payment itself or the
// task could be claimed again.
bool pay(Game& game, Player& player, const GameTask& task) {
    if (!fulfilled(game, player, task)) return false;
    game.give(player, game.city(player, player.uccid), game.rules.effects(task.Reward));
    return true;
}

bool finishDaily(Game& game, Player& player, const GameTask& task) {
    if (paidSince(player, task.TaskID, dayOf(player, game.now())) || !pay(game, player, task)) return false;
    player.dayTasks[task.TaskID] = game.now();
    return true;
}

// Earlier days that were left lying come with it: from now on the game shows them as taken.
bool finishLogIn(Game& game, Player& player, const GameTask& task) {
    if (paidInThisRow(player, task.TaskID) || !fulfilled(game, player, task)) return false;
    // With tasks 1 to 3 and only 1 paid, a claim for 3 pays 2 and 3. An earlier day that pay
    // refuses stays unmarked.
    for (const GameTask* day : logInTasks(game))
        if (day->TaskID <= task.TaskID && !paidInThisRow(player, day->TaskID) && pay(game, player, *day))
            player.dayTasks[day->TaskID] = game.now();
    return true;
}

// -- Quests

void offer(Player& player, int32_t task) {
    // Keeps a quest from being listed twice or coming back once finished, so callers may offer the
    // same one repeatedly.
    if (!player.finishedTasks.contains(task) && !std::ranges::count(player.tasks, task))
        player.tasks.push_back(task);
}

// What follows a quest may have been written after the player had finished it.
void offerFollowers(const Game& game, Player& player) {
    for (int32_t id : player.finishedTasks)
        if (const GameTask* task = game.rules.tables.GetGameTaskByID(id))
            for (int32_t next : task->PostTaskID) offer(player, next);
}

Answer list(Game& game, Player& player, JsonView) {
    offerFollowers(game, player);
    Json::Value out;
    out["ftasks"] = toJson(player.finishedTasks);
    out["rtasks"] = toJson(player.tasks);
    // Log-in and event tasks are added to the answer only; player.tasks does not hold them.
    if (const auto day = currentLogInTask(game, player)) out["rtasks"].append(*day);
    for (int32_t task : runningEventTasks(game, player)) out["rtasks"].append(task);
    return out;
}

Answer finish(Game& game, Player& player, JsonView body) {
    const GameTask* task = game.rules.tables.GetGameTaskByID(body["tindex"].integer());
    if (!task) return Answer::refused();
    // The day is counted before anything is judged, since holdingsOf reads the streak and
    // paidInThisRow reads lastDay and streak.
    countDay(game, player);
    const auto finishIt = task->TaskTypes == quest::Daily   ? finishDaily
                          : task->TaskTypes == quest::LogIn ? finishLogIn
                                                            : finishQuest;
    return finishIt(game, player, *task) ? Answer("tindex", task->TaskID) : Answer::refused();
}

// Only what a trigger calls up can be taken by asking.
Answer take(Game& game, Player& player, JsonView body) {
    const int32_t id = body["tindex"].integer();
    const auto callsIt = [=](const auto& trigger) { return trigger.second.task == id; };
    if (std::ranges::none_of(game.rules.tables.All<GameTrigger>(), callsIt)) return Answer::refused();
    // A task already open or finished is still answered with success, though offer then changes
    // nothing.
    offer(player, id);
    return {"tindex", id};
}

} // namespace

bool finishQuest(Game& game, Player& player, const GameTask& task) {
    // Being listed is checked before pay, because pay hands out the reward at once. A refusal
    // leaves both lists as they were.
    if (!std::ranges::count(player.tasks, task.TaskID) || !pay(game, player, task)) return false;
    std::erase(player.tasks, task.TaskID);
    player.finishedTasks.insert(task.TaskID);
    for (int32_t next : task.PostTaskID) offer(player, next);
    // Comes after the insert, as the quest just finished may be a chapter's opener or its previous
    // one. A chapter without a previous quest needs its opener alone.
    for (const quest::Chapter& chapter : quest::chaptersOf(player.faction))
        if (player.finishedTasks.contains(chapter.opener) &&
            (!chapter.previous || player.finishedTasks.contains(*chapter.previous)))
            offer(player, chapter.quest);
    return true;
}

CommandTable questCommands() {
    return {
        {cmd::GetTaskInfo, list},
        {cmd::FinishTask, finish},
        {cmd::NewTask, take},
    };
}

} // namespace server
