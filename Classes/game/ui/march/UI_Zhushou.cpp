/*
 * Lets the player choose units of the current city and station them in the city on another cell.
 * Each number chosen goes into force, and OnLabelChanged then works out people, costs and
 * travelling time. createtroop and touchbutton rely on the costs it stored, so it must run after
 * each change. The host's garrisonLevel and garrisonPopulation are only read here, and cleared on
 * closing.
 */
#include "game/ui/march/UI_Zhushou.h"

#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

void UI_Zhushou::initcontrols() {
    panel = ui[41000];
    rows = Rows(panel[9050], panel[9050][100], 101);
    panel[9000].onTap([this] { touchbutton(); });
}

void UI_Zhushou::showmanagemenu(int cell) {
    const UserGrid* grid = store().GetUserGridByID(cell);
    if (!grid || !currentCity()) return;
    UI_Commonbg::getInstance()->showmenubg(FrameZhushou);
    show();
    road = {currentCity()->cell(), cell, true};
    panel[1000].text(grid->ownerName);
    panel[2000].text(grid->cityName);
    showlistpage();
    onrefresharmydata();
    // Tried as for a force that does not fly, since no units are chosen yet.
    if (road.route(false).empty()) UIMarch::getInstance()->SearchRoadError(road); // before he chooses troops
}

void UI_Zhushou::showlistpage() {
    // The new rows start at 0, so the numbers from an earlier opening have to go as well.
    force.clear();
    rows.fill(marchingUnits(*currentCity()), [this](View row, const auto& entry) {
        const auto [unit, count] = entry;
        showUnit({.picture = row[2], .ground = row[1], .name = row[3], .count = row[5]}, unit, count);
        row[1].onTap([=, this, label = row[4].text(0)] { toucharmyinput(unit, count, label); });
        row[1]->setTag(unit);
    });
}

void UI_Zhushou::toucharmyinput(int32_t unit, int32_t available, View label) {
    const auto heard = [this, unit](int64_t chosen) {
        force[unit] = int32_t(chosen);
        OnLabelChanged();
    };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(label, heard, available, 0);
}

void UI_Zhushou::onrefresharmydata() {
    UI_Mask::getInstance()->hidemask(2);
    panel[3000].text(levelText(garrisonLevel));
    OnLabelChanged();
}

int UI_Zhushou::garrisonLimit() const {
    // The entry's id is the series times 100 plus the level, so level 7 ends in 07. Without an
    // entry the limit is 0, and even one person is too many.
    const GameInfluence* embassy = inputs::effectsOf(series::Embassy * 100 + garrisonLevel);
    return embassy ? embassy->matroop : 0;
}

void UI_Zhushou::OnLabelChanged() {
    if (!isLoaded() || !currentCity()) return;
    // Those already stationed count too: 300 there and 200 chosen are set against the limit as
    // 500.
    const int64_t people = garrisonPopulation + formulas::people(tables(), force);
    panel[4000]
        .text(shareText(people, garrisonLimit()))
        .color(people <= garrisonLimit() ? TextColor : ShortColor);
    const formulas::Backing backing = formulas::forGarrison(tables(), backingOf(*currentCity()));
    // Whether the force flies decides its way, so one more unit can change both the costs and the
    // time.
    costs = formulas::marchCosts(tables(), backing, force, road.way(formulas::flies(tables(), force)));
    panel[1111].text(durationText(int64_t(costs.seconds)));
}

// It carries what its way costs, and goes hungry when the city lacks the crop.
UserTroop UI_Zhushou::createtroop(int errand, int mapId) const {
    UserTroop troop = newTroop(errand, force, mapId);
    // The crop is all or nothing: at a cost of 80 with 50 in the city, the troop takes 0 and not
    // 50. Oil needs no such case, as touchbutton has passed oilcheck before it calls this.
    troop.crop = troop.cropCost = int32_t(costs.crop <= currentCity()->crop ? costs.crop : 0);
    troop.oil = troop.oilCost = int32_t(costs.oil);
    troop.speed = int32_t(costs.speed);
    return troop;
}

void UI_Zhushou::touchbutton() {
    if (!currentCity() || !rules().oilcheck(int32_t(costs.oil))) return;
    // Level 0 has its own message; otherwise the limit of the garrison would be checked for an
    // embassy that is not there.
    if (!garrisonLevel) return say(msg::NoEmbassyThere);
    const UserTroop troop = createtroop(formulas::Station, currentCity()->region);
    if (!rules().checkmaxarmy(troop.armyList, garrisonLimit())) return;
    // The route is searched again because the chosen force may fly, which the search at opening
    // did not consider.
    const formulas::Route route = road.route(formulas::flies(tables(), force));
    if (route.empty()) return UIMarch::getInstance()->SearchRoadError(road);
    hub().DoTroopMove(&troop, route, currentCityId(), OthersCell, false);
}

void UI_Zhushou::closemenu() {
    unload();
    // Cleared so that the next host is not measured by this one's embassy and garrison.
    garrisonLevel = garrisonPopulation = 0;
}
