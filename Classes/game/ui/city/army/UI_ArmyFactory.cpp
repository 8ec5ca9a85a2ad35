/*
 * Runs the page on which the city's arms factories train units, filling in what TrainingScreen
 * leaves open. The inherited `managed` names the factory in view: opening the page, touching a
 * factory's tile and fresh data all pass through ChangeTrainListByID, which sets it and redraws.
 * An order goes to that factory alone or is shared among those that can take it, as buildingsFor
 * decides. The factories have a strip of tiles of their own, which slides in place of the orders
 * and whose running orders are renewed by tick.
 */
#include "game/ui/city/army/UI_ArmyFactory.h"

#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/steps.h"

namespace {

enum Tag { ToFactories = 3, ToOrders = 4, InAllFactories = 7, Orders = 1000, Factories = 3000 };

// Factories of level 0 are left out. The order is that of the building list, and both
// ShowBuildingPage and tick count on it.
std::vector<UserBuilding> cityFactories() {
    std::vector<UserBuilding> found;
    if (const UserCity* city = currentCity())
        for (const UserBuilding& building : city->buildingList)
            if (building.series() == series::ArmsFactory && building.level() > 0) found.push_back(building);
    return found;
}

// Gives an empty building when the id isn't among the city's factories, so callers needn't check
// for null.
UserBuilding factoryOf(int64_t uniqueId) {
    for (const UserBuilding& factory : cityFactories())
        if (factory.uniqueId == uniqueId) return factory;
    return {};
}

// A need holds the series in front and the rank in its last two digits. For a factory of series
// 11, a need of 1105 rules out id 1103 but not 1105 or 1107; needs of other series are passed over
// here, and a unit without needs passes.
bool isLargeEnough(const UserBuilding& factory, const GameArmy& unit) {
    return std::ranges::none_of(
        unit.adep, [&](int32_t need) { return need / 100 == factory.series() && need > factory.id; });
}

} // namespace

// `takes` and room() must measure the same thing, here population, or a unit's demand would be
// held against the wrong limit.
UI_ArmyFactory::UI_ArmyFactory()
    : TrainingScreen("ui_armsfactory.json", {.firstUnit = 301,
                                             .units = 10,
                                             .takes = &GameArmy::bcpopu,
                                             .source = UI_Accelerator::FromArmyFactory,
                                             .speedUp = UI_SpeedUp::Army,
                                             .screen = then::Factory}) {}

void UI_ArmyFactory::initcontrols() {
    initcontrolls();
    factories = Rows(page[Factories], page[Factories][10000], 0);
    // The choice isn't stored: buildingsFor reads the box itself, so a toggle just has the figures
    // counted again.
    info[InAllFactories].lit(true).as<eng::CheckBox>()->onToggle(
        [this](auto...) { recounttimeandresources(); });
    page[ToOrders].onTap([this] { slide(false); });
    page[ToFactories].onTap([this] {
        slide(true);
        lesson::touched(page[ToFactories], step::FactoriesButton);
        lesson::show(step::EachFactory);
    });
}

void UI_ArmyFactory::showmanagemenu(int64_t buildingId) {
    UI_Commonbg::getInstance()->showmenubg(FrameArmyFactory);
    show();
    // This sets `managed`, which the question below about a running order depends on.
    ChangeTrainListByID(buildingId);
    if (trainingIn(managed))
        lesson::pointAt(guideWidget(step::HasteButton), step::HasteButton); // for who left before it
}

void UI_ArmyFactory::onrefresharmydata() {
    if (!isLoaded()) return;
    ChangeTrainListByID(managed);
    callback_guide();
}

void UI_ArmyFactory::closemenu() { unload(); }

void UI_ArmyFactory::ChangeTrainListByID(int64_t buildingId) {
    // Must come before refresh, because showBuilding, CheckCurrentBuilding and buildingsFor read
    // it.
    managed = buildingId;
    refresh();
}

void UI_ArmyFactory::showBuilding() {
    page[31001].text(levelText(factoryOf(managed).level()));
    ShowBuildingPage();
}

int64_t UI_ArmyFactory::room() const { return rules().calculatefreepopulation(); }

bool UI_ArmyFactory::CheckCurrentBuilding(const GameArmy& unit) const {
    return isLargeEnough(factoryOf(managed), unit);
}

std::vector<int64_t> UI_ArmyFactory::buildingsFor(const GameArmy& unit) const {
    // An order for a single unit can't be split, so it stays with the managed factory even if the
    // box is ticked.
    const bool shared = count != 1 && info[InAllFactories].as<eng::CheckBox>()->selected();
    std::vector<int64_t> taking;
    // Each factory must pass by itself. Of three, with one too small and one refused by
    // CheckWaitList, a shared order goes to the third alone; if none passes, the empty list makes
    // traindefence report it.
    for (const UserBuilding& factory : cityFactories())
        if ((shared || factory.uniqueId == managed) && isLargeEnough(factory, unit) &&
            rules().CheckWaitList(factory.uniqueId))
            taking.push_back(factory.uniqueId);
    return taking;
}

// -- All factories of the city

void UI_ArmyFactory::ShowBuildingPage() {
    factories.renew(cityFactories(), [this](View tile, const UserBuilding& factory) {
        const int side = self().getPlayerFaction();
        tile.as<eng::Button>()->load(unitGround(side), unitGround(side, true));
        tile.lit(factory.uniqueId == managed).onTap([this, id = factory.uniqueId] { touchbuildingitem(id); });
        tile[4].text(levelText(factory.level()));
    });
    // Fills in the running orders at once; otherwise the new tiles would wait for the next update.
    tick();
}

void UI_ArmyFactory::touchbuildingitem(int64_t buildingId) { ChangeTrainListByID(buildingId); }

void UI_ArmyFactory::tick() {
    for (int i = 0; const UserBuilding& factory : cityFactories()) {
        // Tiles are matched by position, so the index moves on before the `continue` below; an
        // idle factory would otherwise shift the rest onto wrong tiles.
        const View tile = factories[i++];
        const _timer* timer = trainingIn(factory.uniqueId);
        for (const int part : {100, 1, 2, 3}) tile[part].show(timer);
        if (!timer) continue;
        tile[1].picture(unitIcon(int(timer->para1)));
        tile[2].text(timer->para2);
        tile[3].text(durationText(rules().remainingSeconds(timer->finish)));
    }
}

void UI_ArmyFactory::slide(bool toFactories) {
    constexpr float Away = 2048, Margin = 32;
    // To the factories, their strip goes to x = 32 and the orders to -2048; back again, the
    // factories go to 2048 and the orders to 0.
    for (const auto& [strip, x] :
         {std::pair{page[Factories], toFactories ? Margin : Away}, {page[Orders], toFactories ? -Away : 0}}) {
        // Ends a slide still under way, so that two moves don't pull at the same strip after quick
        // taps.
        strip->stop();
        strip->play(eng::act::sineIn(eng::act::moveTo(0.3f, {x, strip->pos().y})));
    }
    page[ToFactories].show(!toFactories);
    page[ToOrders].show(toFactories);
}

// -- The tutorials

void UI_ArmyFactory::tileTouched(View tile) {
    if (tile != tiles[0]) return;
    lesson::touched(tile, step::FirstUnit);
    lesson::show(step::HowMany);
    callback_guide();
}

// Runs after each refresh of the data and a touch on the first tile, so a step with no target on
// this page must do nothing: the empty View ends it. Step 60 is handed on to the frame around the
// page.
void UI_ArmyFactory::callback_guide() const {
    UI_Guide* guide = UI_Guide::getInstance();
    const int step = guide->getguideid();
    if (step == 60) return UI_Commonbg::getInstance()->callback_guide();
    const View target = step == 54   ? tiles[0]
                        : step == 55 ? info[6]
                        : step == 58 ? trainButton
                        : step == 59 ? running[4]
                                     : View();
    if (!target) return;
    guide->showguide(target);
    guide->finishguide();
}
