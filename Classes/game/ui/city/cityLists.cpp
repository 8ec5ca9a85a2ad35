/*
 * Fills the lists of the city panel from what the client has stored: units, officers and the
 * player's cities. Each refresh collects what is to be shown and hands it to Rows with a function
 * that writes one row. The item types hold nothing but their View, so they are made on the spot
 * wherever a row is written. A tap on a city's card only selects it; the button that then appears
 * closes the panel and goes to that city.
 */
#include "game/ui/city/cityLists.h"

#include "game/data/UserOfficer.h"
#include "game/data/kinds.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"

#include <ranges>

// -- Units

static void showUnits(Rows& cells, const UserCity& city, int firstClass, int classes, bool ofWall) {
    // A unit's id is its kind times 100 plus the player's faction: kind 301 and faction 2 give
    // 30102. An id without a table entry is passed over, and so is a unit on the other side of the
    // `ofWall` test.
    std::vector<int> units;
    for (int kind = firstClass; kind < firstClass + classes; ++kind) {
        const GameArmy* unit = tables().GetGameArmyByID(kind * 100 + self().getPlayerFaction());
        if (unit && (unit->atype == unit::Defence) == ofWall) units.push_back(unit->aid);
    }
    // The count isn't tested here, so a unit of which the city has none keeps its cell.
    cells.fill(units, [&](View cell, int unit) {
        cell->setTag(unit);
        showUnit({cell[2], cell[1], cell[3], cell[5], cell[4]}, unit, countOf(city.armyMap, unit));
    });
}

void ListViewForArmy::RefreshList(const UserCity* city) {
    // Kinds 301 to 310 without those of type Defence; the wall's list takes 315 to 317 and keeps
    // only that type.
    if (city) showUnits(cells, *city, 301, 10, false);
}

void ListViewForDefence::RefreshList(const UserCity* city) {
    if (city) showUnits(cells, *city, 315, 3, true);
}

// -- Officers

void OfficerListItem::show(const UserOfficer& officer) const {
    showOfficer({.head = row[1], .ground = row[2], .frame = row[9], .name = row[3]},
                faceOf(officer, Named::InFull));
    AbilityViews{.military = row[5], .wisdom = row[7], .rear = row[6]}.show(officer);
    // Level 0 is shown with the rank of level 1.
    row[4].text(rankName(std::max(officer.level, 1)));
    row[10].text(skillName(officer.skill, "---"));
    SetOfficerState(officer.state);
}

void OfficerListItem::SetOfficerState(int state) const { row[8].text(stateText(state)); }

void OfficerList::LoadOfficers(const UserCity* city) {
    if (!city) return;
    std::vector<const UserOfficer*> officers;
    for (const int64_t id : city->officerIdList)
        if (const UserOfficer* officer = store().GetUserOfficerByID(id)) officers.push_back(officer);
    rows.fill(officers, [](View row, const UserOfficer* officer) { OfficerListItem{row}.show(*officer); });
}

// -- Cities

void CityListItem::show(const _citydata& place) const {
    const UserCity* known = store().GetUserCityByID(place.id);
    // A copy, so that what countOn does to it stays out of the store. A city that the store lacks
    // is shown from a default UserCity; then only the coordinates and the "#here" mark come from
    // `place`.
    UserCity city = known ? *known : UserCity();
    rules().countOn(city);
    const UserOfficer* mayor = store().GetUserOfficerByID(city.mayorId);
    card[51].picture(city.type == city::Town ? sidePicture("city") : "fort.png");
    card[52].text(city.name);
    card[53].text(placeText(place.x, place.y));
    card[54].text(mayor ? faceOf(0, 0, {mayor->lastName}).name : "--");
    card[55].text(city.freePopulation);
    card[56].text(city.support);
    card["#here"].show(place.id == currentCityId());
}

void CityListItem::select(bool selected) const {
    // Relies on show() having set "#here" before: the current city can be lit, but doesn't offer
    // the way to itself.
    card.lit(selected)[60].show(selected && !card["#here"].shown());
}

void ListViewForAllcity::RefreshList() {
    constexpr int MostCities = 20;
    cards.fill(self().cityList | std::views::take(MostCities), [this](View card, const _citydata& place) {
        CityListItem{card}.show(place);
        card.onTap([=, this] { TouchItem(card); });
        // Keeps the id by value, since `place` is only a reference into the player's city list.
        card[60][64].onTap([id = place.id] { TouchButton(id); });
    });
}

void ListViewForAllcity::TouchItem(View touched) const {
    // Goes through all the cards, so that the one selected before loses its light and its button.
    for (const View& card : cards) CityListItem{card}.select(card == touched);
}

// The panel tells of the city that the player leaves, so it closes.
void ListViewForAllcity::TouchButton(int64_t city) {
    UI_Commonbg::getInstance()->closemenu(false);
    HUD::getInstance()->currentCity = city;
    order([=] {
        return hub().DoRefreshData(section::WholeCity | section::Technologies, city, then::WholeCityShown, 0);
    });
}
