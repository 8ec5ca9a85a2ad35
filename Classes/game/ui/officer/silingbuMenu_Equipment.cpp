/*
 * Shows what the selected officer wears on five parts and opens a panel to change one of them.
 * showEquipDetail fills the panel with the owned items for a part; a tap on a tile goes through
 * showEquipSingleDetail, which makes that item the chosen one. `shownItem` follows the details on
 * view, while `chosenItem` is set only by a tile. The two buttons end in wear, one with the chosen
 * id and the other with the shown id made negative.
 */
#include "game/ui/officer/silingbuMenu.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/figures/item.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/staff.h"

// What an officer wears, and the panel in which he changes it.
namespace {

// By the number of the equipment part, from 1.
constexpr struct {
    int slot;
    const char* empty;
} parts[] = {{4478, "equip1.png"},
             {4476, "equip3.png"},
             {4475, "equip4.png"},
             {4474, "equip5.png"},
             {4473, "equip6.png"}};
// Parts run from 1 to this number and are looked up as parts[part - 1]: part 2 is slot 4476 with
// "equip3.png". A new row must therefore go at the end, or the later parts change their slots.
constexpr int PartCount = std::size(parts);

enum { Icon = 4943, Panel = 4111, Detail = 4717, Equip = 54693, TakeOff = 5023 };

View slotsIn(View sheet) { return sheet[44803][90030]; }

int wornOn(const UserOfficer& officer, int part) {
    const auto worn = officer.items.find(part);
    // 0 stands for a bare part, and the callers use it as a plain condition.
    return worn == officer.items.end() ? 0 : worn->second;
}

std::vector<int> ownedFor(int part) {
    constexpr size_t Most = 500;
    std::vector<int> ids;
    for (auto [id, count] : self().itemCounts)
        if (const GameItem* item = tables().GetGameItemByID(id);
            item && item->eqpart == part && ids.size() < Most)
            ids.push_back(id);
    return ids;
}

} // namespace

void silingbuMenu::showOfficerEquip() {
    const UserOfficer* officer = selected();
    if (!officer) return;
    const View slots = slotsIn(officerPage[Sheet]);
    for (int part = 1; part <= PartCount; ++part) {
        const View slot = slots[parts[part - 1].slot].onTap([this, part] { showEquipDetail(part); });
        const int worn = wornOn(*officer, part);
        showItem({.picture = slot[Icon], .frame = slot, .glow = slot[4942], .mark = slot[4944]}, worn);
        // Must follow showItem, since it paints over its result. An id that the table doesn't know
        // is drawn as a bare part too.
        if (tables().GetGameItemByID(worn)) continue;
        slot.picture("intelligence/k1_106.png");
        slot[Icon].picture("ui_new/ui_newicon/Equipment/" + std::string(parts[part - 1].empty));
    }
    const std::string army = self().getPlayerFaction() == 1 ? "british" : "german";
    slots[4477][Icon].picture("shoulder/" + army + "/rank" +
                              std::to_string(std::clamp(officer->level, 1, 12)) + ".png");
}

void silingbuMenu::checkOfficerCanDressEquip() {
    UI_Remind* remind = UI_Remind::getInstance();
    const UserOfficer* officer = selected();
    for (int part = 1; part <= PartCount; ++part) {
        const int type = badge::FirstEquipment + part - 1;
        // Hidden before any test, so a badge also disappears when the part has been filled since
        // or the officer is gone. Part 3 has the type FirstEquipment + 2.
        remind->hideremindbytype(type);
        if (officer && !wornOn(*officer, part) && !ownedFor(part).empty())
            remind->showremindbytype(type, slotsIn(officerPage[Sheet])[parts[part - 1].slot][Icon].widget());
    }
}

void silingbuMenu::initequipcontrols() {
    // Hung on the officer's page, so it goes when that page goes, and closesilingbu has to empty
    // this view as well.
    equipment = attach(officerPage, "ui_zhuangbei.json", 10);
    const View panel = equipment[Panel], list = panel[4482];
    UI_Commonbg::show3rdmenubg(equipment);
    items = Rows(list, list[44829], 100000);
    panel[4308].onTap([this] { equipment.hide(); });
    // Both buttons read their item at the tap, not now, so they need setting up only once.
    panel[Equip].onTap([this] { wear(chosenItem); });
    panel[TakeOff].onTap([this] { wear(-shownItem); });
}

void silingbuMenu::showEquipDetail(int part) {
    const UserOfficer* officer = selected();
    if (!officer || !officerPage) return;
    if (!equipment) initequipcontrols();
    equipment.show();
    items.fill(ownedFor(part), [this](View tile, int id) {
        showItem({.picture = tile[44830],
                  .frame = tile,
                  .glow = tile[4938],
                  .mark = tile[4937],
                  .count = tile["#count"]},
                 id, self().itemCounts.at(id));
        tile.onTap([this, id] { showEquipSingleDetail(id); });
    });
    items.rewind();

    // Forgets a choice made for another part, which the Equip button would otherwise still send.
    chosenItem = 0;
    const int worn = wornOn(*officer, part);
    showEquipSingleDetailByItemID(worn);
    // A bare part shows Equip, unusable until a tile is tapped; a filled one shows TakeOff. With
    // item 12 worn, the chosen item is 0 and the shown one 12, so TakeOff sends -12.
    equipment[Panel][Equip].show(!worn).usable(false);
    equipment[Panel][TakeOff].show(worn);
}

void silingbuMenu::showEquipSingleDetail(int itemId) {
    chosenItem = itemId;
    showEquipSingleDetailByItemID(itemId);
    // Equip replaces TakeOff even when the part is filled, so another item can be ordered without
    // taking the old one off first.
    equipment[Panel][Equip].show().usable(true);
    equipment[Panel][TakeOff].hide();
}

void silingbuMenu::showEquipSingleDetailByItemID(int itemId) {
    shownItem = itemId;
    const View detail = equipment[Panel][Detail], tile = detail[44817], name = detail[44802];
    showItem({.picture = tile[44818], .frame = tile, .glow = tile[4938], .mark = tile[4937], .name = name},
             itemId);
    const GameItem* item = tables().GetGameItemByID(itemId);
    // Comes after showItem, which was given the name view too. Without an item, or without its
    // influence row, the three gains are shown as 0.
    if (!item) name.text(text("item", "noequip"));
    const GameInfluence* gains = item ? tables().GetGameInfluenceByID(item->iid) : nullptr;
    detail[44810].text(gainText(gains ? gains->imilit : 0));
    detail[44813].text(gainText(gains ? gains->iwis : 0));
    detail[44812].text(gainText(gains ? gains->irear : 0));
}

// A negative id takes the item off.
void silingbuMenu::wear(int itemId) {
    // The officer is tested first, so the adviser speaks up even when no item is chosen. An id of
    // 0 sends nothing.
    if (!selectedIfReady() || !itemId) return;
    for (int button : {Equip, TakeOff}) equipment[Panel][button].hide(); // until it is known what he wears
    // City and officer are fixed at the tap, so choosing another officer afterwards doesn't
    // redirect the order.
    order([itemId, city = currentCityId(), officer = selectedOfficer] {
        return hub().DoUseItem(itemId, then::ItemEquipped, city, officer);
    });
}
