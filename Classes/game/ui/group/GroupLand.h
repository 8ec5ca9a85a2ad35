#pragma once

#include "game/ui/kit/Screen.h"

// The famous cities that the group holds, and what they give. It lies over the government hall.
class GroupLand : public Single<GroupLand>, public Screen {
public:
    void showmenu();
    void closemenu() { unload(); }
    void onRefreshLand(const std::vector<int>& cells, const std::vector<int>& troops);

private:
    friend class Single<GroupLand>;
    GroupLand() : Screen("ui_guildland.json", 6000) {}
    void initcontrols() override;
    void touchland(View row, int cell);

    Rows cities, gains;
};
