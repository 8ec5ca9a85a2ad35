/*
 * Answers requests about quests and missions. A quest taken lands in player.tasks; finishing it
 * pays the reward, then either stamps the day or moves the id to finishedTasks and opens the
 * quests that follow. openTo only decides whether a quest may be paid now. Missions use two sets,
 * and a reward needs the id in missionsDone and not yet in missionsPaid.
 */
#include "server/commands/Commands.h"
#include "server/commands/Shapes.h"

#include <algorithm>

// Quests. The game itself judges when one is fulfilled.
namespace server {
namespace {

enum Kind { Daily = 1, Campaign = 4, LogIn = 6 };

Answer list(Game&, Player& player, JsonView) {
    Json::Value out;
    out["ftasks"] = toJson(player.finishedTasks);
    out["rtasks"] = toJson(player.tasks);
    return out;
}

// Days are whole multiples of 86,400,000 ms, so a daily quest reopens at the day boundary, not 24
// hours after the last time: finished at 86,399,000 it is open again at 86,400,000, because day 0
// differs from day 1.
bool openTo(const Player& player, const GameTask& task, int64_t now) {
    constexpr int64_t Day = 86400'000;
    if (task.TaskTypes == Daily || task.TaskTypes == LogIn) {
        auto last = player.dayTasks.find(task.TaskID);
        return last == player.dayTasks.end() || last->second / Day != now / Day;
    }
    if (player.finishedTasks.contains(task.TaskID)) return false;
    // A Campaign quest can be finished without having been taken; other kinds that reach this line
    // must be in the player's list.
    return task.TaskTypes == Campaign || std::ranges::count(player.tasks, task.TaskID) > 0;
}

Answer finish(Game& game, Player& player, JsonView body) {
    const int32_t id = body["tindex"].integer();
    const GameTask* task = game.rules.tables.GetGameTaskByID(id);
    if (!task || !openTo(player, *task, game.now())) return Answer::refused();
    game.give(player, game.city(player, player.uccid), game.rules.effects(task->Reward));
    if (task->TaskTypes == Daily || task->TaskTypes == LogIn) {
        player.dayTasks[id] = game.now();
    } else {
        player.finishedTasks.insert(id);
        std::erase(player.tasks, id);
        // Followers already finished or already open are passed over, so no id enters the list
        // twice.
        for (int32_t next : task->PostTaskID)
            if (!player.finishedTasks.contains(next) && !std::ranges::count(player.tasks, next))
                player.tasks.push_back(next);
    }
    return {"tindex", id};
}

Answer take(Game& game, Player& player, JsonView body) {
    const int32_t id = body["tindex"].integer();
    if (!game.rules.tables.GetGameTaskByID(id)) return Answer::refused();
    // Taking a quest again changes nothing, yet is answered like the first time.
    if (!std::ranges::count(player.tasks, id) && !player.finishedTasks.contains(id))
        player.tasks.push_back(id);
    return {"tindex", id};
}

Answer eventProgress(Game&, Player&, JsonView) { return {"dtcn", 0}; }

Answer finishEventTask(Game&, Player&, JsonView) { return Answer::refused(); } // none has made progress yet

Answer missions(Game&, Player& player, JsonView body) {
    Json::Value out;
    out["gfmq"] = toJson(player.missionsDone);
    out["grmq"] = toJson(player.missionsPaid);
    return out;
}

Answer rewardMission(Game& game, Player& player, JsonView body) {
    const int32_t id = body["mqin"].integer();
    const GameOverLord* mission = game.rules.tables.GetGameOverLordByID(id);
    // The insert stands last because it marks the mission as paid: it may run only once the other
    // tests have passed. For a repeated request its second is false, and nothing is given again.
    if (!mission || !player.missionsDone.contains(id) || !player.missionsPaid.insert(id).second)
        return Answer::refused();
    for (size_t i = 0; i < std::min(mission->rewardlist.size(), mission->rewardnum.size()); ++i)
        game.giveItem(player, mission->rewardlist[i], mission->rewardnum[i]);
    return {};
}

} // namespace

CommandTable taskCommands() {
    return {
        {cmd::GetTaskInfo, list},
        {cmd::FinishTask, finish},
        {cmd::NewTask, take},
        {cmd::GetEventTaskStatus, eventProgress},
        {cmd::FinishEventTask, finishEventTask},
        {cmd::RefreshOverlord, missions},
        {cmd::OverlordReward, rewardMission},
    };
}

} // namespace server
