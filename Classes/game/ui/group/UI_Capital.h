#pragma once

#include "game/ui/kit/Screen.h"

class UserClub;

// The hub of the player's group: a glance at its standing, its battles and its research, and the doors to its
// buildings.
class UI_Capital : public Single<UI_Capital>, public Screen {
public:
    void showCapital();
    void closeCapital() { unload(); }
    void onRefreshClub();
    void onRefreshOtherGroup();
    void onRefreshBatlog();
    void onRefreshSharedBatlog();              // in the place of the members' battles
    static void touchmember(int64_t memberId); // no row of the layout leads here

private:
    friend class Single<UI_Capital>;
    UI_Capital() : Screen("ui_guild_new.json", 4000) {}
    void initcontrols() override;
    void showWaijiao(const UserClub& group);
    void showTech();

    Rows otherGroups, battles, sharedBattles, technologies;
};
