#pragma once

#include "game/ui/kit/Single.h"

#include <vector>

// The player's items.
class UI_Item : public Single<UI_Item> {
public:
    void showItem();
    void closeItem();
    void onRefreshItem();
    void onUseItem(const std::vector<int>& items);
    void onUseItemFailed();
    void onReloadMap();
    void reLoadMapCallback();

    int chosenItem = 0;
    bool reloadsMap = false; // set while the world map is being exchanged
};
