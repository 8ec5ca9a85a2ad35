/*
 * Fills the table of a march from its entry and its troop. Both show methods let showMarch clear
 * the table and write the route, officers and goods, then set the title, add the units and call
 * layOut. An arrival lists the units with their counts, a flight lists them as losses.
 */
#include "game/intel/reports/BattleFieldReport_Trans.h"

#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/intel/common.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"

using namespace intel;

// Tag of the title, which showMarch leaves to its callers.
static constexpr int Title = 3002;

// A cell the store doesn't hold gives "--", a city its own name, and other ground the name from
// groundName.
static std::string placeName(int x, int y) {
    const UserGrid* grid = store().GetUserGridByID(cellAt(x, y));
    return !grid ? "--" : grid->cityName.empty() ? groundName(cellAt(x, y)) : grid->cityName;
}

// The row template lies in the scroll, beside the armies block and not inside it.
BattleFieldReport_Trans::BattleFieldReport_Trans(View page)
    : inlay(page, "ui_transportreport.json"), content(inlay.root[5000]), scroll(content[3005]),
      header(scroll[100001]), cargo(scroll[100002]), armies(scroll[100003]),
      rows(armies["#list"], scroll[30000], 0) {}

void BattleFieldReport_Trans::CleanTable() {
    rows.clear();
    header[1].text("--");
    sheet::clearLeaders(header);
}

void BattleFieldReport_Trans::showArrival(const UserIntelligence& entry, const UserTroop& troop) {
    static const std::map<int, const char*> titles = {{TransportResult, "intel_type_transportresult"},
                                                      {DispatchResult, "intel_type_dispatchresult"},
                                                      {GarrisonResult, "intel_type_garrisonresult"}};
    showMarch(entry, troop);
    // A kind that isn't in the map leaves the title as it stands.
    if (titles.contains(entry.kind)) content[Title].text(text("intel", titles.at(entry.kind)));
    addUnits(troop, false);
    layOut();
}

void BattleFieldReport_Trans::showFlight(const UserIntelligence& entry, const UserTroop& troop) {
    showMarch(entry, troop);
    content[Title].text(text("intel", "intel_type_fleereport"));
    // Added before the units so that the sentence stands above them; the blank takes the place of
    // a count.
    sheet::addLine(rows, "", text("intel", "intel_type_fleereport_text"), " ");
    addUnits(troop, true);
    layOut();
}

void BattleFieldReport_Trans::showMarch(const UserIntelligence& entry, const UserTroop& troop) {
    CleanTable();
    content[3001].picture(Util::GetIconFile(&entry));
    content[3003].text(Util::StartTimeWithDateString(&entry));
    header[1].text(self().getPlayerNick());
    header[2].text(placeName(troop.originX, troop.originY));
    header[3].text(placeName(troop.x, troop.y));
    header[4].text(placeText(troop.originX, troop.originY, 3));
    header[5].text(placeText(troop.x, troop.y, 3));
    for (int slot = 0; const UserOfficer* officer : officersOf(troop)) {
        // The first empty place ends the list, so an officer behind a gap isn't shown. Slots count
        // from 1.
        if (!officer) break;
        sheet::showLeader(header, ++slot, sheet::faceInReport(*officer), officer->level);
    }
    // Tags 1 to 5 follow the order of this list.
    for (int tag = 1; const int64_t amount : {troop.crop, troop.steel, troop.oil, troop.metal, troop.gold})
        cargo[10000][tag++].text(amount);
}

void BattleFieldReport_Trans::addUnits(const UserTroop& troop, bool lost) {
    for (const auto& [unit, count] : troop.getTroopArmyListMap()) {
        // A unit that the tables don't know gets no row.
        if (!tables().GetGameArmyByID(unit)) continue;
        const View row = rows.add();
        showUnit({.picture = row["#unit"], .name = row[1], .count = row[2]}, unit, count);
        // Must follow showUnit, which writes the plain count into the same field. A loss of 120
        // reads "0(-120)".
        if (lost) row[2].text("0(-" + std::to_string(count) + ")").color({255, 0, 0});
    }
}

void BattleFieldReport_Trans::layOut() const {
    sheet::fitRows(armies, rows);
    sheet::stack(scroll, {header, cargo, armies});
}
