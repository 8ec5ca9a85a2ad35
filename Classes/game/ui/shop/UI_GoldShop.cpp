/*
 * Runs the shop whose goods change daily and depend on the level of the Quartermaster building.
 * showpay() draws what the tables know and leaves the shelves empty; the goods follow in
 * OnDataRefresh() once the server has answered DoGetGoldShopInfo(). Tapping a card leads through
 * showsale() to buy(), while new goods for diamonds go through askForNewGoods(). day remembers
 * which day the shelves belong to, and run() compares it with today().
 */
#include "game/ui/shop/UI_GoldShop.h"

#include "game/data/UserGoldShop.h"
#include "game/data/formulas/shops.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/figures/item.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>

enum { Sale = 10000, Refresh = 50000 };

// 0 for an item without a record. The clamp keeps a large product within int, so it can't turn
// negative.
int UI_GoldShop::Slot::price() const {
    const GameItem* record = tables().GetGameItemByID(item);
    return record ? int(std::clamp<int64_t>(formulas::depotPrice(record->sellpr, count), 0, INT32_MAX)) : 0;
}

// The day of the year, from 0 to 365. With the leeway, the new day begins here three seconds after
// midnight.
static int today() {
    constexpr int Leeway = 3; // the server's clock may be a little behind
    return eng::clk::local(rules().serverTime() - Leeway).tm_yday;
}

void UI_GoldShop::initcontrolls() {
    const View grid = ui[60000][1000], sale = ui[Sale];
    cards = Rows(grid, grid[20000]);
    additions = Rows(ui[8000], ui[8000][1]);
    sale[6].onTap([=] { sale.hide(); });
    ui[Refresh].onTap([this] { askForNewGoods(); });
}

void UI_GoldShop::showmenu() {
    UI_Commonbg::getInstance()->showmenubg(FrameGoldShop);
    show();
    showpay();
    day = today();
    hub().DoGetGoldShopInfo();
    lesson::show(step::Quartermaster);
}

// A new day brings new goods: the old ones go at once. What the player is asked about, or has ordered, comes
// first.
void UI_GoldShop::run() {
    if (!isLoaded() || day == today()) return;
    const bool isBusy =
        ui[Sale].shown() || UI_DiamondConfirm::getInstance()->isLoaded() || UI_Mask::getInstance()->isShown();
    // On a dead line the shelves would stay empty.
    const bool isInDoubt = hub().game && !hub().game->isAnswered();
    // If the request can't be sent, day stays as it is and the next call tries again. The shelves
    // are cleared after a request has gone out.
    if (isBusy || isInDoubt || !hub().DoGetGoldShopInfo()) return;
    showpay();
    day = today();
}

void UI_GoldShop::closemenu() { unload(); }

int UI_GoldShop::getCurrentBuildingLv() {
    const UserBuilding* depot = currentCity() ? currentCity()->findBuilding(series::Quartermaster) : nullptr;
    return depot ? depot->level() : 0;
}

void UI_GoldShop::refreshGold() {
    if (const UserCity* city = currentCity()) ui[30000].text(rules().showscientificnotation(city->gold));
}

void UI_GoldShop::showpay() {
    const GameGoldShop* level = tables().GetGameGoldShopByID(getCurrentBuildingLv());
    // The next level is looked up for the preview of what an upgrade adds; without one, its
    // headings stay hidden.
    const GameGoldShop* next = level ? tables().GetGameGoldShopByID(level->id + 1) : nullptr;
    refreshGold();
    cards.clear();
    ui[Refresh].hide()[2000].text(level ? level->pref : 0);
    for (int heading : {6000, 7000}) ui[heading].show(next);
    ui[5000].show(next && next->slot != level->slot);
    IdList goods = next ? next->itemadd : IdList();
    std::erase_if(goods, [](int item) { return !tables().GetGameItemByID(item); });
    additions.fill(goods, [](View line, int item) { showItem({.name = line}, item); });
}

void UI_GoldShop::OnDataRefresh() {
    day = today();
    showpay();
    const GameGoldShop* level = tables().GetGameGoldShopByID(getCurrentBuildingLv());
    const UserGoldShop* shop = store().GetUserGoldShop();
    if (!level || !shop) return;
    // The number is the place in the server's list, counted from 1, and buy() sends it back.
    // Skipping an unknown item must not shift it: if the second of three is unknown, the cards
    // carry 1 and 3.
    std::vector<Slot> slots;
    for (size_t i = 0; i < shop->itemIds.size() && int(i) < level->slot; ++i)
        if (tables().GetGameItemByID(shop->itemIds[i]))
            slots.push_back({int(i) + 1, shop->itemIds[i], shop->counts[i]});
    cards.fill(slots, [this](View card, const Slot& slot) { showSlot(card, slot); });

    // The level's refreshes plus the player's bonus, less those used: 2 + 1 - 1 leaves 2. At 0 the
    // button is hidden.
    const int left =
        std::max(0, level->lref + rules().GetPlayerAddGoldShopRefreshTimes() - shop->refreshCount);
    ui[Refresh].show(left > 0)[1000].text(text("tech", "refreshnow") + "(" + std::to_string(left) + ")");
}

void UI_GoldShop::showSlot(View card, const Slot& slot) {
    const bool soldOut = slot.count < 1;
    card->setTag(30000 + slot.number);
    showItem({.picture = card[1000], .name = card[4000]}, slot.item);
    card[2000].text(soldOut ? " " : "*" + std::to_string(slot.count));
    card[5000].show(!soldOut);
    card[6000].text(slot.price()).show(!soldOut);
    card[3000].show(soldOut);
    // The slot is copied into the handler, because the list it comes from ends with
    // OnDataRefresh().
    card.onTap([=, this] { touchcliitembutton(slot, soldOut); });
}

void UI_GoldShop::touchcliitembutton(const Slot& slot, bool soldOut) const {
    soldOut ? say(msg::SoldOut) : showsale(slot);
}

void UI_GoldShop::showsale(const Slot& slot) const {
    // The record exists, since OnDataRefresh() makes slots of known items only.
    const GameItem& item = *tables().GetGameItemByID(slot.item);
    const View sale = ui[Sale].show();
    showItem({.picture = sale[1]}, slot.item);
    sale[2].text(slot.price());
    sale[3].text(item.desc);
    sale[4].text(itemsText(item, slot.count));
    // Tied here and not in initcontrolls(), as the button has to carry the slot being shown.
    sale[5].onTap([=, this] { buy(slot); });
    UI_Commonbg::popUp(sale);
}

void UI_GoldShop::buy(const Slot& slot) const {
    // When the gold check fails, the sale window stays open and nothing is ordered.
    if (!rules().goldcheck(slot.price())) return;
    ui[Sale].hide();
    order([slot, city = currentCityId()] { return hub().DoBuyGoldShopSKU(slot.number, city); });
}

void UI_GoldShop::askForNewGoods() const {
    if (const GameGoldShop* level = tables().GetGameGoldShopByID(getCurrentBuildingLv()))
        UI_DiamondConfirm::getInstance()->showConfirm(DiamondConfirmCallback, level->pref);
}

// -1 is no day of the year, so run() sees a difference and asks again unless OnDataRefresh() sets
// the day first. Being static, it reaches the shop through getInstance().
void UI_GoldShop::DiamondConfirmCallback() {
    getInstance()->day = -1; // without an answer the game asks what there is now
    order([] { return hub().DoRefreshGoldShop(); });
}
