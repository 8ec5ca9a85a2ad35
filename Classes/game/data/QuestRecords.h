#pragma once

#include "game/data/QV7GameDataBase.h"

struct GameTask : QV7GameDataBase {
    GameTask() : QV7GameDataBase(6) {}

    int32_t TaskID{};
    int32_t TaskTypes{}; // 1 day, 3 and 5 the tabs, 4 campaign, 6 log-in
    std::string TaskName, description, target;
    int32_t CompleteCondition{}, ConditionType{}, Amount{};
    IdList PostTaskID; // quests that follow
    int32_t Reward{};  // GameInfluence
    IdList PreTaskID, Accessdialogue;
    int32_t AccessType{}, AccessID{}, CompleteType{}, CompleteID{}, CompleteTrigger{};
    std::string Completedialogue;
};

struct GameTrigger : QV7GameDataBase {
    GameTrigger() : QV7GameDataBase(23) {}

    int32_t dep{}; // the key: kind x 10000000 + number
    int32_t id{}, type{};
    int32_t tid{};  // number of the trigger that follows, of the same kind
    int32_t task{}; // quest that it offers
};

// The technologies that count for a quest.
struct GameQuestTech : QV7GameDataBase {
    GameQuestTech() : QV7GameDataBase(32) {}

    int32_t id{};
    IdList list;
};

struct GameEvent : QV7GameDataBase {
    GameEvent() : QV7GameDataBase(36) {}

    bool isOpenAt(int64_t now) const { return startdate <= now && (enddate == 0 || now <= enddate); }

    int32_t eventid{};
    std::string name, pic;
    int64_t startdate{}, enddate{}; // milliseconds; no enddate: open end
    IdList tasklist;                // GameEventTask
    int32_t type{};
};

struct GameEventTask : QV7GameDataBase {
    GameEventTask() : QV7GameDataBase(37) {}

    struct Bonus {
        enum Type { Influence = 1, Officer, SkillPoints, PolicyHours, Item };
        int32_t type = 0, id = 0, amount = 0;
    };
    std::vector<Bonus> bonuses() const; // what a shorter list lacks counts as 0
    bool comesAgain() const { return tasktype == 2; }

    int32_t taskid{}, tasktype{};
    int32_t conditionnum{};
    std::string conditiondes;
    IdList bonustype, bonusid, bonusnum; // each place in the three lists is one bonus
    int32_t begintime{}, endtime{};      // seconds; the table has milliseconds
    int32_t conditiontype{}, conditionid{}, conditionaddon{};
};

struct GameOverLord : QV7GameDataBase {
    GameOverLord() : QV7GameDataBase(45) {}

    // Items with their counts; a count that is missing is 0.
    std::vector<std::pair<int32_t, int32_t>> rewards() const;

    int32_t id{};
    std::string title, target, description;
    IdList rewardlist, rewardnum;                           // items and how many of each
    int32_t conditiontype{}, conditionid{}, conditionnum{}; // the server's
};
