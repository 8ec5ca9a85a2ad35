#pragma once
#include "server/world/Game.h"

// The world's own commanders, as data/world.json tells of them. How they answer a player stands with the
// commands that he sends.
namespace server::settlers {

// Into a world that is still empty. Throws std::runtime_error when the file can't be followed.
void moveIn(Game& game);
void welcome(Game& game, Player& newcomer);
// While a player is here: the market is never bare, a fellow member stations troops with him, and a rival
// stirs.
void attend(Game& game, Player& player);

} // namespace server::settlers
