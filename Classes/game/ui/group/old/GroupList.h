#pragma once

#include "game/ui/kit/Screen.h"

// The groups of the ranking that the player has fetched, and what it says of one of them. No button leads
// here.
class GroupList : public Single<GroupList>, public Screen {
public:
    enum Kind { Applied = 1, Stranger, Diplomacy };

    void showgrouplistmenu();
    void showgroupinfomenu(Kind kind, int64_t groupId, int place);
    void closemenu();

private:
    friend class Single<GroupList>;
    GroupList() : Screen("ui_guildlist.json", 30001) {}
    void initcontrols() override;
    void withdraw(int64_t groupId);

    View card;
    Rows rows;
};
