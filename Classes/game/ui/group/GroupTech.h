#pragma once

#include "game/ui/kit/Single.h"

// The technologies of the group.
class GroupTech : public Single<GroupTech> {
public:
    void showDetail();
    void closemenu();
};
