#pragma once

#include "game/ui/group/FoundingPanel.h"
#include "game/ui/group/RankingList.h"
#include "game/ui/kit/Screen.h"

// A list of groups in which the player chooses one to apply to, or founds his own. No button leads here.
class UI_Group_Join : public Single<UI_Group_Join>, public Screen {
public:
    void showmenu();
    void closemenu() { unload(); }
    void onRefreshGroup();
    void onCreateGroup(bool founded);

private:
    friend class Single<UI_Group_Join>;
    UI_Group_Join() : Screen("ui_guildpanel.json", 5000) {}
    void initcontrols() override;
    void choose(View row, int64_t groupId);

    RankingList list;
    FoundingPanel founding;
};
