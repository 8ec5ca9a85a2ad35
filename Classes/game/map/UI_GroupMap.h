#pragma once

#include "game/ui/Single.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// A group that holds land in a region.
struct RegionGroup {
    int64_t id = 0;
    std::string name;
    int cities = 0;
    int members = 0;
};

// The region map of the groups.
class UI_GroupMap : public Single<UI_GroupMap> {
public:
    void showmenu();
    void closemenu();
    bool isLoaded() const;
    void onRefreshRegionGroup();
    void showAreaName(bool visible);

    std::map<int, int> regionStates;
    std::vector<RegionGroup> groups;
};
