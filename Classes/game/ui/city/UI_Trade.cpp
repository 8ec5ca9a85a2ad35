// The market, the player's own offers and his deals.
#include "game/ui/city/UI_Trade.h"

#include "game/ui/city/wares.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

using formulas::Lot;

namespace {

enum Tag { MarketTab = 42, OwnTab = 40, SalesTab = 25, LogTab = 26, Sales = 4105, Log = 4521, TakeBack = 24 };
constexpr int64_t LookBack = 3000 * 86400; // seconds

int askOffers(int type) {
    return hub().DoRefreshTradeInfo(type, eng::clk::sec() - LookBack, rules().serverTime() + 10);
}

int64_t secondsLeft(const UserTrade& offer) { return rules().remainingSeconds(offer.endDate); }

// In its largest unit.
std::string leftText(int64_t seconds) {
    // Cut down, not rounded: 7199 seconds are 1 hour, and 3599 are 59 minutes.
    if (seconds >= 3600) return std::to_string(seconds / 3600) + text("officer", "hour");
    if (seconds >= 60) return std::to_string(seconds / 60) + text("officer", "min");
    return seconds >= 1 ? std::to_string(seconds) + text("officer", "sec") : text("officer", "outofdate");
}

struct OfferViews {
    View icon, amount, price, total, left;
};
void showOffer(const OfferViews& views, const UserTrade& offer) {
    // The ware isn't checked here, so callers must pass offers for which wareOf finds one.
    views.icon.picture(wareOf(offer.resourceKind)->icon);
    views.amount.text(offer.amount * Lot);
    views.price.text(UI_Trade::cutFloat(offer.price));
    views.total.text(formulas::buyerPays(offer.amount, offer.price));
    views.left.text(leftText(secondsLeft(offer)));
}

void stopWaiting() { UI_Mask::getInstance()->hidemask(1); }

} // namespace

// What single precision has lost of a whole cent is given back first.
std::string UI_Trade::cutFloat(double price) {
    char digits[64];
    // 0.29 in single precision is about 0.28999999; without the factor it would be cut to 0.28.
    snprintf(digits, sizeof digits, "%.2f", std::floor(price * (1 + formulas::PriceError) * 100) / 100);
    return digits;
}

void UI_Trade::initcontrols() {
    heads = ui[85][38];
    market = ui[85][83];
    own = ui[85][27];
    purchase = ui[9];
    offers = Rows(market[68], market[68][63], 100);
    sales = Rows(own[Sales][17], own[Sales][17][16], 200);
    deals = Rows(own[Log][31], own[Log]["31/#deal"], 1000);
    purchase[5].onTap([this] { purchase.hide(); });
    own[Sales][TakeBack].onTap([this] { backResource(); });
    initTabs();
    initDraft();
}

void UI_Trade::initTabs() {
    pages = Tabs({{ui[MarketTab], [this] { unfold(0); }, market}, {ui[OwnTab], [this] { unfold(1); }, own}});
    ownPages = Tabs({{ui[SalesTab], [this] { showOwnOffers(); }, own[Sales]},
                     {ui[LogTab], [this] { showTradeLog(); }, own[Log]}},
                    SideTabs);
    std::vector<Tabs::Tab> goods;
    // The tabs stand in the order of allWares, since showTrade opens them by a ware's position in
    // it.
    for (const TradeWare& ware : allWares)
        goods.push_back({ui[ware.tab], [this, type = ware.type] { refreshSaleList(type); }});
    wares = Tabs(goods, SideTabs);
}

void UI_Trade::showTrade(int resourceType) {
    UI_Commonbg::getInstance()->showmenubg(FrameTrade);
    unload();
    show();
    unfolded = 0;
    pages.light(0);
    // Subtracting the array's start turns the pointer into an index, 2 for the third ware; an
    // unknown type opens the first.
    wares.open(wareOf(resourceType) ? int(wareOf(resourceType) - allWares) : 0);
    OnRefreshPlayerResource();
    lesson::show(step::Market);
}

void UI_Trade::closeTrade() { unload(); }

void UI_Trade::unfold(int page) {
    std::vector<View> rows;
    for (const TradeWare& ware : allWares) rows.push_back(ui[ware.tab]);
    for (const int tab : {SalesTab, LogTab}) rows.push_back(ui[tab]);
    // The rows of both pages go in one list, wares first, and the counts say where it splits.
    // unfolded must still name the old page here, so it is set afterwards.
    CommmonOp::ChangeTabInWideScreen({ui[MarketTab], ui[OwnTab]}, rows, {int(std::size(allWares)), 2}, page,
                                     unfolded);
    unfolded = page;
    heads.show();
    page == 0 ? refreshSaleList(shownWare) : ownPages.open(0);
}

void UI_Trade::OnRefreshPlayerResource() {
    market[80].text(self().getPlayerUnbindingMoney());
    // The open form shows how much the capital can offer, so it is redrawn with the new stock.
    if (form.shown()) showDraft();
}

// -- The market

// An answer only adds to the offers that are known, so those of before must go.
void UI_Trade::refreshSaleList(int resourceType) {
    // OnRefreshTrade filters by this, so it must be set before the request goes out.
    shownWare = resourceType;
    store().ClearTradeMap();
    offers.rewind();
    order([=] { return askOffers(resourceType); });
}

void UI_Trade::OnRefreshTrade() {
    stopWaiting();
    std::vector<const UserTrade*> open;
    // An answer may come after the player has turned to another ware, so the kind is checked as
    // well as the time.
    for (const auto& [id, offer] : store().GetTradeMap())
        if (offer->resourceKind == shownWare && secondsLeft(*offer) > 0) open.push_back(offer.get());
    offers.fill(open, [this](View row, const UserTrade* offer) {
        const View line = row[67];
        showOffer({line[4526], line[64], line[61], line[66], line[62]}, *offer);
        // The id is kept, not the pointer: the store may have dropped the offer by the time of the
        // tap, and showTradeDetail then does nothing.
        row.onTap([this, id = offer->id] { showTradeDetail(id); });
    });
}

void UI_Trade::showTradeDetail(int64_t id) {
    const UserTrade* offer = store().GetUserTradeByID(id);
    if (!offer) return;
    const TradeWare& ware = *wareOf(offer->resourceKind);
    // What the player would have after buying: 500 diamonds and a price of 620 give -120, shown in
    // the colour for a shortage.
    const int64_t left = self().getPlayerUnbindingMoney() - formulas::buyerPays(offer->amount, offer->price);
    showOffer({purchase["#ware"], purchase[7], purchase[4601], purchase[6], {}}, *offer);
    purchase[3].text(text("investreport", ware.key));
    purchase[4600].text(cutFloat(*ware.middlePrice));
    purchase[4602].text(left).color(enoughOrShort(left >= 0));
    purchase[4].onTap([this, id] { dealTrade(id); });
    UI_Commonbg::popUp(purchase.show());
}

// The list is asked for again: an offer that the player couldn't pay is still there.
void UI_Trade::dealTrade(int64_t offer) {
    purchase.hide();
    store().DelTradeByID(offer);
    // The new list is asked for only if DoDealTrade returns nonzero. type is copied, so a change
    // of tab doesn't alter the request.
    order([offer, type = shownWare] { return hub().DoDealTrade(offer) && askOffers(type); });
}

// -- The player's own offers

// Somebody may have bought since the last look, at his offers and at his deals.
void UI_Trade::showOwnOffers() {
    heads.show();
    chosenSale = 0;
    // The known offers are drawn at once; OnRefreshSale draws them again when the answer comes.
    refreshMySales();
    order([] { return askOffers(formulas::OwnOffers); });
}

void UI_Trade::OnRefreshSale() {
    stopWaiting();
    refreshMySales();
}

void UI_Trade::refreshMySales() {
    std::vector<const UserTrade*> known;
    // Offers of a kind without a ware are left out, because showOffer would follow a null pointer.
    for (const auto& [id, offer] : store().GetSaleMap())
        if (wareOf(offer->resourceKind)) known.push_back(offer.get());
    sales.fill(known, [this](View row, const UserTrade* offer) {
        const View line = row[15];
        showOffer({line[4510], line[14], line[11], line[13], line[10]}, *offer);
        row.picture(offer->id == chosenSale ? "select_roll1_bg.png" : "unselect_roll2_bg.png");
        row.onTap([this, id = offer->id] { touchsalearea(id); });
    });
    // chosenSale may name an offer that has since left the store, so the offer itself is looked
    // up.
    own[Sales][TakeBack].usable(store().GetUserSaleByID(chosenSale));
}

void UI_Trade::touchsalearea(int64_t offer) {
    chosenSale = offer;
    // All rows are drawn again, which also takes the mark from the row chosen before.
    refreshMySales();
}

void UI_Trade::backResource() const {
    order([id = chosenSale] { return hub().DoCancelTrade(id); });
}

// -- His deals

void UI_Trade::showTradeLog() {
    heads.hide();
    order([now = rules().serverTime()] {
        // The log is asked for in milliseconds, while LookBack and the clock are in seconds.
        return hub().DoRefreshTradeLog((now - LookBack) * 1000, now * 1000);
    });
}

void UI_Trade::OnRefreshLog(const std::vector<_tradelog>& done) {
    stopWaiting();
    showTradeLogDetail(done);
}

void UI_Trade::showTradeLogDetail(const std::vector<_tradelog>& done) {
    deals.fill(done, [](View row, const _tradelog& deal) {
        const bool bought = deal.buyer == self().getPlayerNick();
        // A deal counts single goods and an offer counts lots, so the count is divided by Lot
        // before the price formulas. The buyer sees what he paid, and the seller what he received.
        const int64_t diamonds =
            (bought ? formulas::buyerPays : formulas::sellerGets)(deal.count / Lot, deal.price);
        // Unlike a listed offer, a deal may be of a kind without a ware; its row then gets an
        // empty picture name.
        const TradeWare* ware = wareOf(deal.kind);
        row[29].text(deal.count)[4519].picture(ware ? ware->icon : "");
        row[32].text(text("officer", bought ? "tobuy" : "bysale"));
        row[30].text(text("officer", bought ? "cost" : "earn") + " " + std::to_string(diamonds));
        row[28].text(dateText(deal.date) + " " + CommmonOp::TimeToString(deal.date, 2));
    });
    deals.rewind();
}
