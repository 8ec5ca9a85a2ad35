/*
 * Lists the finds from a formulas table in a pop-up, giving them slots with consecutive tags from
 * 30 upward, so the layout needs a slot for each entry.
 */
#include "game/ui/march/UI_MarchDead.h"

#include "game/data/formulas/land.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/item.h"

void UI_MarchDead::initcontrols() {
    const View panel = ui[10000];
    panel[5000].onTap([this] { closemenu(); });
    int tag = 30;
    for (const auto& [item, count] : formulas::DesertedCityFinds) {
        const View find = panel[tag++];
        showItem({.picture = find}, item);
        find[1].text("X" + std::to_string(count));
    }
}

void UI_MarchDead::showmenu(int) {
    if (show()) UI_Commonbg::popUp(ui[10000]);
}

void UI_MarchDead::closemenu() { unload(); }
