#pragma once

#include "game/ui/kit/Single.h"

// A mountain pass.
class UI_PassInfo : public Single<UI_PassInfo> {
public:
    void OnRefreshPassTroop();
    void CloseMenu();
};
