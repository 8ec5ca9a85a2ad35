/*
 * Lets the player put together the list of units that defend the city, and exchanges it with the
 * server. Opening the page forgets the old list and asks for the current one; the answer and each
 * edit go through `change`, which marks the list as known and redraws it. Saving happens on
 * hiding, closing or leaving the game, and only for a known list.
 */
#include "game/ui/city/army/UI_CityDefence.h"

#include "game/data/formulas/defenders.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/GraySprite.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

void UI_CityDefence::initcontrols() {
    constexpr int AboutDefenders = 33;
    const View page = ui[31000];
    row = Rows(page[6307], page[6307][100], 100000);
    candidates = Rows(page[2000], page[2000][100], 200000, {});
    page[1].onTap([this] { ClearDefence(); });
    page[2].onTap([this] { change(formulas::usualDefenders(self().getPlayerFaction())); });
    page[5848][5851].onTap([] { UI_Info::getInstance()->showinfo(AboutDefenders); });
}

void UI_CityDefence::ShowMenu() {
    // A second call while the page is open would otherwise throw away edits not yet saved.
    if (isShown()) return;
    show();
    // Kept from the opening on, so the list is saved to the city it was asked for even if the
    // current city changes.
    cityId = currentCityId();
    ui["31000/5848/5850"].text(rules().CountCityAntiRobMaxArmy(cityId));
    forget();
    askIfUnknown();
}

void UI_CityDefence::forget() {
    chosen.clear();
    known = false;
    showList();
}

void UI_CityDefence::askIfUnknown() {
    if (isShown() && !known) hub().DoGetCityDefenceList(cityId);
}

void UI_CityDefence::OnGetCityDefence(const std::vector<int>& armies) {
    // An answer that comes after the player has cleared the list or taken the usual one must not
    // overwrite that choice.
    if (isShown() && !known) change(armies);
}

void UI_CityDefence::save() {
    // An unknown list is empty here, and sending it would wipe the one on the server.
    if (isShown() && known) hub().DoSetCityDefenceList(cityId, chosen);
}

// Another device may set them until he is back. What a dead line has swallowed stays, to be saved again.
void UI_CityDefence::leaveGame() {
    save();
    if (isShown() && hub().game && hub().game->isAnswered()) forget();
}

void UI_CityDefence::HideMenu() {
    // Has to come before hiding, since save does nothing once the page isn't shown.
    save();
    ui.hide();
}

void UI_CityDefence::CloseMenu() {
    HideMenu();
    unload();
}

// To a list that hasn't come yet nothing can be added: it would be saved without its others.
void UI_CityDefence::TouchWait(int unit) {
    if (!known) return;
    AddDefence(unit);
    change(chosen);
}

void UI_CityDefence::TouchDefence(int unit) {
    // Needs no check of `known`: while the list is unknown the row has no tiles to touch.
    DelDefence(unit);
    change(chosen);
}

void UI_CityDefence::AddDefence(int unit) {
    if (!std::ranges::count(chosen, unit)) chosen.push_back(unit);
}

// Takes its own copy, so callers may pass `chosen` itself.
void UI_CityDefence::change(std::vector<int> units) {
    chosen = std::move(units);
    known = true;
    showList();
}

void UI_CityDefence::showList() {
    constexpr int FirstClass = 301, Classes = 13;
    row.fill(chosen, [this](View tile, int unit) {
        showUnit({.name = tile[5868]}, unit);
        tile["#place"].text(row.size());
        tile[5864].picture(unitIcon(unit)).onTap([=, this] { TouchDefence(unit); });
    });
    const UserCity* city = store().GetUserCityByID(cityId);
    const int side = self().getPlayerFaction();
    candidates.fill(Classes, [&](View tile, int i) {
        // The id is the class times 100 plus the side: class 301 and side 1 give 30101. The
        // classes run from 301 to 313.
        const int unit = (FirstClass + i) * 100 + side;
        const bool taken = std::ranges::count(chosen, unit);
        showUnit({.name = tile[3], .model = tile[11], .count = tile[10]}, unit,
                 city ? countOf(city->armyMap, unit) : 0);
        showPicture(tile[1], unitGround(side), taken);
        showPicture(tile[2], unitPicture(unit), taken);
        tile[1].onTap([=, this] { TouchWait(unit); });
    });
}
