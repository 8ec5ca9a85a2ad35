/*
 * Sells the goods of the group's shop for contribution. showMenu() asks for the stock and
 * showShopList() fills the slots from the stored shop; a tap on a slot opens the sale, which sends
 * the order. The price of the sale opened last is remembered until setMyContribution() takes it
 * off the player's own record.
 */
#include "game/ui/group/UI_GroupShop.h"

#include "game/data/EconomyRecords.h"
#include "game/data/UserGoldShop.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/item.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

enum { Sale = 10000, FirstSlot = 30000 };

static int64_t priceOf(int itemId, int count) {
    // Widened before the multiplication, so that a large price times the count doesn't overflow an
    // int.
    return int64_t(rules().countgroupshopsellprice(itemId)) * count;
}

void UI_GroupShop::initcontrols() {
    slots = Rows(ui[60000][1000], ui[20000]);
    ui[Sale][6].onTap([this] { ui[Sale].hide(); });
}

void UI_GroupShop::showMenu() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameGroupShop);
    run();
    if (groups::ownId())
        hub().DoRefreshGroupShop();
    else
        slots.clear();
}

int64_t UI_GroupShop::secondsToRefresh(const tm& now) {
    constexpr int RefreshHour = 21, Day = 86400;
    // Counts down to 0 at 20:59:59 and starts again at 86399 at 21:00:00; at 20:00:00 it gives
    // 3599. The added day keeps the difference positive after 21 o'clock, and the remainder takes
    // it off again.
    return (Day + RefreshHour * 3600 - 1 - (now.tm_hour * 3600 + now.tm_min * 60 + now.tm_sec)) % Day;
}

void UI_GroupShop::run() {
    ui[40000].text(durationText(secondsToRefresh(eng::clk::local(rules().serverTime()))));
}

void UI_GroupShop::showShopList() {
    const UserGroupShop* shop = store().GetUserGroupShop();
    if (!isLoaded() || !shop) return;
    ui[30000].text(groups::contribution());
    slots.clear();
    // An item id of 0 ends the stock. `slot` also counts items without a record, so it remains the
    // shop's own index for the order.
    for (size_t slot = 0; slot < shop->itemIds.size() && shop->itemIds[slot]; ++slot) {
        const int item = shop->itemIds[slot], count = shop->counts[slot];
        if (!tables().GetGameItemByID(item)) continue;
        const View cell = slots.add();
        const bool left = count > 0;
        cell->setTag(FirstSlot + int(slot));
        showItem({.picture = cell[1000], .name = cell[4000]}, item);
        cell[2000].text(left ? "*" + std::to_string(count) : " ");
        cell[5000].show(left);
        cell[6000].show(left).text(priceOf(item, count));
        cell[3000].show(!left);
        cell.onTap([=, this] { left ? showsale(int(slot), item, count) : say(msg::SoldOut); });
    }
    slots.arrange();
}

void UI_GroupShop::showsale(int slot, int itemId, int count) {
    constexpr eng::Color TooDear{235, 4, 1}, Affordable{255, 255, 255};
    // Can be dereferenced because showShopList() gives no row to an item without a record.
    const GameItem& item = *tables().GetGameItemByID(itemId);
    // Covers the whole stack, as the slot is bought in one piece.
    price = priceOf(itemId, count);
    const bool affordable = groups::contribution() >= price;
    const View sale = ui[Sale];
    UI_Commonbg::popUp(sale);
    showItem({.picture = sale[1]}, itemId);
    sale[4].text(itemsText(item, count));
    sale[3].text(item.desc);
    sale[2].text(price).color(affordable ? Affordable : TooDear);
    sale[5].usable(affordable).onTap([=] {
        // The order counts slots from 1: the first slot, 0 here, is sent as 1.
        order([=] { return hub().DoBuyGroupShop(slot + 1); });
        sale.hide();
    });
}

void UI_GroupShop::setMyContribution() {
    // Sets the price back to 0 in the same step, so a second call takes nothing more.
    if (_clubmenber* me = groups::member(self().getPlayerID())) me->contribution -= std::exchange(price, 0);
}
