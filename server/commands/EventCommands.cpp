/*
 * Answers the game's commands about event tasks, overlord missions and the world's bulletins. The
 * table at the end ties each command to a handler, which gets the game, the asking player and the
 * JSON body and returns an Answer. Both payouts go the same way: find the rule by the id in the
 * body, check that something is due, note it on the player as paid, and then hand out the goods.
 */
#include "server/commands/Commands.h"
#include "server/world/Deeds.h"
#include "server/world/Officers.h"

#include <algorithm>

// Events, overlord missions and the notices of those who run the world.
namespace server {
namespace {

// Null stands both for a task that is not running for this player and for an id the tables do not
// know, so the caller needs a single test.
const GameEventTask* runningTask(const Game& game, const Player& player, JsonView body) {
    const int32_t id = body["tindex"].integer();
    const bool runs = std::ranges::count(runningEventTasks(game, player), id) > 0;
    return runs ? game.rules.tables.GetGameEventTaskByID(id) : nullptr;
}

Answer eventStatus(Game& game, Player& player, JsonView body) {
    const GameEventTask* task = game.rules.tables.GetGameEventTaskByID(body["tindex"].integer());
    return task ? Answer("dtcn", Json::Int64(eventProgress(game, player, *task))) : Answer::refused();
}

void give(Game& game, Player& player, const GameEventTask::Bonus& bonus) {
    using Bonus = GameEventTask::Bonus;
    // There may be no capital: an officer is then left out, while influence is passed on with the
    // null.
    City* capital = game.city(player, player.uccid);
    if (bonus.type == Bonus::Influence) game.give(player, capital, game.rules.effects(bonus.id));
    if (bonus.type == Bonus::Officer && capital) // he comes even to a full house
        enlist(player, *capital, newOfficer(game, player, bonus.id, Abilities[lrand48() % 3]));
    if (bonus.type == Bonus::SkillPoints) player.uacp += bonus.amount;
    if (bonus.type == Bonus::PolicyHours) player.policyHours[bonus.id] += bonus.amount;
    if (bonus.type == Bonus::Item) game.giveItem(player, bonus.id, bonus.amount);
}

Answer finishEventTask(Game& game, Player& player, JsonView body) {
    const GameEventTask* task = runningTask(game, player, body);
    // Whole conditions count: progress 25 with a conditionnum of 10 pays 2 times, or once if the
    // task does not come again.
    int64_t times = task ? eventProgress(game, player, *task) / task->conditionnum : 0;
    if (times < 1) return Answer::refused();
    if (!task->comesAgain()) times = 1;
    player.eventsPaid[task->taskid] += int32_t(times);
    for (int64_t paid = 0; paid < times; ++paid)
        for (const GameEventTask::Bonus& bonus : task->bonuses()) give(game, player, bonus);
    return {"tn", Json::Int64(times)};
}

Answer missions(Game& game, Player& player, JsonView) {
    checkMissions(game, player);
    Json::Value out;
    out["gfmq"] = toJson(player.missionsDone);
    out["grmq"] = toJson(player.missionsPaid);
    out["gmqn"] = Json::Int64(missionProgress(game, player));
    return out;
}

Answer rewardMission(Game& game, Player& player, JsonView body) {
    const int32_t id = body["mqin"].integer();
    const GameOverLord* mission = game.rules.tables.GetGameOverLordByID(id);
    // The order matters: insert() marks the mission as paid, so it may run only once the mission
    // is known and done. It yields false for an id already in the set, which refuses a second
    // claim.
    if (!mission || !player.missionsDone.contains(id) || !player.missionsPaid.insert(id).second)
        return Answer::refused();
    for (const auto& [item, count] : mission->rewards()) game.giveItem(player, item, count);
    return {};
}

Answer bulletins(Game& game, Player&, JsonView) {
    Json::Value out;
    out["uiindex"] = 1; // the whole list
    out["bl"] = toJson(game.world.bulletins);
    return out;
}

} // namespace

CommandTable eventCommands() {
    return {
        {cmd::GetEventTaskStatus, eventStatus}, {cmd::FinishEventTask, finishEventTask},
        {cmd::RefreshOverlord, missions},       {cmd::OverlordReward, rewardMission},
        {cmd::RefreshNotice, bulletins},
    };
}

} // namespace server
