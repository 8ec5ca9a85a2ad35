/*
 * Fills the VIP panel with the player's money and the first level's record, and opens or hides the
 * privileges over it. Loading leaves the texts unfilled; ondatarefresh writes them before it shows
 * the panel, so it must come after showvipinfo.
 */
#include "game/ui/shop/UI_VIP.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

enum { Panel = 90001, Privileges = 20000 };

void UI_VIP::initcontrolls() {
    ui[Panel][5].onTap([this] { showvipdesc(); });
    ui[Privileges][1].onTap([this] { hidevipdesc(); });
}

void UI_VIP::showvipinfo() { load(); }

void UI_VIP::closemenu() { unload(); }

void UI_VIP::ondatarefresh() {
    const View panel = ui[Panel], points = ui[2000];
    panel[1].text(self().getPlayerMoney());
    panel[6].percent(0);
    points[7].text("0");
    if (const GameVip* first = tables().GetGameVipByID(1)) {
        panel[2].text(first->desc);
        panel[3].text(first->nlvsd);
        panel[4].text(first->lv + 1);
        points[8].text(first->vipnr);
        points[9].text(first->lv + 1);
    }
    // The privileges are put away before the panel shows, so that it opens without them.
    hidevipdesc();
    ui.show();
}

void UI_VIP::showvipdesc() const { UI_Commonbg::show3rdmenubg(ui[Privileges].show()); }

void UI_VIP::hidevipdesc() const { ui[Privileges].hide(); }
