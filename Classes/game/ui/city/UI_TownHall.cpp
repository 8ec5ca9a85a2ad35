/*
 * Switches one window between the player's abilities and the policies, which are separate screens
 * shown with the hall's frame. Each tab closes the other screen before it opens its own, and
 * closetownhall closes both before it unloads the hall. For the policies the hall's foot is shown
 * and the whole layout is moved to suit it.
 */
#include "game/ui/city/UI_TownHall.h"

#include "game/ui/city/UI_Policy.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UI_PlayerAbilityMap.h"

static void putAtFoot(View hall, bool atFoot) {
    const View foot = hall["#foot"].show(atFoot);
    // The foot ends with its y at half its height: 100 high and at 400, it needs a shift of 50 -
    // 400 = -350.
    hall->setPos({0, atFoot ? foot->size().h / 2 - foot->pos().y : 0});
}

void UI_TownHall::initcontrols() {
    tabs =
        Tabs({{ui[10], [this] { showplayerabilitymap(); }}, {ui[20], [this] { showcurrentactivepolicy(); }}});
}

void UI_TownHall::showtownhall(Page first) {
    UI_Commonbg::getInstance()->showmenubg(FrameTownHall);
    show();
    const UserBuilding* hall = currentCity() ? currentCity()->findBuilding(series::Government) : nullptr;
    if (hall) ui[1].text(levelText(hall->level()));
    tabs.open(first);
    UI_Commonbg::getInstance()->TopButtonIn(ui[10], 1);
    UI_Commonbg::getInstance()->TopButtonIn(ui[20], 2);
}

void UI_TownHall::showplayerabilitymap() {
    putAtFoot(ui, false);
    UI_Policy::getInstance()->closemenu();
    UI_PlayerAbilityMap::getInstance()->showmenu();
}

void UI_TownHall::showcurrentactivepolicy() {
    constexpr int OfWar = 3;
    UI_PlayerAbilityMap::getInstance()->closemenu();
    showpolicybytype(OfWar);
}

// The frame stays the hall's, so that closing it closes both.
void UI_TownHall::showpolicybytype(int type) {
    putAtFoot(ui, true);
    UI_Policy::getInstance()->showPage(type);
}

void UI_TownHall::touchbutton(View button) { showpolicybytype(button.parent()->tag() / 100); }

void UI_TownHall::closetownhall() {
    UI_PlayerAbilityMap::getInstance()->closemenu();
    UI_Policy::getInstance()->closemenu();
    unload();
}
