/*
 * Shows the units that hold a mountain pass, and opens a bare window for stationing troops. For a
 * pass that is not a stranger's, the garrison is requested from the server, and OnRefreshPassTroop
 * draws the panel from the store. Strangers get a notice in place of the units.
 */
#include "game/ui/march/UI_PassInfo.h"

#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/cellTools.h"

void UI_PassInfo::initcontrols() {
    panel = ui[30000];
    units = Rows(panel[1000], panel[1000][41161], 10000);
    panel[6000].onTap([this] { closemenu(); });
    panel[2000].onTap([] { say(msg::NotOpenYet, Information); });
}

void UI_PassInfo::ShowMenu(int grid) {
    const UserGrid* pass = store().GetUserGridByID(grid);
    if (!pass || !show()) return;
    cell = grid;
    UI_Commonbg::show3rdmenubg(panel);
    if (pass->troopId && relationTo(*pass) != OthersCell)
        order([troop = pass->troopId] { return hub().DoRefreshTroop(troop, then::PassTroop, 0); });
    // Draws what the store already holds without waiting for the answer, so the method has to cope
    // with a troop that is not there yet.
    OnRefreshPassTroop();
}

void UI_PassInfo::OnRefreshPassTroop() {
    const UserGrid* pass = isLoaded() ? store().GetUserGridByID(cell) : nullptr;
    if (!pass) return;
    const bool friendly = relationTo(*pass) != OthersCell;
    const UserTroop* troop = store().GetUserTroopByID(pass->troopId);
    // An empty list removes the tiles of a troop shown earlier.
    units.fill(troop ? troop->armyList : std::list<TroopArmyInfo>(),
               [](View tile, const TroopArmyInfo& unit) {
                   tile.picture(unitIcon(unit.armyId))[41162][41163].text(unit.count);
               });
    units.list.show(friendly);
    panel[6999].show(!friendly);
    // This goes by the id and not by the troop, so a garrison that is still being fetched does not
    // pass for an unguarded one.
    panel["#unguarded"].show(friendly && !pass->troopId);
}

void UI_PassInfo::closemenu() { unload(); }

void UI_PassStation::ShowMenu(int) {
    if (show()) UI_Commonbg::show3rdmenubg(ui);
}

void UI_PassStation::closemenu() { unload(); }
