#pragma once

#include "game/ui/group/FoundingPanel.h"
#include "game/ui/group/RankingList.h"
#include "game/ui/kit/Screen.h"

#include <set>

// The rankings of groups and of commanders. Who has no group applies here, or founds one.
class UI_Rank_Group : public Single<UI_Rank_Group>, public Screen {
public:
    void showmenu();
    void closemenu() { unload(); }
    void onRefreshGroup();
    void onRefreshPower();
    void onCreateClub(bool founded);

private:
    friend class Single<UI_Rank_Group>;
    UI_Rank_Group() : Screen("ui_guildpanel.json", 5000) {}
    void initcontrols() override;
    void Change2Tab(groups::Ranking kind);
    void showButtons();
    void ApplyJoinGroups();

    Tabs tabs;
    RankingList groupList, powerList;
    FoundingPanel founding;
    std::set<int64_t> ticked; // groups
};
