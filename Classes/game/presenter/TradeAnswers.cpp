/*
 * Fills the market screen and keeps its offers, middle prices and log up to date. Offers go to one
 * of two maps in the store, the player's own sales or the others' trades, and the middle prices
 * are static members of UserTrade, shared by all offers. After a deal or a change to an offer, the
 * handlers ask the server again instead of adjusting amounts: deal asks for the log, and tradeLog
 * then asks for the capital's stores.
 */
#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/UserTrade.h"
#include "game/data/formulas/market.h"
#include "game/data/refusals.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/kit/say.h"

namespace answers {

using section::CityState;

static constexpr int64_t threeDays = 3 * 86400;

static void refreshMarket(LoginPresenter& game) {
    // The window reaches from three days (259200 seconds) back to ten seconds past the server's
    // time. It is given in seconds, while deal asks for the log in milliseconds.
    game.RefreshTradeInfo(formulas::OwnOffers, eng::clk::sec() - threeDays, serverSeconds() + 10);
}

// What is sold leaves the capital, and what is bought comes there.
static void refreshStores(LoginPresenter& game) {
    game.RefreshData(CityState, self().capitalCityId, then::Market, 0);
}

// Keeps a price within 0 and 1e9 before it is narrowed to float: -5 becomes 0, 2e9 becomes 1e9.
// Offers and log lines share this limit.
static float readPrice(JsonView row) { return float(std::clamp(row["tprice"].real(), 0., 1e9)); }

static std::unique_ptr<UserTrade> readOffer(JsonView row) {
    auto offer = std::make_unique<UserTrade>();
    offer->id = row["tid"].big();
    offer->resourceKind = row["restype"].integer();
    offer->amount = bounded(row["rescount"]);
    offer->endDate = bounded(row["edate"]);
    offer->price = readPrice(row);
    return offer;
}

static void readPrices(JsonView body) {
    UserTrade::cropMiddlePrice = float(body["cmp"].real());
    UserTrade::steelMiddlePrice = float(body["smp"].real());
    UserTrade::metalMiddlePrice = float(body["mmp"].real());
    UserTrade::oilMiddlePrice = float(body["omp"].real());
    UserTrade::goldMiddlePrice = float(body["gmp"].real());
}

void offers(LoginPresenter& game, const BaseResponse&, JsonView body) {
    const bool areOwn = body["self"].flag();
    // An answer with own offers replaces them all; one with others' offers only adds to the map or
    // overwrites by id.
    if (areOwn) store().ClearSaleMap();
    for (JsonView row : objects(body["tralist"])) {
        auto offer = readOffer(row);
        // Copied first, because the offer is given away in the same call that needs its id.
        const int64_t id = offer->id;
        areOwn ? store().InsertUserSaleByID(id, std::move(offer))
               : store().InsertUserTradeByID(id, std::move(offer));
    }
    readPrices(body);
    // Own offers end here without a request for the stores; newOffer and offerCancelled send that
    // one themselves.
    if (areOwn) return UI_Trade::getInstance()->OnRefreshSale();
    UI_Trade::getInstance()->OnRefreshTrade();
    refreshStores(game);
}

void deal(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    if (failed(answer)) {
        const int reason = body["ecode"].integer();
        // Only these three reasons get a message here; for any other the handler says nothing.
        if (reason == refusal::OfferGone) say(msg::OfferGone, Information);
        if (reason == refusal::OfferTooDear) say(msg::OfferTooDear, Information);
        if (reason == refusal::OwnOffer) say(msg::OwnOffer, Information);
        return;
    }
    // The offer just taken leaves the local map at once, without waiting for a new list.
    store().DelTradeByID(body["tid"].big());
    const int64_t now = serverSeconds();
    game.RefreshTradeLog((now - threeDays) * 1000, (now + 10) * 1000); // this deal, too
}

void newOffer(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    if (failed(answer)) return say(msg::OfferRefused, Information);
    refreshMarket(game);
    refreshStores(game);
}

void offerCancelled(LoginPresenter& game, const BaseResponse& answer, JsonView) {
    say(failed(answer) ? msg::Failed : msg::Done, Information);
    // Asked for on failure too, unlike in newOffer, so the screen gets the server's current list
    // either way.
    refreshMarket(game);
    refreshStores(game);
}

void tradeLog(LoginPresenter& game, const BaseResponse&, JsonView body) {
    std::vector<_tradelog> log;
    for (JsonView row : objects(body["tralist"]))
        log.push_back({.kind = row["restype"].integer(),
                       .count = bounded(row["rescount"]),
                       .price = readPrice(row),
                       .date = bounded(row["edate"]),
                       .seller = nameOf(row["sname"]),
                       .buyer = nameOf(row["bname"])});
    UI_Trade::getInstance()->OnRefreshLog(log);
    refreshStores(game);
}

} // namespace answers
