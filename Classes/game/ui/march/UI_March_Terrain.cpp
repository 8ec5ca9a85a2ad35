/*
 * Shows the troop on a cell with its officers, units, cargo and mine, and lets the player recall
 * it or start mining. The display and both buttons find the troop through one lookup, which
 * prefers the troop that the cell names and falls back on troopId. That fallback has to be set
 * before the menu opens and is cleared when it closes.
 */
#include "game/ui/march/UI_March_Terrain.h"

#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/Mine.h"
#include "game/ui/march/cellTools.h"
#include "game/ui/march/marching.h"

#include <ranges>

void UI_March_Terrain::initcontrols() {
    detail = ui[50001][7];
    officers = Rows(detail[200], detail[200][10000], 0, detail["#unled"]);
    units = Rows(detail[300], detail[300][10000], 0);
    detail[600].onTap([this] { recall(); });
    detail[700].onTap([this] { startMining(); });
}

void UI_March_Terrain::showmenu(int grid) {
    cell = grid;
    UI_Commonbg::getInstance()->showmenubg(FrameMarchTerrain);
    if (show()) showmilitarybase();
    UI_Mask::getInstance()->hidemask(1);
}

// The fallback also serves when the cell names a troop that the store does not hold. The result is
// null if neither is found.
const UserTroop* UI_March_Terrain::troop() const {
    const UserGrid* grid = store().GetUserGridByID(cell);
    const UserTroop* standing = grid ? store().GetUserTroopByID(grid->troopId) : nullptr;
    return standing ? standing : store().GetUserTroopByID(troopId);
}

void UI_March_Terrain::showmilitarybase() {
    constexpr int MostUnits = 15;
    const UserGrid* grid = store().GetUserGridByID(cell);
    if (!grid) return;
    const GameGridInfo& ground = *tables().GetGameGridInfoByType(grid->type);
    ui[50001][3].text(CommmonOp::Trim(ground.grname) + " " + cellText(cell));
    const UserTroop* shown = troop();
    // Without a troop only the name of the ground and its cell remain on show.
    detail.show(shown);
    if (!shown) return;
    showOfficers(*shown);
    showCargo(*shown, ground.gotype);
    showMine(*grid, ground.gotype != 0);
    // A longer army is cut off here: from the sixteenth unit on there is no card.
    units.fill(shown->armyList | std::views::take(MostUnits), [](View card, const TroopArmyInfo& unit) {
        showUnit({.picture = card[100], .name = card[200], .count = card[300]}, unit.armyId, unit.count);
    });
}

void UI_March_Terrain::showOfficers(const UserTroop& troop) {
    const MarchOfficers ids{troop.officer1, troop.officer2, troop.officer3};
    officers.clear();
    for (size_t place = 0; place < ids.size(); ++place) {
        const UserOfficer* officer = marchingOfficer(ids[place]);
        // An empty post gets no card, but place counts on, so the others keep the number of their
        // post. With the first and third filled, the cards are tagged 0 and 2 and show views 1000
        // and 1200.
        if (!officer) continue;
        const View card = officers.add();
        card->setTag(int(place));
        showOfficer({.head = card[100], .ground = card[200], .frame = card[1300], .name = card[300]},
                    faceOf(*officer, Named::InFull));
        card[400].text(rankName(officer->level));
        AbilityViews{card[500], card[600], card[700]}.show(*officer);
        card[800].text(skillName(officer->skill, " "));
        card[900].show(!officer->skill);
        card[1000 + 100 * int(place)].show();
    }
    officers.arrange();
}

void UI_March_Terrain::showCargo(const UserTroop& troop, int resource) {
    int64_t room = IntelSystemUtil::CalcArmyCapacity(troop.getTroopArmyListMap(), troop.cityId);
    int label = 0;
    // The labels have even tags, from crop at 2 to gold at 10. Room starts as the full capacity
    // and loses each amount: 1000 with a load of 300 leaves 700.
    for (int64_t amount : {troop.crop, troop.steel, troop.oil, troop.metal, troop.gold}) {
        detail[100][label += 2].text(amount);
        room -= amount;
    }
    detail[500][1].text(room);
    static constexpr const char* signs[] = {"grain", "steel", "oil", "metal"};
    // The ground's resource counts from 1, so 3 picks the oil sign. With 0, for ground that yields
    // nothing, the picture is left alone.
    if (resource >= 1 && resource <= std::ssize(signs))
        detail[500][3].picture("ui_hud/ipad_resource_" + std::string(signs[resource - 1]) + ".png");
}

void UI_March_Terrain::showMine(const UserGrid& grid, bool yields) {
    const std::optional<Mine> mine = Mine::on(cell, self().capitalCityId);
    detail[500][2].text(mine ? mine->waiting : 0);
    detail[700].show(yields && !mine && relationTo(grid) == OwnCell);
}

void UI_March_Terrain::recall() {
    if (!troop()) return;
    if (tables().GetGameNpcCityByID(cell))
        hub().DoRecallNpccityTroop(troop()->id, cell);
    else
        withdrawTroop(troop()->id, cell);
    UI_Commonbg::getInstance()->closemenu(0);
}

void UI_March_Terrain::startMining() {
    if (!troop()) return;
    // The count of warnings is noted first. If it has moved when the order fails, the player has
    // already been told why, and the general message below is left out.
    const int spoken = UI_Warning::getInstance()->spoken;
    if (hub().DoStartMining(currentCityId(), cell)) return UI_Commonbg::getInstance()->closemenu(0);
    if (UI_Warning::getInstance()->spoken == spoken) say(msg::NoGroupRoad);
}

void UI_March_Terrain::onMineOpened() {
    say(0, Notice, text("tech", "mineopened"));
    orderUnmasked(
        [] { return hub().DoRefreshData(section::CityTimers, self().capitalCityId, then::Mining, 0); });
}

void UI_March_Terrain::closemenu() {
    unload();
    // Otherwise the next cell without a known troop would show this one.
    troopId = 0;
}
