#pragma once
#include "server/world/Game.h"

namespace server {

// Once a player's protection has ended, the nearest of the world's own commanders who is no friend of his now
// and then declares war and raids his capital, with less than would meet the raid. Called while he is here.
void provokeRival(Game& game, Player& player);

} // namespace server
