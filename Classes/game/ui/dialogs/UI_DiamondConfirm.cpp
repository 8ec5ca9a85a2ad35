/*
 * Puts a spending question between a cost and the action that pays it. showConfirm turns away a
 * cost above the player's diamonds and runs the action straight away if the setting is off.
 * Otherwise the action waits in onYes until a button closes the panel.
 */
#include "game/ui/dialogs/UI_DiamondConfirm.h"

#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

enum { Panel = 10000 };

void UI_DiamondConfirm::initcontrols() {
    const View panel = ui[Panel];
    panel[5000].onTap([this] {
        // A copy, because closemenu clears onYes.
        const auto call = onYes; // the action may ask again
        closemenu();
        if (call) call();
    });
    panel[6000].onTap([this] { closemenu(); });
    panel[7000].onToggle([this](bool ticked) { touchcheckbox(ticked); });
    UI_Commonbg::show3rdmenubg(panel);
}

void UI_DiamondConfirm::showConfirm(std::function<void()> call, int cost) {
    onYes = nullptr;
    if (cost > self().getPlayerMoney()) return say(msg::NoDiamonds);
    if (!UI_Setting::getInstance()->GetUseMoneyNeedCheck()) {
        if (call) call();
        return;
    }
    showmenu();
    // Bound diamonds are counted first: a cost of 100 with 30 bound shows 30 and 70.
    const int64_t given = std::min<int64_t>(cost, self().getPlayerBindingMoney());
    ui[Panel][1000].text(given);
    ui[Panel][2000].text(cost - given);
    onYes = std::move(call);
}

void UI_DiamondConfirm::showmenu() { show(); }

void UI_DiamondConfirm::closemenu() {
    unload();
    onYes = nullptr;
}

void UI_DiamondConfirm::touchcheckbox(bool askNoMore) {
    UI_Setting::getInstance()->SetUseMoneyNeedCheck(!askNoMore);
}
