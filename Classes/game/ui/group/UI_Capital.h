#pragma once

#include "game/ui/kit/Single.h"

// The hub of the player's group.
class UI_Capital : public Single<UI_Capital> {
public:
    void showCapital();
    void onRefreshClub();
    void onRefreshOtherGroup();
    void onRefreshBatlog();
    void onChangedDonateReso();
    void closeCapital();
};
