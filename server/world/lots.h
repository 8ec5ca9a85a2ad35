#pragma once
#include "server/world/Records.h"

namespace server {

// Each building that stands nowhere in its city gets a place there that no other one has.
void giveLots(City& city);

} // namespace server
