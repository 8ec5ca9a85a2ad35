// What the player does with the selected building.
#include "game/data/RuleInputs.h"
#include "game/data/formulas/haste.h"
#include "game/data/formulas/works.h"
#include "game/data/kinds.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/buildingScreens.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>
#include <cmath>

using namespace eng::act;

// Turns the player's wishes for the selected building into a changed view and orders to the
// server. A selection begins in `buildmanager`, which first settles the building selected before,
// and its moving lasts while `places` shows. `resetstatus` ends that: `keepPlace` sends a changed
// place and `endMoving` restores the view, but clearing `selectedBuilding` is left to the callers.
// Whether a building stands, is being worked on or is new decides which tools it gets and which
// order goes out.
static const GameBuilding* record(int id) { return tables().GetGameBuildingByID(id); }

bool UI_City::isSelecting() const { return places && places->visible(); }

// -- Selecting

void UI_City::buildmanager(eng::ImageView* image) {
    if (!image) return;
    eng::ImageView* before = std::exchange(selectedBuilding, image);
    if (before && before != image) {
        // A blocked place is given up before `keepPlace`, or the server would be told of it.
        // Removing a new building comes last, since the steps before still use its image.
        if (!fits) before->setPos(lastValid);
        keepPlace(before);
        calm(before);
        if (isNew(before)) remove(before);
    }
    // Selecting the same building again keeps `startPlace`, so `TouchHUDToCloseBuildMode` can
    // still take it back to where the moving began.
    if (!isSelecting() || before != image) startPlace = lastValid = image->pos();
    places->setVisible(true);
    reset_building_zorder();
    if (works.contains(image)) {
        showHaste(secondsLeft(image));
        if (newId && newId / 100 != series::Dwelling) {
            lesson::touched(image, step::BuildingSite);
            lesson::show(step::FreeMinutes);
        }
    }
    offerTools();
    calm(image);
    image->play(forever(seq({tintTo(0.8f, {191, 191, 191}), tintTo(0.8f, eng::Color::White)})));
    // The marker appears after the bounce, 0.2 seconds later. `drag` asks for a visible marker, so
    // the building can't be moved before that.
    image->play(seq({scaleTo(0.1f, 1.2f), scaleTo(0.1f, 1), call([this] { buildmanagershowbg(); })}));
    if (image != wall) image->setZ(2000);
    building_area_check();
    showName();
}

void UI_City::buildmanagershowbg() {
    // The animation calls this later, when the selection may be gone. The government and the wall
    // get no marker, which also keeps `drag` from moving them.
    if (selectedBuilding && !isFixed(selectedBuilding)) marker(selectedBuilding)->setVisible(true);
}

// The tools that suit the building.
void UI_City::offerTools() {
    // 1203 is level 3 of series 12.
    const int kind = selectedId / 100, level = selectedId % 100;
    const bool stands = badge(selectedBuilding)->visible(), busy = works.contains(selectedBuilding);
    const bool managed = stands && hasScreen(kind);

    HUD* hud = HUD::getInstance();
    hud->showtools(managed ? (busy ? HUD::ManagedWorking : HUD::Managed)
                           : (busy ? HUD::PlainWorking : HUD::Plain),
                   selectedBuilding);
    const View upgrade = hud->tool(HUD::UpgradeTool);
    const bool orders = isNew(selectedBuilding);
    upgrade["#upgradetext"].show(!orders);
    upgrade["#buildtext"].show(orders);
    const UserCity* city = shownCity();
    if (isFixed(selectedBuilding) || (city && city->type == city::Base)) hud->tool(HUD::DemolishTool).hide();
    // The next level is the next id: if 1210 has no 1211 after it, there is nothing to upgrade to.
    // A new building is exempt, because its `selectedId` is itself what will be ordered.
    if (!orders && !record(selectedId + 1)) upgrade.hide(); // it can grow no more
    if (kind == series::Wall && level == 1) hud->tool(HUD::EnterTool).hide();
}

// The last five minutes of a building are free.
void UI_City::showHaste(int64_t left) const {
    const View button = HUD::getInstance()->tool(HUD::SpeedUp);
    const bool free = left < formulas::freeSeconds(formulas::Work::Building);
    button[1].show(!free);
    button[2201].show(free);
}

void UI_City::showName() {
    const GameBuilding* building = record(selectedId ? selectedId : newId);
    if (!building) return;
    nameLabel->setText(building->bname);
    const View backing = View(nameLabel)[1];
    // Read after `setText`, as the width follows the text. Text 100 wide with an anchor of 0.5
    // gets a backing 140 wide at x -70.
    const float width = nameLabel->size().w + 40;
    backing->setSize({width, backing->size().h});
    backing->setPos({-width * nameLabel->anchor().x, backing->pos().y});
    nameLabel->setVisible(true);
}

// -- Moving

void UI_City::calm(eng::ImageView* image) {
    image->stop();
    image->setColor(eng::Color::White);
    image->setScale(1);
    marker(image)->setVisible(false);
}

void UI_City::endMoving() {
    if (!isLoaded()) return;
    if (selectedBuilding) calm(selectedBuilding);
    places->setVisible(false);
    nameLabel->setVisible(false);
    // A blocked place must not outlast the moving: `touchbuilding` ignores buildings while `fits`
    // is false.
    fits = true;
    reset_building_zorder();
}

// Tells the server where the building has come to stand.
void UI_City::keepPlace(eng::ImageView* image) {
    constexpr float Still = 10;
    UserBuilding* building = buildingOf(image);
    if (!building || isFixed(image)) return;
    const eng::Point at = image->pos();
    // Up to 10 points on both axes count as not moved. For a building recorded at (840, 456),
    // standing at (848, 460) sends nothing, but (852, 456) does.
    if (std::abs(at.x - float(building->x)) <= Still && std::abs(at.y - float(building->y)) <= Still) return;
    building->x = int(at.x);
    building->y = int(at.y);
    hub().DoMoveBuilding(cityId, building->uniqueId, building->x, building->y);
}

bool UI_City::resetstatus() {
    if (selectedBuilding && !fits) {
        // The building stays selected and its tools come back, so a caller that gets false must
        // keep the selection.
        selectedBuilding->setPos(lastValid);
        building_area_check();
        HUD::getInstance()->SetToolsVisibleByBuildingMove(true, selectedBuilding);
        say(msg::CannotStandThere);
        return false;
    }
    if (selectedBuilding) keepPlace(selectedBuilding);
    endMoving();
    return true;
}

void UI_City::docancel() {
    if (selectedBuilding && isNew(selectedBuilding)) remove(selectedBuilding);
}

void UI_City::TouchHUDToCloseBuildMode() {
    if (!isSelecting()) return;
    docancel();
    // A blocked place is given up for the starting one, while a new place that fits is kept and
    // sent by `resetstatus`. Setting `fits` first keeps `resetstatus` from refusing.
    if (selectedBuilding && !fits) selectedBuilding->setPos(startPlace);
    fits = true;
    resetstatus();
    selectedBuilding = nullptr;
    HUD::getInstance()->hidetools();
}

// -- Ordering

bool UI_City::builddependence_check(int id) const {
    const GameBuilding* building = record(id);
    // Without a city the building passes, without a record it fails. The checks below stop at the
    // first that fails.
    if (!shownCity()) return true;
    if (!building) return false;
    const auto cost = [&](Resource_Type resource) {
        return rules().getBuildResourceCost(building, resource);
    };
    return rules().cropcheck(cost(ResCrop)) && rules().oilcheck(cost(ResOil)) &&
           rules().steelcheck(cost(ResSteel)) && rules().metalcheck(cost(ResMetal)) &&
           rules().goldcheck(cost(ResGold)) && rules().builddependencecheck(building->bdep);
}

// Where the numbered tutorial has a new building stand, or null.
static const eng::Point* placeOfLesson() {
    static const std::map<int, eng::Point> lessons = {
        {3, {840, 456}}, {14, {800, 716}}, {18, {1240, 936}}, {22, {640, 796}}, {27, {1200, 716}}};
    UI_Guide* guide = UI_Guide::getInstance();
    const auto found = guide->isguiding() ? lessons.find(guide->getguideid()) : lessons.end();
    return found == lessons.end() ? nullptr : &found->second;
}

void UI_City::buildnewbuilding(int id) {
    if (!load()) return;
    const UserCity* city = shownCity();
    if (city && formulas::isFull(inputs::householdOf(*city))) return say(msg::NoRoomForBuilding);
    newId = id;
    if (!builddependence_check(id)) return;
    selectedId = id;
    // The image comes first because `isTaken` needs its size to look for a free lot. A lesson's
    // place is taken unchecked; `building_area_check` judges it afterwards.
    eng::ImageView* image = addImage(id, CityGround::MiddleOfTown);
    const auto taken = [&](eng::Point place) { return isTaken(image, place); };
    const eng::Point* taught = placeOfLesson();
    image->setPos(taught ? *taught : lots.freeLot(CityGround::MiddleOfTown, taken));
    buildmanager(image);
}

bool UI_City::buildupgrade(bool atOnce) {
    eng::ImageView* image = selectedBuilding;
    if (!image || !isShown()) return false;
    if (!rules().CheckCityBuildList()) {
        docancel();
        selectedBuilding = nullptr;
        return false;
    }
    const int x = int(image->pos().x), y = int(image->pos().y);
    // An upgrade orders the next id and passes both the recorded place and the present one, so a
    // move not yet sent goes along. The record is copied, so the order doesn't hang on the
    // pointer.
    if (const UserBuilding* known = buildingOf(image)) {
        order([=, city = cityId, building = *known] {
            return hub().DoBuildBuilding(city, building.id + 1, building.x, building.y, x, y, atOnce);
        });
    } else if (isNew(image)) {
        order([=, city = cityId, id = newId] { return hub().DoBuildBuilding(city, id, x, y, x, y, false); });
        // From here the image counts as ordered, so `docancel` leaves it alone.
        inserttimer(image, nullptr);
        if (newId / 100 == series::Dwelling) lesson::done(step::FirstHouse);
    } else {
        return false;
    }
    reset_building_zorder();
    selectedBuilding = nullptr;
    return true;
}

void UI_City::dodegradebuilding(int64_t uniqueId) {
    eng::ImageView* image = imageOf(uniqueId);
    const UserBuilding* known = buildingOf(image);
    if (!known) return;
    order([city = cityId, building = *known, at = image->pos()] {
        return hub().DoDegradeBuilding(city, building.id, building.x, building.y, int(at.x), int(at.y), true);
    });
    remove(image);
}

void UI_City::stoptimer(int64_t id) {
    const _timer* work = GetTimerByID(id);
    if (!work) return;
    UI_Accelerator::getInstance()->source = UI_Accelerator::FromCity;
    orderUnmasked([=] { return hub().DoCancleTime(id); });
    // The work may belong to another building; then the selection stays. It also stays when
    // `resetstatus` refuses the present place.
    if (work != selectedTimer() || !resetstatus()) return;
    selectedBuilding = nullptr;
    HUD::getInstance()->hidetools();
}

void UI_City::doaccelerate() {
    const auto work = works.find(selectedBuilding);
    if (work == works.end()) return;
    // Rounded up to whole minutes: 61 seconds make 2, 60 make 1.
    const int minutes = int((secondsLeft(selectedBuilding) + 59) / 60);
    UI_Accelerator::getInstance()->source = UI_Accelerator::FromCity;
    requestPending = true;
    order([timer = work->second.timer, minutes, city = cityId] {
        return hub().DoAccelerateTimer(timer, minutes, city, TimerBuild);
    });
}

// -- For the head-up display

int UI_City::idOf(eng::ImageView* image) const {
    // A standing building goes by its record even while work on it runs; the timer's `para1`
    // serves for one that is still being built. 0 makes `touchbuilding` remove the image.
    if (const UserBuilding* building = buildingOf(image)) return building->id;
    if (isNew(image)) return newId;
    const _timer* timer = timerOf(image);
    return timer ? int(timer->para1) : 0;
}

UserBuilding* UI_City::getmanagebuilding() const { return buildingOf(selectedBuilding); }

const _timer* UI_City::selectedTimer() const { return timerOf(selectedBuilding); }
