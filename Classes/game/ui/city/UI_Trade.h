#pragma once

#include "game/ui/kit/Screen.h"

#include <cstdint>
#include <string>
#include <vector>

class UserTrade;

// One deal of the market's log.
struct _tradelog {
    int kind = 0; // of the resource
    int64_t count = 0;
    float price = 0;
    int64_t date = 0;
    std::string seller, buyer;
};

// The trading house: players sell each other goods for free diamonds.
class UI_Trade : public Single<UI_Trade>, public Screen {
public:
    void showTrade(int resourceType);
    void OnRefreshTrade(); // the market's offers have come
    void OnRefreshSale();  // the player's own
    void OnRefreshLog(const std::vector<_tradelog>& log);
    void OnRefreshPlayerResource();
    void closeTrade();
    void touchlabel() { askAmount(1000); } // of a new offer, whatever is in stock

    static std::string cutFloat(double price); // to two decimals, not rounded

private:
    friend class Single<UI_Trade>;
    UI_Trade() : Screen("ui_jiaoyihang.json", 3000) {}
    void initcontrols() override;
    void initTabs();
    void unfold(int page);

    void refreshSaleList(int resourceType);
    void showTradeDetail(int64_t offer);
    void dealTrade(int64_t offer);

    void showOwnOffers();
    void refreshMySales();
    void touchsalearea(int64_t offer);
    void backResource() const;
    void showTradeLog();
    void showTradeLogDetail(const std::vector<_tradelog>& done);

    void initDraft();
    void draftOf(int resourceType);
    void stepPrice(int by);
    void askAmount(int64_t most);
    void OnSaleAmountChanged(int64_t lots);
    void showDraft() const;
    void saleRecource() const;

    View market, own, heads, purchase, form;
    Tabs pages, wares, ownPages;
    Rows offers, sales, deals;
    int unfolded = 0; // the page whose side tabs are out
    int shownWare = 0;
    int64_t chosenSale = 0;

    // The offer that the player is writing.
    struct Draft {
        int ware = 0, step = 0;
        int64_t lots = 0;
        double middle = 0;
        double price() const;
        int64_t available() const; // lots in the capital
    } draft;
};
