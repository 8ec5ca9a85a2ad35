#pragma once
#include "server/world/Game.h"

namespace server {

// Pays a quest that the player has and has fulfilled, and offers those that follow it.
bool finishQuest(Game& game, Player& player, const GameTask& task);

} // namespace server
