#pragma once

#include "game/ui/group/FoundingPanel.h"
#include "game/ui/group/RankingList.h"
#include "game/ui/kit/Screen.h"

// The older ranking of groups. No button leads here, but the newer one gets its first page through it.
class UI_Rank : public Single<UI_Rank>, public Screen {
public:
    void showmenu();
    void closemenu() { unload(); }
    void onRefreshSelfGroup();
    void onRefreshGroup();

private:
    friend class Single<UI_Rank>;
    UI_Rank() : Screen("ui_guildlist.json", 5000) {}
    void initcontrols() override;

    RankingList list;
    FoundingPanel founding;
};
