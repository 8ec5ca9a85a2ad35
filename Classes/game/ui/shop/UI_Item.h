#pragma once

#include "game/ui/kit/Screen.h"

#include <vector>

// The player's items, to look at, use and sell. One of them takes him to another map.
class UI_Item : public Single<UI_Item>, public Screen {
public:
    void showItem();
    void closeItem();
    void onRefreshItem();

    // Also while the screen is closed. `found` was in a box.
    void useItemServer(int item);
    void onUseItem(const std::vector<int>& found);
    void onUseItemFailed();

    // -- Another map: UI_Item_MapReload.cpp

    void onReloadMap();
    void reLoadMapCallback(); // the player's cities are known again

    bool reloadsMap = false; // between the two

private:
    friend class Single<UI_Item>;
    UI_Item() : Screen("ui_item.json", 3000) {}
    void initcontrols() override;

    void showequips();
    void showgoods(int selected); // None: the first
    void fill(Rows& shelf, int selected);
    int getItemIDByTag(int tag) const;
    static int getItemCountByID(int id);
    void choose(View cell);
    void showitemchoosedborder(View cell);
    void showDetail(int id) const;
    void showItemByID(int id) const;
    void showGoodsByID(int id) const;

    void showSale();
    void selItemCountChange(int step);
    void useItemLocal();
    void spend(int id, int pieces);

    // UI_Item_MoveCity.cpp
    void initmovecitycontrols();
    void showMoveCity();
    void listOtherCities();

    static void reLoadMapBegin();
    static void reLoadMapSuccess();

    Tabs tabs;
    Rows equipment, goods, otherCities;
    std::vector<int> shelved; // the items of the tab that shows
    View border, movePanel;
    int chosenItem = 0, usedItem = 0; // the latter until the answer
    int saleItem = 0, saleCount = 0;
};
