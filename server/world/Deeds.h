#pragma once
#include "server/world/Game.h"

// What a player has done and when: the measure of events, overlord missions and the days' rewards.
namespace server {

// Days begin at midnight where the player is, as they do for his game. What he did before he went east was on
// the day that it was there: no hour of yesterday's becomes one of today's.
int64_t dayOf(const Player& player, int64_t time);
// He plays in another zone. Once a day at most, or he could have a new day, and its gifts, whenever he likes.
void moveTo(const Game& game, Player& player, int32_t zone);

std::vector<const GameTask*> logInTasks(const Game& game); // one for each day in a row
// The player is here today. After the last day that has a reward the row begins anew.
void countDay(const Game& game, Player& player);

// The player's lands without those that his cities stand on.
std::vector<const Land*> wildLands(Game& game, const Player& player);

std::vector<int32_t> runningEventTasks(const Game& game, const Player& player);
// Of a task that comes again, what was paid for counts no more.
int64_t eventProgress(Game& game, const Player& player, const GameEventTask& task);

// Missions are done in their order, and stay done. The player hears of it.
void checkMissions(Game& game, Player& player);
int64_t missionProgress(Game& game, const Player& player); // of the one under way

} // namespace server
