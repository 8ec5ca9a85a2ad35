#pragma once

#include "game/ui/Single.h"

// One topic.
class UI_FAQ_Vote : public Single<UI_FAQ_Vote> {
public:
    void closemenu();
};
