#pragma once
#include "server/world/Game.h"

// The shapes that several answers share, each written in one place.
namespace server {

Json::Value counts(const Counts& counts, const char* id, const char* number); // [{id, number}]
void put(const Goods& goods, Json::Value& out);                               // whole numbers, as keys of out

Json::Value playerShape(Game& game, const Player& player);
Json::Value cityShape(const Game& game, const City& city);
Json::Value cityTimers(const Game& game, const City& city);
void putCityState(const City& city, Json::Value& out);
Json::Value troopShape(Game& game, const Troop& troop);
Json::Value topShape(Game& game, const Group& group);
Json::Value topShape(Game& game, const Player& player);
Json::Value researchShape(const Game& game, const Player& member, const Group& group);
Json::Value memberShape(const Player& player);

std::vector<Player*> members(Game& game, int64_t group);
int power(const Game& game, const Player& player); // what rankings count
std::string groupName(const Game& game, int64_t group);

} // namespace server
