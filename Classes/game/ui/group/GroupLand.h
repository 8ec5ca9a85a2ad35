#pragma once

#include "game/ui/kit/Single.h"

#include <vector>

// The famous cities that the group holds.
class GroupLand : public Single<GroupLand> {
public:
    void onRefreshLand(const std::vector<int>& cells, const std::vector<int>& counts);
};
