#include "game/ui/march/UI_LostCapital.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

static std::string nameAndPlace(int64_t cityId) {
    const UserCity* city = store().GetUserCityByID(cityId);
    return city ? city->name + " " + cellText(city->cell(), 3) : " ";
}

void UI_LostCapital::initcontrols() {
    panel = ui[10000];
    for (View away : {ui, panel[9050]}) away.onTap([this] { closemenu(); });
}

// The move to the new capital closes every pop-up, so the notice comes after it. By then the answers have
// blanked the record of the old one.
void UI_LostCapital::onCapitalLost() {
    const auto moveOn = [this, lost = nameAndPlace(currentCityId())] {
        HUD::getInstance()->ShowCityWhenCurrentCityLost();
        announce(lost, text("tech", "capitalfell"));
    };
    ask(msg::CityLost, moveOn, Information);
}

void UI_LostCapital::showmenu(int64_t cityId, const std::string& words) {
    announce(nameAndPlace(cityId), words);
}

void UI_LostCapital::announce(const std::string& city, const std::string& words) {
    if (!show()) return;
    panel[1000].text(words);
    panel[2000].text(city);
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
