/*
 * Both lists arrive by reference and are left unread; nothing is refreshed.
 */
#include "game/ui/group/GroupLand.h"

void GroupLand::onRefreshLand(const std::vector<int>&, const std::vector<int>&) {}
