/*
 * Holds what the intelligence screens share: texts and pictures for cells, troops and outcomes,
 * badges, masks, and access to the frame and the guide. Most functions are short lookups in the
 * store or the tables that keep no state here. Requests to the server go through askUnderMask,
 * which puts up the small mask just before sending.
 */
#include "game/intel/common.h"

#include "game/data/DataCalls.h"
#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"
#include "game/map/CMap.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/tutorial/UI_Guide.h"

namespace intel {

int64_t serverOffset() { return dataCalls.timeOffset(); }

std::string timeLeft(const UserIntelligence* entry) { return Util::RemainTimeString(entry, serverOffset()); }

std::string momentText(int64_t seconds) {
    // The helpers are given milliseconds, so 90 seconds go in as 90000. The product is 64 bits
    // wide.
    return dateText(seconds * 1000) + " " + CommmonOp::TimeToString(seconds * 1000, 1);
}

static std::string nameOf(int cell, int ground) {
    // A city from the tables goes by its own name; any other cell is called after its kind of
    // ground.
    if (const GameNpcCity* famous = tables().GetGameNpcCityByID(cell)) return text("cityname", famous->cname);
    return CommmonOp::Trim(tables().GetGameGridInfoByType(ground)->grname);
}

std::string groundName(int cell) {
    const UserGrid* grid = store().GetUserGridByID(cell);
    // The stored grid decides if there is one. Otherwise the map is asked, so for such a cell
    // there has to be a map.
    return nameOf(cell, grid ? grid->type : hub().map->getGridType(cell));
}

std::string targetName(const UserIntelligence& march) {
    return nameOf(march.targetCell, Util::TargetGround(march));
}

std::string orUnknown(const std::string& nick) {
    return nick.empty() ? text("intel", "intel_type_marchwarning") : nick;
}

std::string outcomePicture(int outcome) {
    return outcome > 0 ? "guild/win.png" : outcome < 0 ? "guild/lose.png" : "guild/draw.png";
}

std::vector<const UserTroop*> ownTroops() {
    std::vector<const UserTroop*> troops;
    // Ids whose troop is not in the store are left out, so the list can be shorter than
    // troopIdList and holds no null.
    for (int64_t id : self().troopIdList)
        if (const UserTroop* troop = store().GetUserTroopByID(id)) troops.push_back(troop);
    return troops;
}

std::array<const UserOfficer*, 3> officersOf(const UserTroop& troop) {
    // An id of 0 is an empty post and gives null without a lookup. The three places keep their
    // order, so callers must expect null in each.
    const auto find = [](int64_t id) { return id ? store().GetUserOfficerByID(id) : nullptr; };
    return {find(troop.officer1), find(troop.officer2), find(troop.officer3)};
}

bool isInCamp(const UserTroop& troop) {
    return troop.state == UserTroop::Camping || troop.state == UserTroop::Stationed;
}

std::string troopIcon(const UserTroop& troop) {
    const auto icon = [](const char* name) { return std::string("ui_new/ui_newicon/") + name + ".png"; };
    if (isInCamp(troop)) return icon("station");
    if (troop.state == UserTroop::Fighting) return icon("battle_red");
    if (troop.state == UserTroop::Practising) return icon("practice");
    // Only now is the march looked up, as camp, fight and practice have icons that depend on the
    // state alone. There may be no march, hence the test before its kind is read.
    const UserIntelligence* march = Util::GetIntelByTroopID(troop.id);
    return march && march->kind == TownConquestMarch ? icon("Conquer") : Util::GetIconFile(march);
}

void showBadge(badge::Badge type, View on) {
    if (on) UI_Remind::getInstance()->showremindbytype(type, on.widget());
}

void hideBadges(std::initializer_list<badge::Badge> badges) {
    for (badge::Badge type : badges) UI_Remind::getInstance()->hideremindbytype(type);
}

bool anyUnread() {
    return std::ranges::any_of(store().GetIntelMap(), [](const auto& entry) { return !entry.second->read; });
}

bool isOnline() { return hub().game && hub().game->loggedIn; }

// Stricter than isOnline: the game must also be ready, not just logged in.
bool mayAsk() { return isOnline() && hub().game->ready; }

void askUnderMask(std::function<void()> send) {
    // The check runs inside the order and not when it is placed, so it sees the connection as it
    // is at sending. Returning 0 means nothing was sent and no mask put up; 1 means both happened.
    orderUnmasked([send = std::move(send)] {
        if (!mayAsk()) return 0;
        showSmallMask();
        send();
        return 1;
    });
}

void showSmallMask() { UI_Mask::getInstance()->showsmallmask(CloseIntelligence); }

void hideSmallMask() { UI_Mask::getInstance()->hidemask(2); }

void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

void replaceEntriesBy(std::unique_ptr<UserIntelligence> entry) {
    // The store is emptied first, so the given entry is the only one left.
    store().ClearUserIntel();
    store().InsertUserIntelByID(entry->id, std::move(entry));
}

void guideOnTo(View next) {
    // The running guide is ended before the next one is shown, as ending it afterwards would end
    // the new one.
    UI_Guide::getInstance()->finishguide();
    UI_Guide::getInstance()->showguide(next.widget());
}

} // namespace intel
