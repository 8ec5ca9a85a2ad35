/*
 * Fills a list with the kinds of building on a tab and sends the one that is touched to UI_City.
 * Each entry carries its building's id as its tag, and refreshing, touching and the tutorial all
 * find the building by it. Fixed texts are written once when a tab is filled, while counts, times
 * and needs are written again by renew. While the numbered tutorial runs, the entries don't move,
 * and touches and tab changes carry its steps forward.
 */
#include "game/ui/city/UI_NewBuildMenu.h"

#include "game/data/RuleInputs.h"
#include "game/data/formulas/works.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/GraySprite.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/figures/needs.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr int LastTab = 3;
enum { Picture = 1, Highlight = 6 }; // of an entry

// Tabs count from 1 to 3 here, so any other number would reach outside the table.
std::vector<int> buildingsOn(int tab, const UserCity& city) {
    using enum series::Series;
    static const std::vector<int> tabs[] = {{Dwelling, Farm, Steelworks, Refinery, AluminiumWorks, Warehouse},
                                            {Headquarters, Club, ArmsFactory, Quartermaster, Laboratory},
                                            {Hospital, Embassy, Airfield, RailDepot}};
    // A copy, because the dockyard is added for some cities only and the table is shared by all
    // calls.
    std::vector<int> kinds = tabs[tab - 1];
    const GameCity* site = tables().GetGameCityByID(city.templateId);
    if (tab == LastTab && site && (site->citytype == 2 || site->citytype == 3))
        kinds.push_back(Dockyard); // by the water
    return kinds;
}

} // namespace

void UI_NewBuildMenu::initcontrols() {
    const View list = ui[1000];
    // The list may be pulled a tenth of its width beyond either end.
    const float pull = list->size().w / 10;
    list.as<eng::ScrollView>()->setBounceMargin(pull, pull);
    entries = Rows(list, list[10000]);
    tabs = Tabs(
        {{ui[1], [this] { openTab(1); }}, {ui[2], [this] { openTab(2); }}, {ui[3], [this] { openTab(3); }}});
    // A tap on the ground beside the list closes the menu just as the button does.
    for (const View& closer : {ui, ui["#close"]})
        closer.onTap([this] {
            closemenu();
            UI_NewGuide::getInstance()->pointBack();
        });
}

void UI_NewBuildMenu::showbuildmenu() {
    if (show()) IntelligenceSystem::makeRoom(true);
    // Only lights the tab and fills the list directly, since openTab would finish a running
    // tutorial step.
    tabs.light(0);
    showitemsintype(1);
}

void UI_NewBuildMenu::closemenu() {
    // The room is given back only if the menu was open, so closing twice doesn't do it twice.
    if (isLoaded()) IntelligenceSystem::makeRoom(false);
    unload();
}

void UI_NewBuildMenu::openTab(int tab) {
    showitemsintype(tab);
    UI_Guide* guide = UI_Guide::getInstance();
    if (!guide->isguiding()) return;
    // The step that asked for this tab is done; showbuildingbyguideid then reads the guide's
    // number afresh, after a short wait.
    guide->finishguide();
    later(0.3f, [this] { showbuildingbyguideid(); });
}

// -- The buildings of a tab

void UI_NewBuildMenu::showitemsintype(int tab) {
    const UserCity* city = currentCity();
    if (!city) return entries.clear();
    entries.list.as<eng::ScrollView>()->setDir(eng::ScrollView::Horizontal); // the tutorial may have held it
    entries.fill(buildingsOn(tab, *city), [&](View entry, int kind) {
        // The id of the building at its first level: kind 103 becomes 10301.
        entry->setTag(kind * 100 + 1);
        if (const GameBuilding* building = tables().GetGameBuildingByID(entry->tag()))
            fillEntry(entry, *building);
    });
    // Must follow the filling, as it finds the entries by their tags and writes into the cells
    // made by fillEntry.
    renew();
    entries.rewind();
    if (UI_Guide::getInstance()->isguiding()) return;    // it points at where an entry stands
    for (float delay = 0; const View& entry : entries) { // they rise one after another
        constexpr eng::Point Way{0, 610};
        entry->setPos(entry->pos() - Way);
        // Each entry starts 610 below its place and rises by as much, so it ends where the list
        // put it. exchange hands out the old delay: the first waits 0, the second 0.05 and the
        // third 0.1 seconds.
        entry->play(seq({wait(std::exchange(delay, delay + 0.05f)), moveBy(0.2f, Way)}));
    }
}

void UI_NewBuildMenu::fillEntry(View entry, const GameBuilding& building) {
    entry->onTouch([this](eng::Widget* touched, int event) { touchlayout(touched, event); });
    entry[2].text(building.bname);
    entry["#shared"].show(formulas::manyAllowed(building.series));
    entry[5].text(building.bdesc);
    // Kept by building id, because showState looks the rows up again at each renewal.
    cells[building.bid] = Rows(entry[100], entry["100/10000"]);
    if (!formulas::manyAllowed(building.series)) return;
    entry[Picture]->setZ(1); // the list would cut an arrow at the entry's corner
    lesson::pointAt(entry[Picture], step::FirstHouse);
}

// Stores fill and buildings get ready while the player reads.
void UI_NewBuildMenu::renew() {
    const UserCity* city = currentCity();
    for (const View& entry : entries)
        if (const GameBuilding* building = tables().GetGameBuildingByID(entry->tag()); city && building)
            showState(entry, *building, *city);
}

void UI_NewBuildMenu::showState(View entry, const GameBuilding& building, const UserCity& city) {
    const int limit = formulas::mostOf(building.series);
    // The count is cut to the limit, so a city that has more than allowed shows a full share such
    // as 2 of 2, and the entry closes.
    const int count = std::min(formulas::countOf(inputs::householdOf(city), building.series), limit);
    const bool open = count < limit;
    entry.usable(open);
    entry[3].text(open ? durationText(int64_t(rules().countbuildtime(building.bid)))
                       : text("tech", "cantbuild"));
    entry[4].text(shareText(count, limit)).color(enoughOrShort(open));
    SetBuildIcon(entry[Picture], "building/1-" + building.bimage, !open);
    std::vector<Need> needs = needsOf(building);
    // Relies on needsOf listing the buildings or technologies depended on first and in the order
    // of bdep. An id such as 10501 gives 1 and is a building; 20301 gives 2 and gets a row of its
    // own.
    for (auto need = needs.begin(); const int id : building.bdep)
        need++->ownRow = id / 10000 != 1; // a technology
    showNeeds(cells[building.bid], 1, needs, priceOf(building, city));
}

void UI_NewBuildMenu::SetBuildIcon(View image, const std::string& picture, bool grey) {
    // The picture is set at each renewal, so the covers would pile up if the old one weren't
    // removed.
    image->skin()->removeChildren();
    image->cover(grey ? GraySprite::create(picture) : eng::make<eng::Sprite>(picture));
}

void UI_NewBuildMenu::touchlayout(View entry, int event) {
    // A moving finger leaves the highlight as it is; any other event but the first touch puts it
    // out.
    if (event != eng::Moved) entry[Highlight].show(event == eng::Began);
    if (event != eng::Ended || !rules().CheckCityBuildList()) return;
    if (UI_Guide* guide = UI_Guide::getInstance(); guide->isguiding()) {
        // At these steps the touch doesn't finish the guide; at any other it does.
        static constexpr int endWithOrder[] = {14, 18, 22, 27};
        if (!std::ranges::count(endWithOrder, guide->getguideid())) guide->finishguide();
        HUD::getInstance()->doinguidemode();
    }
    // The tag has to be read before the menu closes, as closing unloads the entry.
    UI_City::getInstance()->buildnewbuilding(entry->tag());
    closemenu();
}

void UI_NewBuildMenu::showbuildingbyguideid() {
    auto* list = entries.list.as<eng::ScrollView>();
    // Held still so that the arrow stays on its entry; showitemsintype lets the list scroll again.
    list->setDir(eng::ScrollView::None);
    UI_Guide* guide = UI_Guide::getInstance();
    const int step = guide->getguideid();
    // Scrolled before the entry is pointed at, since its place on the screen changes with the
    // list.
    if (step == 27) list->toRight();
    static const std::map<int, int> buildings = {
        {2, 10201}, {14, 10301}, {18, 10501}, {22, 10401}, {27, 10701}};
    if (const auto building = buildings.find(step); building != buildings.end())
        return guide->showguide(entries.list.optional(building->second));
    // Each of these comes just before a step in the map. They point at the second tab, and opening
    // it finishes the step.
    if (step == 13 || step == 17 || step == 21 || step == 26) guide->showguide(ui[2]);
}
