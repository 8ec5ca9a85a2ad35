/*
 * Turns the server's answers about purchases, items, the month card and the gold shop into
 * messages, screen updates and new requests. After a purchase the city's state is asked for again
 * instead of being worked out here, and a then:: value says what follows once it comes.
 * firstCharge and goldShop also copy data from the body into the player or the store. itemUsed
 * branches on the uiindex in the answer, and goldShop serves two commands that it tells apart by
 * their id.
 */
#include "engine/core/clock.h"
#include "engine/core/store.h"
#include "game/map/CMap.h"
#include "game/net/CommandId.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UI_MoveCity.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/shop/UI_MonthCard.h"

// Diamonds, items and the shops that sell for them.

namespace answers {

using namespace section;

void moneyBought(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (succeeded(answer)) {
        say(msg::PurchaseComplete);
        refreshCity(game, CityState | PlayerTimers, then::Mall);
    }
    // The order leaves the checking list on success and failure alike; an answer without ctid
    // leaves the list as it is.
    if (body.has("ctid")) UI_Setting::getInstance()->removeCheckingOrder(body["ctid"].text());
}

void purchaseConfirmed(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (!succeeded(answer)) return hideMask();
    say(msg::PurchaseComplete, Information);
    refreshCity(game, CityState, then::Mall);
}

void itemBought(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (failed(answer)) return hideMask();
    say(msg::PurchaseComplete);
    refreshCity(game, CityState, then::Mall);
}

static void refreshItems(LoginPresenter& game) { game.RefreshData(0, 0, then::Items, self().getPlayerID()); }

void itemSold(LoginPresenter& game, const BaseResponse&, JsonView) { refreshItems(game); }

static void cityMoved(LoginPresenter& game) {
    game.ready = true;
    game.RefreshPlayerInfo(then::Nothing);
    refreshCity(game, PlayerTimers, then::Nothing);
    refreshMap(game, game.actionGrid, 1);
    if (hub().map) hub().map->ProcRefreshMapEvent({}); // its lands stay behind
    UI_MoveCity* screen = UI_MoveCity::getInstance();
    // If the store has no such city, the second map refresh, the closing of the screen and the
    // message are all left out, but logoutTime below is still set.
    if (const UserCity* city = store().GetUserCityByID(screen->chosenCity)) {
        refreshMap(game, city->cell(), 1);
        screen->closemenu();
        say(msg::CityMoved);
    }
    game.logoutTime = eng::clk::sec();
}

void itemUsed(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) {
        hideMask();
        // A failed city move gets a message of its own; with any other uiindex the item screen is
        // told.
        body["uiindex"].integer() == then::CityMoved ? say(msg::CityNotMoved)
                                                     : UI_Item::getInstance()->onUseItemFailed();
        return UI_SpeedUp::getInstance()->OnAccByItem(false);
    }
    // The speed-up screen hears of both outcomes whatever the uiindex, so it must be told before
    // the switch, whose branches return.
    UI_SpeedUp::getInstance()->OnAccByItem(true);
    switch (body["uiindex"].integer()) {
    case then::ItemUsed:
        return UI_Item::getInstance()->onUseItem(numbers<std::vector<int>>(body["itemlist"]));
    case then::ItemEquipped: refreshCity(game, CityOfficers, then::PointsAdded); return refreshItems(game);
    case then::CityMoved: return cityMoved(game);
    }
}

void firstCharge(LoginPresenter&, const BaseResponse& answer, JsonView body) {
    if (!succeeded(answer)) return hideMask();
    // Only the pf numbers in the list are overwritten; the others keep the flag they had.
    for (JsonView row : objects(body["psl"])) self().firstCharge[row["pf"].integer()] = row["pr"].flag();
    UI_Emall::getInstance()->OnFirstChargeRefresh();
}

void monthCard(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (succeeded(answer)) {
        // The player's id starts the key, so accounts on one device keep separate times: player 42
        // gets "42LastGetMonthTime".
        const std::string key = std::to_string(self().getPlayerID()) + "LastGetMonthTime";
        eng::store::setInt(key.c_str(), int(serverSeconds()));
        refreshCity(game, CityState, then::CityAndTroops);
    } else {
        hideMask();
    }
    UI_MonthCard::getInstance()->OnGetCallback(succeeded(answer));
    refreshHud(PlayerTimers);
}

void goldShop(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    const bool isRefresh = answer.GetCommandId() == cmd::RefreshGoldShop;
    if (succeeded(answer)) {
        auto shop = std::make_unique<UserGoldShop>();
        readShop(body, *shop);
        // The stored shop is replaced as a whole, and before the screen is told to refresh.
        store().SetUserGoldShop(std::move(shop));
        UI_GoldShop::getInstance()->OnDataRefresh();
        if (isRefresh) refreshCity(game, CityState, then::GoldShop); // it was paid for
    }
    // A successful GetGoldShopInfo leaves the mask as it is; a paid refresh or a failure of either
    // command takes it down.
    if (isRefresh || !succeeded(answer)) hideMask();
}

void goldShopSale(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (!succeeded(answer)) return hideMask();
    say(msg::PurchaseComplete, Information);
    // The answer to this comes back through goldShop, which replaces the stored shop.
    game.GetGoldShopInfo();
    refreshCity(game, CityState, then::GoldShop);
}

void giftCode(LoginPresenter&, const BaseResponse& answer, JsonView) {
    // Also reached through react when a gift code fails under another command number, so the
    // screen gets its false then too.
    UI_Setting::getInstance()->OnGetGift(!failed(answer));
}

} // namespace answers
