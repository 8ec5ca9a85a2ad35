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

    static int getCurrentBuildingLv();
    void showpay(); // clears the shelves, and shows all else
    void showSlot(View card, const Slot& slot);
    void touchcliitembutton(const Slot& slot, bool soldOut) const;
    void showsale(const Slot& slot) const;
    void buy(const Slot& slot) const;
    void askForNewGoods() const;
    static void DiamondConfirmCallback();

    Rows cards, additions;
    int day = -1; // whose goods are shown, of the year
};
