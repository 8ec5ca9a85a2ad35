#pragma once
#include "server/world/Game.h"

// The world's own commanders, as data/world.json tells of them. How they answer a player stands with the
// commands that he sends.
namespace server::settlers {

// Both throw std::runtime_error when the file can't be followed. The first is for every start: a world that
// is settled already follows it too.
void check(const Game& game);
void moveIn(Game& game); // into a world that is still empty
void welcome(Game& game, Player& newcomer);
// While a player is here: the market is never bare, a fellow member stations troops with him, and a rival
// stirs.
void attend(Game& game, Player& player);

} // namespace server::settlers
