/*
 * Keeps one chosen city and shows it in a pop-up, with a list to change it. A subclass calls
 * `offer` with the first city and a filter; each choice goes through `touchcityitem` to the
 * subclass's `onChosen`, and the button leads to its `confirm`.
 */
#include "game/ui/march/CityChoice.h"

#include "game/data/RuleInputs.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

void CityChoice::initcontrols() {
    panel = ui[10000].show();
    cities = Rows(panel[7000], panel[1], 1);
    panel[6000].onTap([this] { cities.list.show(!cities.list.shown()); });
    panel[9050].onTap([this] {
        if (UIMarch::getInstance()->isRemarching()) return;
        // The city may have been lost since it was chosen, so it is looked up again.
        store().GetUserCityByID(chosenCity) ? confirm() : say(msg::OtherCityLost);
    });
    for (View away : {ui, panel[9000]})
        away.onTap([this] {
            unload();
            UIMarch::getInstance()->closemarchtools();
        });
}

void CityChoice::offer(int64_t first, const std::function<bool(const UserCity&)>& listed) {
    if (!show()) return;
    std::vector<const UserCity*> choice = inputs::ownCities();
    std::erase_if(choice, [&](const UserCity* city) { return !listed(*city); });
    cities.fill(choice, [this](View button, const UserCity* city) {
        // Keeps the id, not the pointer, as the city may be gone by the time of the tap.
        button.text(cellText(city->cell(), 3)).onTap([this, id = city->id] { touchcityitem(id); });
    });
    touchcityitem(first);
    UI_Commonbg::popUp(panel);
}

void CityChoice::touchcityitem(int64_t cityId) {
    cities.list.hide();
    const UserCity* city = store().GetUserCityByID(cityId);
    // A lost city leaves the earlier choice standing.
    if (!city) return say(msg::OtherCityLost);
    chosenCity = cityId;
    panel[4000].text(city->name);
    panel[2].text(cellText(city->cell(), 3));
    onChosen();
}

void CityChoice::showWait(int64_t seconds) const {
    panel[2000].text(durationText(seconds));
    panel[9050].ready(seconds <= 0);
}
