#pragma once

#include "game/ui/kit/Screen.h"

// Recharging: packs of diamonds and month cards. No button opens it; the mall does its work.
class UI_Pay : public Single<UI_Pay>, public Screen {
public:
    void showpaymenu();
    void closemenu();

private:
    friend class Single<UI_Pay>;
    UI_Pay() : Screen("ui_chongzhi.json", 5000) {}
    void initcontrols() override { initcontrolls(); }
    void initcontrolls();

    void showpay();
    void showmonth();
    static void touchpayitem(int id);
    void showmonthdesc(int id);
    void doBuyProduction() const;

    Tabs tabs;
    Rows packs, cards;
    int chosen = 0;
};
