#pragma once

#include "game/ui/kit/Single.h"

// The tabbed mail screen.
class mailMenu : public Single<mailMenu> {
public:
    void onShowDetail();
    void onSendOK();
    void onJoinClub();
    void onRefreshGroupInvite();
    void showgroup();
    void showgroupmail();
    void closeMailMenu();
};
