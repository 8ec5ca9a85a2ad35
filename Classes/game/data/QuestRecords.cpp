/*
 * Ties the fields of quest and event records to the keys of their tables, so that loadRecords can
 * fill them, and joins the parallel reward lists that arrive with them. The list of bonus types or
 * items sets how many rewards come out.
 */
#include "game/data/QuestRecords.h"

#include "game/data/TableReader.h"

KEYS(GameTask, TaskID, K(TaskTypes), K(TaskName), K(description), K(target), K(CompleteCondition),
     K(ConditionType), K(Amount), K(PostTaskID), K(Reward), K(PreTaskID), K(Accessdialogue), K(AccessType),
     K(AccessID), K(CompleteType), K(CompleteID), K(CompleteTrigger), K(Completedialogue))

KEYS(GameTrigger, dep, K(id), K(type), K(tid), K(task))

KEYS(GameQuestTech, id, K(list))

KEYS(GameEvent, eventid, K(name), K(pic), K(startdate), K(enddate), K(tasklist), K(type))

KEYS(GameEventTask, taskid, K(tasktype), K(conditionnum), K(conditiondes), K(bonustype), K(bonusid),
     K(bonusnum), {"begintime", &Record::begintime, 1000}, {"endtime", &Record::endtime, 1000},
     K(conditiontype), K(conditionid), K(conditionaddon))

KEYS(GameOverLord, id, K(title), K(target), K(description), K(rewardlist), K(rewardnum), K(conditiontype),
     K(conditionid), K(conditionnum))

static int32_t partner(const IdList& list, size_t place) { return place < list.size() ? list[place] : 0; }

// Types 5, 3 with ids 101 and amounts 2, 50 give {5, 101, 2} and {3, 0, 50}.
std::vector<GameEventTask::Bonus> GameEventTask::bonuses() const {
    std::vector<Bonus> all;
    for (size_t i = 0; i < bonustype.size(); ++i)
        all.push_back({bonustype[i], partner(bonusid, i), partner(bonusnum, i)});
    return all;
}

std::vector<std::pair<int32_t, int32_t>> GameOverLord::rewards() const {
    std::vector<std::pair<int32_t, int32_t>> all;
    // Counts past the end of rewardlist are ignored, and an item listed twice stays two pairs.
    for (size_t i = 0; i < rewardlist.size(); ++i) all.emplace_back(rewardlist[i], partner(rewardnum, i));
    return all;
}
