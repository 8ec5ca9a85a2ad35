/*
 * Opens a window whose two place fields start at the current city, and jumps to the place the
 * player types there.
 */
#include "game/map/UI_Mapmove.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

void UI_Mapmove::initcontrols() {
    const View panel = ui[10000];
    place.bind(panel[1], panel[2]);
    for (int field : {1, 11}) panel[field].onTap([this] { place.typeX(); });
    for (int field : {2, 12}) panel[field].onTap([this] { place.typeY(); });
    panel[3].onTap([this] {
        place.jump();
        HUD::getInstance()->showmap();
        // Comes last, because it unloads the window that holds the fields place is bound to.
        closemenu();
    });
    panel[4].onTap([this] { closemenu(); });
    ui.onTap([this] { closemenu(); });
}

void UI_Mapmove::startmapmove() {
    if (!show()) return;
    const UserCity* city = currentCity();
    if (!city) return;
    place.show(city->x, city->y);
    UI_Commonbg::popUp(ui[10000]);
}

void UI_Mapmove::closemenu() { unload(); }
