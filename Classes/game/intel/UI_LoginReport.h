#pragma once

#include "game/ui/kit/Single.h"

// What happened while the player was away.
class UI_LoginReport : public Single<UI_LoginReport> {
public:
    void showLoginReport();
    void closeLoginReport();
};
