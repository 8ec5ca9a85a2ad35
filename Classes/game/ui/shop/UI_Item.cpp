/*
 * Fills the item screen from the counts of items held, split into an equipment tab and a goods
 * tab, and sells or uses what is chosen. Opening a tab fills its shelf, filling chooses a cell,
 * and choosing fills the detail panel and settles which buttons show. These steps go by
 * chosenItem, while a sale and a use each copy the id into a member of their own, since the choice
 * may change before they end. A use has two halves: the request goes out, and its answer is later
 * handled from usedItem.
 */
#include "game/ui/shop/UI_Item.h"

#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/figures/item.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>

namespace {

using enum item::Type;

constexpr char Page[] = "28/24", Detail[] = "28/24/18", Buttons[] = "28/24/18/15",
               Bonuses[] = "28/24/18/34/35";
enum { Tile = 44817, Sell = 50, Use = 14, Sale = 10000 };
// The cells of a shelf are tagged upwards from its own number, and getItemIDByTag subtracts it
// again. With at most 500 cells, equipment takes tags 100 to 599 and never reaches the goods at
// 600.
constexpr int FirstEquipment = 100, FirstGoods = 600, MostCells = 500;
constexpr int EquipmentTab = 0, GoodsTab = 1, None = -1;

// Gives 0 for an id that the table lacks, and fill leaves such items off both shelves.
int typeOf(int id) {
    const GameItem* item = tables().GetGameItemByID(id);
    return item ? item->type : 0;
}

// The others are used on other screens, or not at all.
bool isUsedHere(const GameItem& item) {
    return item.type != Equipment && item.type != Material && item.type != Keepsake &&
           item.type != MoveOrder && !item::speedsUp(item.type);
}

// The Use button and spend both go by this. From 250 pieces of that type two uses are possible:
// 150 are left, then 50, and the button is no longer usable.
int piecesUsed(int type) { return type == ByTheHundred ? 100 : 1; }

void showTile(View tile, int id) {
    showItem({.picture = tile[44818], .frame = tile, .glow = tile[5058], .mark = tile[5059]}, id);
}

// Titles count from 1, so title 2 takes the second word. One outside 1 to 4 gives a blank, which
// wipes the text of the item chosen before.
std::string conditionOf(const GameItem& item) {
    constexpr const char* qualities[] = {"zhanxin", "jiaohuo", "ranxue", "posui"};
    return item.title >= 1 && item.title <= std::ssize(qualities) ? text("item", qualities[item.title - 1])
                                                                  : " ";
}

} // namespace

void UI_Item::initcontrols() {
    const View page = ui[Page], sale = ui[Sale];
    equipment = Rows(page[21], page[21][Tile], FirstEquipment, page[1]);
    goods = Rows(page[22], page[22][Tile], FirstGoods, page[2]);
    // The order of the entries gives the tabs their numbers, so it must agree with EquipmentTab
    // and GoodsTab.
    tabs = Tabs(
        {{ui[4078], [this] { showequips(); }, page[21]}, {ui[4079], [this] { showgoods(None); }, page[22]}});
    ui[Buttons][Sell].onTap([this] { showSale(); });
    ui[Buttons][Use].onTap([this] { useItemLocal(); });
    sale[3000].onTap([this] { selItemCountChange(-1); });
    sale[4000].onTap([this] { selItemCountChange(1); });
    sale[56].onTap([=] { sale.hide(); });
}

void UI_Item::showItem() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameItem);
    refreshPlayer(then::Items);
    lesson::show(step::Items);
    // none_of also holds for an empty list, so the first test is what keeps the equipment tab in
    // front when no items are known.
    const bool onlyGoods = !self().itemCounts.empty() && // which the server may not have told yet
                           std::ranges::none_of(self().itemCounts, [](const auto& held) {
                               return typeOf(held.first) == Equipment;
                           });
    tabs.open(onlyGoods ? GoodsTab : EquipmentTab);
}

void UI_Item::closeItem() {
    unload();
    refreshCity(section::CityState, then::CityAndTroops);
}

void UI_Item::onRefreshItem() {
    if (!isLoaded()) return;
    tabs.current() == EquipmentTab ? fill(equipment, chosenItem) : showgoods(chosenItem);
}

// -- The shelves

void UI_Item::showequips() { fill(equipment, None); }

void UI_Item::showgoods(int selected) { fill(goods, selected); }

// When the last piece of what was selected is gone, what comes into its place is.
void UI_Item::fill(Rows& shelf, int selected) {
    // The shelf is told by its address, so callers must pass the member itself and not a copy.
    const bool ofEquipment = &shelf == &equipment;
    // This is the old place, so it must be found before the list is cleared. An id that was not
    // shelved gives the old size, which is cut to the last cell further down.
    const int place = int(std::ranges::find(shelved, selected) - shelved.begin());
    shelved.clear();
    for (const auto& [id, count] : self().itemCounts)
        if (typeOf(id) && (typeOf(id) == Equipment) == ofEquipment && shelved.size() < MostCells)
            shelved.push_back(id);
    (ofEquipment ? goods : equipment).clear();
    for (int emptyText : {1, 2}) ui[Page][emptyText].hide();
    shelf.fill(shelved, [this](View cell, int id) {
        showTile(cell, id);
        cell["#count"].text(getItemCountByID(id));
        cell.onTap([=, this] { choose(cell); });
    });
    if (selected == None) return shelf.rewind(), choose(shelf[0]);
    const auto kept = std::ranges::find(shelved, selected);
    // With 3, 5 and 8 on the shelf and the last 5 gone, place is 1 and the list is now 3 and 8, so
    // 8 is chosen. Had 8 gone instead, place 2 would be cut to 1 and 5 chosen.
    choose(shelf[kept == shelved.end() ? std::min(place, shelf.size() - 1) : int(kept - shelved.begin())]);
}

// On the goods tab tag 602 means index 2. A tag below the first one becomes a huge number in the
// cast, so a single comparison turns away both ends and gives 0.
int UI_Item::getItemIDByTag(int tag) const {
    const size_t index = size_t(tag - (tabs.current() == EquipmentTab ? FirstEquipment : FirstGoods));
    return index < shelved.size() ? shelved[index] : 0;
}

// Searches with find, as [] would enter a count of zero for an item that he does not hold.
int UI_Item::getItemCountByID(int id) {
    const auto held = self().itemCounts.find(id);
    return held == self().itemCounts.end() ? 0 : held->second;
}

// The tab of this cell must already be the current one, and shelved must match its cells: the id
// is worked out from both. Without a cell the choice becomes None.
void UI_Item::choose(View cell) {
    chosenItem = cell ? getItemIDByTag(cell->tag()) : None;
    showitemchoosedborder(cell);
    tabs.current() == EquipmentTab ? showItemByID(chosenItem) : showGoodsByID(chosenItem);
}

// The frame is taken off the former cell before a new one is made, so no two cells bear it at
// once.
void UI_Item::showitemchoosedborder(View cell) {
    border.remove();
    if (!cell) return;
    border = View(eng::make<eng::ImageView>()).picture("intelligence/item_choosed.png");
    cell->addChild(border.widget(), 50);
}

// -- The chosen item

void UI_Item::showDetail(int id) const {
    // An id without a record hides the tile and both buttons and blanks the texts, so that nothing
    // of the former choice stays in view.
    const GameItem* item = tables().GetGameItemByID(id);
    const View detail = ui[Detail];
    showTile(detail[Tile].show(item), id);
    detail[13].text(item ? item->name : " ");
    detail[30].text(item ? conditionOf(*item) : " ");
    detail[17].text(item ? "* " + std::to_string(getItemCountByID(id)) : " ");
    detail[33][16].text(item ? item->desc : " ");
    ui[Buttons][Sell].show(item && item->type != TransferOrder);
    ui[Buttons][Use]
        .show(item && isUsedHere(*item))
        .usable(item && getItemCountByID(id) >= piecesUsed(item->type));
}

void UI_Item::showItemByID(int id) const {
    showDetail(id);
    const GameItem* item = tables().GetGameItemByID(id);
    // The bonuses are kept in a separate record, found by iid. An item that has none shows +0
    // three times.
    const GameInfluence* adds = item ? tables().GetGameInfluenceByID(item->iid) : nullptr;
    const View box = ui[Bonuses].show(item);
    box[22].text("+" + std::to_string(adds ? adds->imilit : 0));
    box[23].text("+" + std::to_string(adds ? adds->iwis : 0));
    box[24].text("+" + std::to_string(adds ? adds->irear : 0));
}

void UI_Item::showGoodsByID(int id) const {
    showDetail(id);
    ui[Bonuses].hide();
}

// -- Selling

// A refresh behind the panel may choose another item; the sale stays that of this one.
void UI_Item::showSale() {
    const View sale = ui[Sale].show();
    saleItem = chosenItem;
    saleCount = 1;
    // A step of 0 changes nothing and only writes the first count and its price.
    selItemCountChange(0);
    ::showItem({.name = sale[32]}, saleItem);
    // The count is read at the tap, after all steps up or down, and copied with the item into the
    // order, so that later changes to the members don't reach it.
    sale[55].onTap([=, this] {
        sale.hide();
        order([item = saleItem, count = saleCount] { return hub().DoSaleItem(item, count); });
    });
    UI_Commonbg::show3rdmenubg(sale);
}

void UI_Item::selItemCountChange(int step) {
    const GameItem* item = tables().GetGameItemByID(saleItem);
    if (!item) return;
    // The limit of what is held comes first and the 1 last, so the count never falls below 1. With
    // 5 held, a step up from 5 stays at 5, and a step down from 1 stays at 1.
    saleCount = std::max(1, std::min(saleCount + step, getItemCountByID(saleItem)));
    ui[Sale][1000].text(saleCount);
    // The count is widened before the multiplication, so that a large sale does not overflow an
    // int.
    ui[Sale][2000].text(int64_t(saleCount) * item->sellpr);
}

// -- Using

void UI_Item::useItemLocal() {
    // Types not named here do nothing. A transfer order is not sent from here: with no troops in
    // the list it opens a further dialog, otherwise only a message.
    switch (typeOf(chosenItem)) {
    case Box:
    case UsedUp:
    case Crate:
    case Letter:
    case ByTheHundred: return useItemServer(chosenItem);
    case MoveOrder: return showMoveCity();
    case TransferOrder:
        return self().troopIdList.empty() ? UI_LeaveNewbie::getInstance()->showmenu()
                                          : say(msg::TroopsStillOut);
    }
}

void UI_Item::useItemServer(int item) {
    // Kept because the answer brings what was found but not which item was used.
    usedItem = item;
    order([=, city = currentCityId()] { return hub().DoUseItem(item, then::ItemUsed, city, int64_t(0)); });
}

void UI_Item::onUseItem(const std::vector<int>& found) {
    UI_Mask::getInstance()->hidemask(1);
    const GameItem* item = tables().GetGameItemByID(usedItem);
    if (!item) return;
    const GameInfluence* gives = tables().GetGameInfluenceByID(item->iid);
    switch (item->type) {
    case Box:
        UI_Reward::getInstance()->ShowRewardByItemList(found);
        // An id that comes twice counts twice: 7, 7 and 9 add two pieces of 7 and one of 9.
        for (int id : found) ++self().itemCounts[id];
        break;
    case Crate:
        UI_Reward::getInstance()->ShowRewardByInfluence(item->iid);
        if (gives && gives->iitem) self().itemCounts[gives->iitem] += gives->iinum;
        break;
    case UsedUp: say(msg::ItemUsed, Information); break;
    case ByTheHundred: say(msg::Done); break;
    case TransferOrder: onReloadMap(); break;
    }
    // Comes after the gains, because spend draws the goods again and so shows both changes at
    // once.
    spend(item->id, piecesUsed(item->type));
}

void UI_Item::spend(int id, int pieces) {
    // Entries that reach zero are erased, since fill shelves an item for each entry without
    // looking at its count.
    if ((self().itemCounts[id] -= pieces) <= 0) self().itemCounts.erase(id);
    // Filling one shelf empties the other and replaces the shared list, so the goods must not be
    // filled while the equipment shows.
    if (isLoaded() && tabs.current() != EquipmentTab) showgoods(id);
}

void UI_Item::onUseItemFailed() {
    // This compares the id of the item, while the other methods here go by its type.
    say(usedItem == formulas::TransferOrder ? msg::CannotLeaveIsland : msg::ItemNotUsed);
}
