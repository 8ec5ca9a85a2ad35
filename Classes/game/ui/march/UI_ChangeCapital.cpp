/*
 * Lets the player pay diamonds to make another town the capital. showmenu offers the towns, update
 * keeps the waiting time on show, and confirm tests first the wait, then the money. The order
 * itself goes out only from DiamondConfirmCallback, once the price is agreed to.
 */
#include "game/ui/march/UI_ChangeCapital.h"

#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

// The first matching timer decides; without one there is no wait and 0 comes back.
static int64_t secondsToWait() {
    for (const _timer& timer : self().timerList)
        if (timer.kind == TimerState && timer.para1 == StateCapitalMoved)
            return rules().remainingSeconds(timer.finish);
    return 0;
}

void UI_ChangeCapital::showmenu(int64_t cityId) {
    offer(cityId,
          [](const UserCity& city) { return city.id != self().capitalCityId && city.type == city::Town; });
    panel[1000].text(formulas::CapitalChangePrice);
}

void UI_ChangeCapital::update() {
    if (isLoaded()) showWait(secondsToWait());
}

void UI_ChangeCapital::confirm() {
    if (secondsToWait() > 0) return say(msg::CapitalNotMoved);
    if (self().getPlayerMoney() < formulas::CapitalChangePrice) return say(msg::NoDiamonds);
    UI_DiamondConfirm::getInstance()->showConfirm([this] { DiamondConfirmCallback(); },
                                                  formulas::CapitalChangePrice);
}

// The chosen city is read at this moment and copied into the order.
void UI_ChangeCapital::DiamondConfirmCallback() {
    order([city = chosenCity] { return hub().DoChangeCapital(city); });
    UIMarch::getInstance()->closemarchtools();
}

void UI_ChangeCapital::closemenu() { unload(); }
