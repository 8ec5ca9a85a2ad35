/*
 * Sells diamonds for money on the first tab and goods for diamonds on the second. showOffers()
 * fills the cards from a range of offer ids, a card's button opens the sale window through
 * showsale(), and buy() either hands the offer to the money purchase or asks for confirmation and
 * orders it. forMoney() reads the current tab and steers currency, texts and the way of buying,
 * while chosen and count hold what the window is about.
 */
#include "game/ui/shop/UI_Emall.h"

#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/offers.h"

namespace {

enum { Sale = 30000, About = 100, Count = 1, Price, More, Fewer };
constexpr int TagsApart = 10; // a card's tag is its offer's id times this

const char* currency(bool money) { return money ? "store/rmb.png" : "ui_hud/hud_diamond.png"; }

// An amount of diamonds missing from firstCharge has nothing waiting; it must be listed there and
// not yet used.
bool firstChargeWaits(const GameEmall& offer) {
    const auto used = self().firstCharge.find(offer.diamond);
    return used != self().firstCharge.end() && !used->second;
}

} // namespace

void UI_Emall::initcontrolls() {
    const View grid = ui[10000][1000], sale = ui[Sale];
    cards = Rows(grid, grid[2000]);
    tabs = Tabs({{ui[2], [this] { showpay(); }}, {ui[3], [this] { showitem(); }}});
    sale[More].onTap([this] { salenumberchanged(1); });
    sale[Fewer].onTap([this] { salenumberchanged(-1); });
    sale[5].onTap([this] { buy(); });
    sale[6].onTap([=] { sale.hide(); });
}

void UI_Emall::showemallmenu() {
    UI_Commonbg::getInstance()->showmenubg(FrameEmall);
    show();
    // The tab is set before the offers are shown, because the cards are drawn according to
    // forMoney().
    tabs.light(0);
    showOffers(2, 7);
    OnDataRefresh();
}

void UI_Emall::closemenu() { unload(); }

void UI_Emall::OnDataRefresh() {
    if (!isLoaded()) return;
    ui[4].text(self().getPlayerUnbindingMoney());
    ui[6].text(self().getPlayerBindingMoney());
    hub().DoRefreshFirstCharge();
}

// -- The offers

void UI_Emall::showpay() {
    showOffers(2, 7);
    hub().DoRefreshFirstCharge();
}

void UI_Emall::showitem() { showOffers(8, 29); }

void UI_Emall::showOffers(int first, int last) {
    std::vector<const GameEmall*> offers;
    for (int id = first; id <= last; ++id)
        if (const GameEmall* one = tables().GetGameEmallByID(id); one && one->type != offer::PolicyHours)
            offers.push_back(one);
    cards.fill(offers, [this](View card, const GameEmall* one) {
        // OnFirstChargeRefresh() gets the id back by dividing: offer 7 has the tag 70. Cards come
        // from existing records, so its lookup finds one.
        card->setTag(one->id * TagsApart);
        card[1].picture(one->icon);
        card[2].text(one->name).show(!forMoney());
        card[7].show(forMoney())[1].text(one->diamond);
        card[3].picture(currency(forMoney()));
        card[4].text(one->cstr);
        card[5].onTap([this, id = one->id] { showsale(id); });
    });
    cards.rewind();
    // The window may still show an offer from the other tab.
    ui[Sale].hide();
}

void UI_Emall::OnFirstChargeRefresh() {
    if (!isLoaded() || !forMoney()) return;
    for (const View& card : cards)
        card[6].show(firstChargeWaits(*tables().GetGameEmallByID(card->tag() / TagsApart)));
}

// -- Buying one

void UI_Emall::showsale(int id) {
    const GameEmall& one = *tables().GetGameEmallByID(id);
    const View sale = ui[Sale].show(), about = sale[About];
    chosen = id;
    count = 1;
    // Needs chosen and count set first. It writes a computed price, which the offer's own price
    // text replaces below.
    salenumberchanged(0);
    for (int tag : {Count, More, Fewer}) sale[tag].show(!forMoney());
    sale[Price].text(one.cstr);
    sale[7].picture(currency(forMoney()));
    about[1].picture(one.icon);
    about[2].text(one.name);
    about[10011].show(forMoney());
    setdesc();
    UI_Commonbg::popUp(sale);
}

void UI_Emall::setdesc() const {
    const GameEmall& one = *tables().GetGameEmallByID(chosen);
    const View window = ui[Sale][About][7];
    showLongText(window, window[3], offer::mallText(one, forMoney() && firstChargeWaits(one)));
}

// From 1 to 99, and round again.
void UI_Emall::salenumberchanged(int step) {
    constexpr int Most = 99;
    // Counting from 0 inside the remainder makes both ends meet: 99 and one more gives (98 + 1 +
    // 99) % 99 + 1 = 1, and 1 less one gives (0 - 1 + 99) % 99 + 1 = 99.
    count = (count - 1 + step + Most) % Most + 1;
    ui[Sale][Count].text((count < 10 ? "0" : "") + std::to_string(count));
    ui[Sale][Price].text(int(float(count) * tables().GetGameEmallByID(chosen)->cost));
}

void UI_Emall::buy() const {
    ui[Sale].hide();
    if (forMoney()) return offer::buyForMoney(chosen);
    const float price = float(count) * tables().GetGameEmallByID(chosen)->cost;
    if (price > float(self().getPlayerMoney())) return say(msg::NoDiamonds);
    // Offer and count are copied, so the order matches the confirmed price even if the window has
    // moved on to something else.
    UI_DiamondConfirm::getInstance()->showConfirm(
        [id = chosen, count = count] { DiamondConfirmCallback(id, count); }, int(price));
}

void UI_Emall::DiamondConfirmCallback(int id, int count) {
    order([=] { return hub().DoBuyItem(id, count); });
}
