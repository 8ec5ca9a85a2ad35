#pragma once
#include "server/world/Game.h"

namespace server {

// Adds to a stored world what the server that wrote it didn't know yet.
void bringUpToDate(Game& game);

} // namespace server
