#pragma once

#include "game/ui/kit/Single.h"

// Founding a city or a military base.
class UI_BuildCity : public Single<UI_BuildCity> {
public:
    void closemenu();
};
