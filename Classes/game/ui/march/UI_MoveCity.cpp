/*
 * Moves a chosen city to a tapped cell at the price of a relocation order. The choice comes from
 * CityChoice, and update shows the wait for whichever city is chosen. Confirming checks the wait,
 * the rules and the stock of orders in turn; without an order the player is asked about going to
 * the shop.
 */
#include "game/ui/march/UI_MoveCity.h"

#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/shop/UI_Emall.h"

void UI_MoveCity::showmenu(int cell) {
    target = cell;
    offer(currentCityId(), [](const UserCity& city) { return city.type != city::Base; });
    panel[1010].text(cellText(cell, 3));
    order([] { return refreshPlayer(then::Items); }); // is there an order for it?
}

void UI_MoveCity::update() {
    if (isLoaded()) showWait(rules().GetMoveCityCD(chosenCity));
}

void UI_MoveCity::confirm() {
    if (rules().GetMoveCityCD(chosenCity) > 0) return say(msg::CityNotMoved);
    if (!rules().CanMoveCity(chosenCity)) return;
    if (!self().itemCounts.contains(formulas::RelocationOrder))
        return ask(msg::NoMoveOrder, [] { UI_Emall::getInstance()->showemallmenu(); });
    // City, cell and region are copied into the order, so it does not depend on this menu, which
    // may close next.
    order([city = chosenCity, cell = target, map = store().GetUserCityByID(chosenCity)->region] {
        return hub().DoUseItem(formulas::RelocationOrder, then::CityMoved, city, cell, map);
    });
    UIMarch::getInstance()->closemarchtools();
}

void UI_MoveCity::closemenu() { unload(); }
