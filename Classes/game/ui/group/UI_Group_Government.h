#pragma once

#include "game/ui/kit/Single.h"

// Members, diplomacy and land of the group.
class UI_Group_Government : public Single<UI_Group_Government> {
public:
    void onRefreshClub();
    void nextinvite();
    void nexttongmeng();
    void nextdidui();
    void showjuntuanxinxi();
    void closeGovernment();
};
