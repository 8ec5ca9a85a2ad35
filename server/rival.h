#pragma once
#include "server/world/Game.h"

namespace server {

// Once a player's protection has ended, one of the world's own commanders who is no friend of his declares
// war now and then and raids his capital, with less than an army that stands on guard. Called while he is
// here.
void provokeRival(Game& game, Player& player);

} // namespace server
