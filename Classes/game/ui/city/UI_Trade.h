#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <string>
#include <vector>

// One deal of the market's log.
struct _tradelog {
    int kind = 0; // of the resource
    int64_t count = 0;
    float price = 0;
    int64_t date = 0;
    std::string seller, buyer;
};

// The trading house.
class UI_Trade : public Single<UI_Trade> {
public:
    void showTrade(int tab);
    void OnRefreshTrade();
    void OnRefreshSale();
    void OnRefreshLog(const std::vector<_tradelog>& log);
    void OnRefreshPlayerResource();
    void OnSaleAmountChanged();
    void closeTrade();
};
