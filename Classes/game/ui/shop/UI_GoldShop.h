#pragma once

#include "game/ui/kit/Screen.h"

// The quartermaster's shop: what the server has put on its shelves today, for the city's gold.
class UI_GoldShop : public Single<UI_GoldShop>, public Screen {
public:
    void showmenu();
    void closemenu();
    void OnDataRefresh();
    void refreshGold();
    void run(); // every second

private:
    friend class Single<UI_GoldShop>;
    UI_GoldShop() : Screen("ui_junbeisuo.json", 5000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();

    struct Slot {
        int number = 0; // from 1
        int item = 0, count = 0;

        int price() const;
    };

    static constexpr int Unknown = -1;

    static int getCurrentBuildingLv();
    void awaitGoods();
    void showpay(); // all but what stands on the shelves
    void showSlot(View card, const Slot& slot);
    void touchcliitembutton(const Slot& slot, bool soldOut) const;
    void showsale(const Slot& slot) const;
    void buy(const Slot& slot) const;
    void askForNewGoods() const;
    static void DiamondConfirmCallback();

    Rows cards, additions;
    int day = Unknown; // whose goods are shown
    int patience = 0;  // seconds until the game asks again
};
