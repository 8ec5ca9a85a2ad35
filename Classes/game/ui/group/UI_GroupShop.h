#pragma once

#include "game/ui/kit/Single.h"

// The shop of the group.
class UI_GroupShop : public Single<UI_GroupShop> {
public:
    void run();
    void showShopList();
    void setMyContribution();
    void closemenu();
};
