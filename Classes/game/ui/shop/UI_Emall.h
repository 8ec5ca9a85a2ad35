/*
 * Declares the mall's screen, whose current tab decides between money and diamonds; it is opened
 * with showemallmenu(), and the two refresh methods do nothing while it isn't loaded.
 */
#pragma once

#include "game/ui/kit/Screen.h"

// The mall: packs of diamonds for money, and goods for diamonds.
class UI_Emall : public Single<UI_Emall>, public Screen {
public:
    void showemallmenu();
    void closemenu();
    void OnDataRefresh();
    void OnFirstChargeRefresh();

private:
    friend class Single<UI_Emall>;
    UI_Emall() : Screen("ui_shangcheng.json", 5000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();

    void showpay();
    void showitem();
    void showOffers(int first, int last);
    bool forMoney() const { return tabs.current() == 0; }

    void showsale(int id);
    void setdesc() const;
    void salenumberchanged(int step);
    void buy() const;
    static void DiamondConfirmCallback(int id, int count);

    Tabs tabs;
    Rows cards;
    // Set by showsale() and read by the window's buttons; count stays between 1 and 99.
    int chosen = 0, count = 1;
};
