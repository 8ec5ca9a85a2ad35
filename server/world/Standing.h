#pragma once
#include "server/world/Game.h"

#include "game/data/formulas/powers.h"

// What a commander counts for: his eight powers, his records and the medals they earn.
namespace server {

formulas::Powers powersOf(const Game& game, const Player& player);
void putScores(const Game& game, const Player& player, Json::Value& out);

Json::Value records(const Game& game, const Player& player);
// Gives the player the medals that his records have earned by now.
void awardMedals(const Game& game, Player& player);
Json::Value medals(const Player& player);

} // namespace server
