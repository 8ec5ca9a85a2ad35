/*
 * Lists the player's lands by what they yield, shows what waits in the mines of one city and
 * collects it. Opening only asks the server; the panel stays out of sight until onMiningLoaded
 * opens a tab and slides it in. Rows carry their cell as tag, which lets run refresh the amounts
 * without building the list again. The time of the last harvest is kept in the local settings, one
 * entry per player.
 */
#include "game/ui/march/UI_Mining.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/formulas/land.h"
#include "game/map/CMap.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/Mine.h"

// The setting that keeps when this player harvested last.
static std::string lastHarvest() { return std::to_string(self().getPlayerID()) + "harvesttime"; }

// The cell must be in the store, as both lookups are dereferenced. The filter in showminingbytype
// drops unknown cells before it asks for their ground.
static const GameGridInfo& groundOf(int cell) {
    return *tables().GetGameGridInfoByType(store().GetUserGridByID(cell)->type);
}

void UI_Mining::initcontrols() {
    panel = ui[10000];
    // The panel waits one full height below its place, a panel 400 high at -400, until
    // onMiningLoaded moves it up to 10.
    panel->setPos({10, -panel->size().h});
    lands = Rows(panel[1000], panel[100]);
    const auto tab = [this](int tag, int type) {
        return Tabs::Tab{panel[tag], [=, this] { showminingbytype(type); }};
    };
    tabs = Tabs({tab(10, ground::Crop), tab(20, ground::Steel), tab(30, ground::Oil), tab(40, ground::Metal)},
                SmallTabs);
    panel[50].onTap([this] { touchbutton(); });
    for (View away : {ui, panel["#close"]}) away.onTap([this] { closemining(); });
}

void UI_Mining::showmining() {
    if (!show()) return;
    cityId = self().capitalCityId;
    askServer(section::CityTimers | section::WildLands);
}

void UI_Mining::askServer(int sections) {
    order([=, city = cityId] { return hub().DoRefreshData(sections, city, then::Mining, 0); });
}

void UI_Mining::onMiningLoaded() {
    if (!isLoaded()) return;
    // With no tab chosen yet the first one opens; a later load, as after a harvest, keeps the
    // chosen tab and fills it again.
    tabs.open(std::max(tabs.current(), 0));
    panel->play(eng::act::moveTo(0.3f, {10, 10}));
}

// With the other grounds that yield the same.
void UI_Mining::showminingbytype(int type) {
    if (!store().GetUserCityByID(cityId)) return closemining();
    // A copy, because the filter below erases from it and the player's own list must stay whole.
    std::vector<int> cells(self().wildGridList.begin(), self().wildGridList.end());
    const int resource = tables().GetGameGridInfoByType(type)->gotype;
    std::erase_if(
        cells, [=](int cell) { return !store().GetUserGridByID(cell) || groundOf(cell).gotype != resource; });
    lands.fill(cells, [this](View row, int cell) {
        row->setTag(cell);
        row[1].text(cellText(cell));
        row[2].text(int64_t(formulas::hourlyYield(groundOf(cell), store().GetUserGridByID(cell)->level)));
        row.onTap([cell] { touchwilditem(cell); });
        showGain(row, cell);
    });
}

void UI_Mining::touchwilditem(int cell) {
    if (hub().map) hub().map->MovotoTarget(cellX(cell), cellY(cell));
}

void UI_Mining::showGain(View row, int cell) const {
    const std::optional<Mine> mine = Mine::on(cell, cityId);
    row["#idle"].show(!mine);
    row[5].show(mine.has_value());
    row[6].show(mine && mine->robbed > 0);
    if (!mine) return;
    row[5].text(mine->waiting);
    row[6].text(" (-" + std::to_string(mine->robbed) + ")");
}

void UI_Mining::run() {
    constexpr int Period = 21;
    // Redraws on every 21st call only, so at ticks 21, 42 and so on.
    if (++ticks % Period == 0) simulategain();
}

void UI_Mining::simulategain() {
    for (View row : lands)
        if (row) showGain(row, row->tag());
}

void UI_Mining::touchcityitem(int cell) {
    for (const _citydata& city : self().cityList)
        if (cellAt(city.x, city.y) == cell && std::exchange(cityId, city.id) != city.id)
            askServer(section::CityTimers | section::WildLands);
}

void UI_Mining::touchbutton() {
    constexpr int Pause = 600; // seconds
    const int64_t since = eng::clk::sec() - eng::store::getInt(lastHarvest().c_str());
    // Exactly 600 seconds is still too soon; 601 will do.
    if (since >= 0 && since <= Pause) return say(msg::HarvestTooSoon); // his clock may have been set back
    order([city = cityId] { return hub().DoGainMining(city, 0); });
}

void UI_Mining::onstartminingcallback() {
    if (!isLoaded()) return;
    askServer(section::CityTimers);
    // The pause starts here, when the answer is in, and not at the tap, so an order that fails
    // does not hold up the next try.
    eng::store::setInt(lastHarvest().c_str(), int(eng::clk::sec()));
}

void UI_Mining::closemining() { unload(); }
