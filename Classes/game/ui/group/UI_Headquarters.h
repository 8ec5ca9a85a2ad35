#pragma once

#include "game/ui/kit/Single.h"

// The battle logs of the group.
class UI_Headquarters : public Single<UI_Headquarters> {
public:
    void showHeadquarters();
    void onRefreshBatlog();
    void onRefreshSharedBatlog();
    void closeHeadquarters();
};
