/*
 * Runs the pop-up that founds a city or a base, or makes a city of a base. showmenu stores the
 * type and cell, from which all later steps work; showPrice sets the price against the capital's
 * stores, and confirm tests the rules and the name before it places an order. onRefused explains a
 * refusal by looking for a shortage in the same bill.
 */
#include "game/ui/march/UI_BuildCity.h"

#include "game/data/GridType.h"
#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/sidePicture.h"
#include "game/ui/march/UIMarch.h"

namespace {

// The capital pays, wherever the player stands.
struct Bill {
    formulas::SitePrice price{}, stock{};
    // Having exactly the price is enough. Both arrays run crop, steel, oil, metal, an order that
    // the price widgets and the messages in onRefused share.
    bool lacks(size_t kind) const { return stock[kind] < price[kind]; }
};

// The price of a base comes from the capital's government building, that of a city is fixed.
// Without a capital, or without that building for a base, price and stock are both zero and
// nothing counts as lacking.
Bill billOf(int type) {
    const UserCity* capital = capitalCity();
    const UserBuilding* government = capital ? capital->findBuilding(series::Government) : nullptr;
    const GameBuilding* record = government ? tables().GetGameBuildingByID(government->id) : nullptr;
    if (!capital || (type == city::Base && !record)) return {};
    return {type == city::Base ? formulas::basePrice(*record) : formulas::CityPrice,
            {capital->crop, capital->steel, capital->oil, capital->metal}};
}

} // namespace

// Cuts by the average width of a letter: 20 letters measuring 255 keep 20 * 204 / 255 = 16.
// Letters are counted as characters, not bytes, so none is split.
void UI_BuildCity_Delegate::editBoxReturn(eng::EditBox* box) {
    constexpr float Widest = 204;
    const float width = eng::fonts::measure(box->text(), box->font(), box->fontSize(), {}).w;
    if (width <= Widest) return;
    const auto letters = float(CommmonOp::getRealCharacterNumInString(box->text()));
    box->setText(CommmonOp::utf8_substr(box->text(), 0, size_t(letters * Widest / width)));
}

void UI_BuildCity::initcontrols() {
    // Static, so the pointer handed to the text box stays good after this method returns.
    static UI_BuildCity_Delegate fitter;
    panel = ui[40000];
    naming = panel[20000];
    costs = panel[30000];
    name = TextBox(naming[100], &fitter).atMost(30);
    panel[4000].onTap([this] { confirm(); });
    for (View away : {ui, panel[3000], panel[7000]}) away.onTap([this] { closemenu(); });
}

// type and cell have to be set before the rest, since baseThere and showPrice read them.
void UI_BuildCity::showmenu(int wanted, int grid) {
    if (!show()) return;
    type = wanted;
    cell = grid;
    const bool isCity = type == city::Town;
    panel[10000].text(text("tech", isCity ? "buildcity" : "buildbase"));
    naming[500].show(isCity);
    naming[600].show(!isCity);
    naming[200].text(cellText(cell, 3));
    const UserCity* base = baseThere();
    name.text(base ? base->name : "").usable(!base); // which it keeps as a city
    naming[4000].picture(isCity ? sidePicture("city") : "fort.png");

    const GameDesignation* title = inputs::designation();
    const GameInfluence* limits = title ? tables().GetGameInfluenceByID(title->diid) : nullptr;
    // Counted by type, so towns and bases do not add to each other.
    const auto held = std::ranges::count(inputs::ownCities(), type, &UserCity::type);
    costs[1000].text(text("tech", isCity ? "hascity" : "hasmilit"));
    costs[500].text(limits ? shareText(held, limits->mcity) : shareText(1, 1));
    showPrice(); // and again with the capital's stores of this moment
    hub().DoRefreshData(section::CityState, self().capitalCityId, then::SitePrice, 0);
    UI_Commonbg::popUp(panel);
}

// Gives null unless the cell is a base whose city is in the store. The answer decides whether the
// name is locked, whether it is checked, and which order confirm places.
const UserCity* UI_BuildCity::baseThere() const {
    const UserGrid* grid = store().GetUserGridByID(cell);
    return grid && grid->type == ground::Base ? store().GetUserCityByID(grid->cityId) : nullptr;
}

void UI_BuildCity::showPrice() {
    const Bill bill = billOf(type);
    // Kind 0, the crop, goes to widget 100 and kind 3, the metal, to widget 400.
    for (size_t kind = 0; kind < bill.price.size(); ++kind)
        costs[100 + 100 * int(kind)][10].text(bill.price[kind]).color(enoughOrShort(!bill.lacks(kind)));
}

// Names the first shortage only: if steel and metal are both lacking, the player hears of steel.
// The bill is made anew, so it goes by the stores as they are now.
void UI_BuildCity::onRefused(int message) {
    constexpr int lacking[] = {msg::NoCrop, msg::NoSteel, msg::NoOil, msg::NoMetal};
    const Bill bill = billOf(type);
    std::string words; // none: the message's own
    for (size_t kind = 0; kind < bill.price.size() && words.empty(); ++kind)
        if (bill.lacks(kind)) words = UI_Warning::getInstance()->getWarningText(lacking[kind]);
    if (words.empty() && message == msg::NotFounded) words = text("tech", "badsite"); // the name is sound
    say(message, Information, words);
}

// A cell without a record, or a march being planned for a troop in camp, ends this without a word.
void UI_BuildCity::confirm() {
    const UserGrid* grid = store().GetUserGridByID(cell);
    if (!grid || UIMarch::getInstance()->isRemarching()) return;
    if (type == city::Town ? !rules().checkcitymax() || !rules().CheckIsInChangeCapitalCD()
                           : !rules().CheckMilitaryMax())
        return;
    const std::string typed = name.typed();
    // A base brings its name along, so only a new name is tested.
    if (!baseThere() && !CommmonOp::checkInputValidity(typed, CommmonOp::CityName, 6))
        return say(msg::NotFounded, Information);
    if (const UserCity* base = baseThere()) {
        order([id = base->id] { return hub().DoChangeToCity(id); });
        return closemenu();
    }
    const int faction = self().getPlayerFaction();
    const int kind =
        type == city::Base ? formulas::baseTemplate(faction) : formulas::cityTemplate(grid->type, faction);
    // cell and type are copied, so opening the pop-up for another cell cannot change an order
    // already placed.
    order([kind, typed, cell = cell, type = type] {
        return hub().DoBuildCity(kind, cellX(cell), cellY(cell), typed, type);
    });
}

// The order marks its cell on the map, whether or not a city comes of it.
static void wipeMark(int cell) {
    constexpr int Mark = 101, PlainGround = 4; // tiles
    // Ground whose original tile is the mark itself is left alone; only a mark laid over something
    // else is wiped.
    const MapCell* marked = hub().map ? hub().map->cell(cell) : nullptr;
    if (marked && marked->nGroundTile == Mark && marked->nOrigGroundTile != Mark)
        hub().map->BrushWithRuber(PlainGround, cellX(cell), cellY(cell), 1, 0);
}

// The mark goes before unload, while isLoaded can still tell that the pop-up was open on this
// cell.
void UI_BuildCity::closemenu() {
    if (isLoaded()) wipeMark(cell);
    unload();
    UIMarch::getInstance()->closemarchtools();
}
