#include "game/ui/march/UI_LostCapital.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

void UI_LostCapital::initcontrols() {
    panel = ui[10000];
    for (View away : {ui, panel[9050]}) away.onTap([this] { closemenu(); });
}

void UI_LostCapital::showmenu(int64_t cityId, const std::string& words) {
    if (!show()) return;
    panel[1000].text(words);
    if (const UserCity* city = store().GetUserCityByID(cityId))
        panel[2000].text(city->name + " " + cellText(city->cell(), 3));
    UI_Commonbg::popUp(panel);
}

// No server tells what its two countdowns would count.
void UI_LostCapital::update() {
    for (int countdown : {4000, 5000}) panel[countdown].text(durationText(0));
}

void UI_LostCapital::closemenu() {
    unload();
    UIMarch::getInstance()->closemarchtools();
}
