#pragma once

#include "game/ui/kit/Screen.h"

// The shop of the group, where contribution is the money.
class UI_GroupShop : public Single<UI_GroupShop>, public Screen {
public:
    void showMenu();
    void closemenu() { unload(); }
    void run(); // once a second
    void showShopList();
    void setMyContribution(); // the purchase went through

    static int64_t secondsToRefresh(const tm& now);

private:
    friend class Single<UI_GroupShop>;
    UI_GroupShop() : Screen("ui_guildshop.json", 5000) {}
    void initcontrols() override;
    void showsale(int slot, int itemId, int count);

    Rows slots;
    int64_t price = 0; // of the last sale
};
