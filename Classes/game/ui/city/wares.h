#pragma once

#include "game/data/UserCity.h"
#include "game/data/UserTrade.h"
#include "game/data/formulas/market.h"

#include <algorithm>

// The five goods as the trading house knows them, in the order of its tabs.
struct TradeWare {
    int type;
    const char *key, *icon; // of its name in the table "investreport"
    int64_t UserCity::*stock;
    const float* middlePrice;
    int tab, button, label; // tags: in the market, and on the form of a new offer
};

inline constexpr TradeWare allWares[] = {{formulas::WareCrop, "crop", "ui_hud/hud_grain.png", &UserCity::crop,
                                          &UserTrade::cropMiddlePrice, 76, 90002, 90012},
                                         {formulas::WareSteel, "steel", "ui_hud/hud_steel.png",
                                          &UserCity::steel, &UserTrade::steelMiddlePrice, 77, 90004, 90014},
                                         {formulas::WareOil, "oil", "ui_hud/hud_oil.png", &UserCity::oil,
                                          &UserTrade::oilMiddlePrice, 75, 90001, 90013},
                                         {formulas::WareMetal, "metal", "ui_hud/hud_metal.png",
                                          &UserCity::metal, &UserTrade::metalMiddlePrice, 78, 90003, 90015},
                                         {formulas::WareGold, "gold", "ui_hud/hud_gold.png", &UserCity::gold,
                                          &UserTrade::goldMiddlePrice, 79, 91000, 91003}};

inline const TradeWare* wareOf(int type) {
    const auto found = std::ranges::find(allWares, type, &TradeWare::type);
    return found == std::end(allWares) ? nullptr : found;
}
