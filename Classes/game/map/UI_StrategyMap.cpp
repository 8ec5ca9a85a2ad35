/*
 * Shows the small map on a full screen with a clock, place fields and two lists. The CMiniMap of
 * hub() is switched over to this screen while it is open, and the world map and the head-up
 * display are hidden meanwhile, so what showstrategymap changes closemenu has to undo.
 */
#include "game/map/UI_StrategyMap.h"

#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/ui/HUD.h"
#include "game/ui/kit/kit.h"

using namespace eng::act;

void UI_StrategyMap::initcontrols() {
    place.bind(ui["1/100"], ui["2/100"]);
    clock = ui[5];
    wars = ui[1000];
    groups = ui[2000];
    ui[1].onTap([this] { place.typeX(); });
    ui[2].onTap([this] { place.typeY(); });
    ui[3].onTap([this] { showjuntuanfengbu(); });
    ui[4].onTap([this] { showzhanshifengbu(); });
    ui[6].onTap([this] { place.jump(); });
    ui[7].onTap([this] { closemenu(); });
}

void UI_StrategyMap::showstrategymap() {
    if (!show()) return;
    const UserCity* city = currentCity();
    if (!city) return;
    place.show(city->x, city->y);
    update();
    // The repeated action waits a second before its first update, hence the call above.
    ui->play(forever(after(1, [this] { update(); })));
    setWorldVisible(false);
    if (hub().miniMap) hub().miniMap->SwitchState(true, ui->skin());
}

void UI_StrategyMap::update() { clock.text(CommmonOp::TimeToString(eng::clk::ms(), 1)); }

void UI_StrategyMap::showjuntuanfengbu() { toggle(groups, wars); }
void UI_StrategyMap::showzhanshifengbu() { toggle(wars, groups); }

// Opening one list hides the other; a second tap on the same button leaves both hidden.
void UI_StrategyMap::toggle(View list, View other) {
    list.show(!list.shown());
    other.hide();
}

void UI_StrategyMap::closemenu() {
    if (!isLoaded()) return;
    // The small map is switched back before unload drops the skin it was given.
    if (hub().miniMap) hub().miniMap->SwitchState(false, nullptr);
    unload();
    setWorldVisible(true);
}

void UI_StrategyMap::setWorldVisible(bool visible) {
    if (hub().map) hub().map->m_pRoot->setVisible(visible);
    if (HUD::existing()) HUD::existing()->widgets().show(visible);
}
