/*
 * Shows the recharge screen, with packs of diamonds on one tab and month cards on the other, both
 * taken from the mall's table by type. A pack is bought with the button on its own card. A month
 * card is first chosen by its row, which fills the About panel, and the button there buys what
 * chosen holds. The VIP panel comes and goes with this screen.
 */
#include "game/ui/shop/UI_Pay.h"

#include "game/data/kinds.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_VIP.h"
#include "game/ui/shop/offers.h"

namespace {

enum { Page = 10000, Model = 10000, About = 3000 };

std::vector<const GameEmall*> offersOf(offer::Type type) {
    std::vector<const GameEmall*> offers;
    // The walk ends at the first id that is missing, so ids must run from 1 without a gap: with 1,
    // 2 and 4 in the table, 4 is not found.
    for (int id = 1; const GameEmall* one = tables().GetGameEmallByID(id); ++id)
        if (one->type == type) offers.push_back(one);
    return offers;
}

std::string priceOf(const GameEmall& offer) { return text("tech", "cny") + offer.cstr; }

void showOffer(View row, const GameEmall& offer) {
    row->setTag(offer.id * 10);
    row[1].text(offer.name);
    row[2].text(priceOf(offer));
}

// The button gives way under the finger.
void onPress(View button, std::function<void()> call) {
    button->onTouch([call = std::move(call)](eng::Widget* sender, int event) {
        if (event == eng::Began) UI_Commonbg::TouchWidgetBeginAndEnd(sender);
        if (event == eng::Ended) call();
    });
}

} // namespace

void UI_Pay::initcontrolls() {
    const View page = ui[Page], grid = page[1000], list = page[2000];
    packs = Rows(grid, grid[Model]);
    cards = Rows(list, list[Model]);
    tabs = Tabs({{ui[2], [this] { showpay(); }, grid}, {ui[3], [this] { showmonth(); }, list}}, SideTabs);
    onPress(page[About][2], [this] { doBuyProduction(); });
    onPress(ui[4], [] {
        UI_Commonbg::getInstance()->closemenu(false);
        UI_Emall::getInstance()->showemallmenu();
    });
}

void UI_Pay::showpaymenu() {
    UI_Commonbg::getInstance()->showmenubg(FramePay);
    show();
    // The first call loads the panel and the second fills and shows it, so the order matters.
    UI_VIP::getInstance()->showvipinfo();
    UI_VIP::getInstance()->ondatarefresh();
    tabs.open(0);
}

void UI_Pay::closemenu() {
    unload();
    UI_VIP::getInstance()->closemenu();
}

void UI_Pay::showpay() {
    // The About panel belongs to the page and not to a tab, so it has to be hidden by hand when
    // the packs show.
    ui[Page][About].hide();
    packs.fill(offersOf(offer::DiamondPack), [](View card, const GameEmall* pack) {
        showOffer(card, *pack);
        card[3].picture(pack->icon);
        onPress(card[4], [id = pack->id] { touchpayitem(id); });
    });
}

void UI_Pay::touchpayitem(int id) {
    UI_Setting::getInstance()->buyProduct(tables().GetGameEmallByID(id)->diamond - 9);
}

void UI_Pay::showmonth() {
    const auto offers = offersOf(offer::MonthCard);
    cards.fill(offers, [this](View row, const GameEmall* card) {
        showOffer(row, *card);
        row.onTap([this, id = card->id] { showmonthdesc(id); });
    });
    // Choosing the first card at once gives the buy button an offer to go by before any row is
    // tapped.
    if (!offers.empty()) showmonthdesc(offers.front()->id);
}

void UI_Pay::showmonthdesc(int id) {
    // The record is used untested, so the id must be in the table. Both callers take it from
    // offersOf.
    const GameEmall& card = *tables().GetGameEmallByID(id);
    const View about = ui[Page][About].show();
    chosen = id;
    about[1].text(card.name);
    about[3].text(priceOf(card));
    about[4].text(offer::cardText(card));
}

void UI_Pay::doBuyProduction() const { hub().DoBuyPolicy(chosen, 1); }
