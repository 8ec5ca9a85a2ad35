/*
 * Draws the player's current city and keeps its images in step with the stored data. `buildings`
 * maps an image to a building's unique id, and `works` maps an image to its running timer and
 * countdown label. loadbuildingdata matches images with the building list, and showupgradelist
 * does the same with the build timers. update counts down and asks the hub about work whose time
 * is up, and SmartTimerFinish settles the answer. An image in neither map, other than the fixed
 * ones, counts as new and is removed by showupgradelist.
 */
#include "game/ui/city/UI_City.h"

#include "game/data/RuleInputs.h"
#include "game/data/kinds.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/functions.h"
#include "game/ui/tutorial/steps.h"

#include <algorithm>
#include <ranges>

using namespace eng::act;

namespace {

constexpr int ScaffoldTag = 1111, AboveBuildings = 10000;

// The house grows twice.
std::string pictureOf(int id) {
    // Level 4 still has stage 1, levels 5 to 9 have stage 5 and level 10 its own: id 1207 gives
    // "building/12-5.png".
    const int level = id % 100, stage = level == 10 ? 10 : level < 5 ? 1 : 5;
    return "building/" + std::to_string(id / 100) + "-" + std::to_string(stage) + ".png";
}

} // namespace

// -- Life of the view

void UI_City::initcontrols() {
    ground = ui[24999];
    ground->setPos({0, eng::Stage::designSize().h - ground->size().h});
    government = ground[20101].as<eng::ImageView>();
    wall = ground[23201].as<eng::ImageView>();
    slot = ground[20201].as<eng::ImageView>();
    nameLabel = ground[2].as<eng::Label>();
    countdown = ground[3].as<eng::Label>();
    government->setBaseHit(true, government->size().h / 6);
    load_military_web("table/military_web.bct");
    initialmengban();
}

// Shows where one can build, while a building is selected.
void UI_City::initialmengban() {
    constexpr eng::Point LeftBare{1800, 616};
    auto* batch = eng::make<eng::SpriteBatch>("background/web_military.png", int(lots.grid.size()));
    // One sprite serves as the pattern: its quad is copied for each lot, moved there and handed to
    // the batch.
    auto* place = eng::make<eng::Sprite>(batch->texture());
    place->setAnchor({0, 0});
    for (const auto& [at, value] : lots.grid) {
        const eng::Point foot{float(at.first), float(at.second)};
        // A lot is marked only when the point 40 above its foot is open as well.
        if (!lots.isOpen(foot) || !lots.isOpen(foot + eng::Point{0, 40}) || foot == LeftBare) continue;
        eng::Quad quad = place->quad();
        for (eng::Vertex* corner : {&quad.tl, &quad.bl, &quad.tr, &quad.br}) {
            // Centres the mark on the foot and stands it on the foot's height: 100 wide at (400,
            // 300), it reaches from x 350 to 450 and starts at y 300.
            corner->x += foot.x - place->size().w / 2;
            corner->y += foot.y;
        }
        batch->quads().updateQuad(quad);
    }
    batch->setVisible(false);
    ground->skin()->addChild(batch);
    places = batch;
}

void UI_City::showcity() { show(); }

void UI_City::hidecity() { ui.hide(); }

// -- The data behind it

UserCity* UI_City::shownCity() const { return store().GetUserCityByID(cityId); }

// Returns a pointer into the list itself, or null. It must not be kept across a change of the
// list, which is why the maps here hold ids.
template<class List, class Id> static auto* findIn(List& list, Id List::value_type::*id, Id wanted) {
    const auto found = std::ranges::find(list, wanted, id);
    return found == list.end() ? nullptr : &*found;
}

const _timer* UI_City::GetTimerByID(int64_t id) const {
    UserCity* city = shownCity();
    return city ? findIn(city->timerList, &_timer::id, id) : nullptr;
}

UserBuilding* UI_City::GetUserBuildingByID(int64_t uniqueId) const {
    UserCity* city = shownCity();
    return city ? findIn(city->buildingList, &UserBuilding::uniqueId, uniqueId) : nullptr;
}

UserBuilding* UI_City::buildingOf(eng::ImageView* image) const {
    const auto found = buildings.find(image);
    return found == buildings.end() ? nullptr : GetUserBuildingByID(found->second);
}

eng::ImageView* UI_City::imageOf(int64_t uniqueId) const {
    const auto found = std::ranges::find(buildings, uniqueId, &decltype(buildings)::value_type::second);
    return found == buildings.end() ? nullptr : found->first;
}

eng::ImageView* UI_City::placedBuilding(int id) const {
    UserCity* city = shownCity();
    const UserBuilding* building = city ? findIn(city->buildingList, &UserBuilding::id, id) : nullptr;
    return building ? imageOf(building->uniqueId) : nullptr;
}

// -- The buildings

eng::ImageView* UI_City::badge(const eng::ImageView* image) {
    return image->child<eng::ImageView>(image->tag() + 2);
}

eng::ImageView* UI_City::marker(const eng::ImageView* image) {
    return image->child<eng::ImageView>(image->tag() + 3);
}

bool UI_City::isNew(eng::ImageView* image) const {
    return !isFixed(image) && !buildings.contains(image) && !works.contains(image);
}

// Topmost first, without hidden images. The result is a list of its own, so callers can remove
// images while walking through it.
std::vector<eng::ImageView*> UI_City::images() const {
    std::vector<eng::ImageView*> all;
    for (eng::Node* node : std::views::reverse(ground->drawingOrder()))
        if (auto* image = dynamic_cast<eng::ImageView*>(node); image && image->visible())
            all.push_back(image);
    return all;
}

// The new image is in neither map yet; the caller has to enter it, or showupgradelist will take it
// away.
eng::ImageView* UI_City::addImage(int id, eng::Point place) {
    auto* image = static_cast<eng::ImageView*>(slot->clone());
    image->load(pictureOf(id));
    image->setBaseHit(true, image->size().h / 6);
    image->setPos(place);
    image->setVisible(true);
    ground->addChild(image);
    return image;
}

void UI_City::remove(eng::ImageView* image) {
    endWork(image);
    buildings.erase(image);
    if (began == image) began = nullptr;
    // Government and wall belong to the layout and are used again for the next city, so they are
    // never detached.
    if (!isFixed(image)) image->detach();
    if (selectedBuilding != image) return;
    selectedBuilding = nullptr;
    if (isSelecting()) {
        endMoving();
        HUD::getInstance()->hidetools();
    }
}

void UI_City::reset_building_zorder() {
    // What stands lower on the screen is drawn in front: y 300 gives 1700, y 500 gives 1500. The
    // wall lies behind them with 10.
    for (eng::ImageView* image : images()) image->setZ(image == wall ? 10 : int(2000 - image->pos().y));
}

void UI_City::loadbuildingdata() {
    if (!load()) return;
    if (cityId != self().currentCityId) leaveCity();
    const UserCity* city = shownCity();
    // While the player is selecting, the images stay as they are.
    if (!city || isSelecting()) return;
    // The map starts empty and showBuilding fills it again. An old image that is not entered anew
    // belongs to a building that is gone, and the loop below removes it.
    const auto before = std::exchange(buildings, {});
    for (const UserBuilding& building : city->buildingList)
        showBuilding(imageOfBuilding(building, before), building);
    for (const auto& [image, id] : before)
        if (!buildings.contains(image)) remove(image);
    wall->setVisible(city->type != city::Base);
    reset_building_zorder();
}

void UI_City::leaveCity() {
    TouchHUDToCloseBuildMode();
    for (eng::ImageView* image : images()) remove(image);
    cityId = self().currentCityId;
}

// The one that shows it already, be it as work that is now done, or a new one.
eng::ImageView* UI_City::imageOfBuilding(const UserBuilding& building,
                                         const std::map<eng::ImageView*, int64_t>& before) {
    if (building.series() == series::Government) return government;
    if (building.series() == series::Wall) return wall;
    for (const auto& [image, id] : before)
        if (id == building.uniqueId) return image;
    // A build timer has the unique id of its building, so a new building that is finished takes
    // over the image that stood there as work.
    for (const auto& [image, work] : works)
        if (work.timer == building.uniqueId) return image;
    return addImage(building.id, {});
}

void UI_City::showBuilding(eng::ImageView* image, const UserBuilding& building) {
    insertbuilding(image, building);
    // Goes even if work on the building continues; showupgradelist puts it back through beginWork.
    image->skin()->removeChild(ScaffoldTag);
    image->load(pictureOf(building.id));
    if (!isFixed(image)) image->setPos({float(building.x), float(building.y)});
    badge(image)->load("building/level" + std::to_string(building.level()) + ".png");
    badge(image)->setVisible(building.level() > 0);
    if (building.level() > 0) UI_NewGuide::getInstance()->withdrawGuideArrow(image, step::BuildingSite);
    explain(building);
}

static bool bringsGoods(const UserBuilding& building) {
    const GameInfluence* effects = inputs::effectsOf(building.id);
    return effects && (effects->cropi || effects->steeli || effects->oili || effects->metali);
}

// Tells what a kind of building is for when the player has the first of it.
void UI_City::explain(const UserBuilding& building) const {
    if (building.level() == 0) return;
    if (bringsGoods(building)) lesson::show(step::WorksBringGoods);
    if (building.series() == series::Dwelling) lesson::show(step::LookAtQuests);
    // Opens each function whose level has been reached, not only the newest, so a jump over
    // several levels leaves none out. Ways with level 0 are passed over.
    for (const function::Way& way : function::all())
        if (way.series == building.series() && way.level && building.level() >= way.level)
            function::open(way.function);
}

// -- The work on them

const _timer* UI_City::timerOf(eng::ImageView* image) const {
    const auto work = works.find(image);
    return work == works.end() ? nullptr : GetTimerByID(work->second.timer);
}

int64_t UI_City::secondsLeft(eng::ImageView* image) const {
    const _timer* timer = timerOf(image);
    // 0 stands both for no timer and for a finish that has passed.
    return timer ? std::max<int64_t>(UI_DataSimulate::remainingSeconds(timer->finish), 0) : 0;
}

void UI_City::insertbuilding(eng::ImageView* image, const UserBuilding& building) {
    buildings[image] = building.uniqueId;
}

void UI_City::inserttimer(eng::ImageView* image, const _timer* timer) {
    // Without a timer the id is 0, and update skips such work.
    works[image].timer = timer ? timer->id : 0;
}

void UI_City::insertitem(eng::Label* label, eng::ImageView* image) {
    works[image].countdown = label;
    label->setText(durationText(secondsLeft(image)));
    label->setPos(image->pos() - eng::Point{0, 2 * label->size().h});
    label->setVisible(true);
    ground->addChild(label, AboveBuildings);
}

void UI_City::beginWork(eng::ImageView* image, const _timer& timer) {
    // Has to come before insertitem, which reads the time left through the timer entered here.
    inserttimer(image, &timer);
    RunBuildingAnimation(image);
    insertitem(static_cast<eng::Label*>(countdown->clone()), image);
}

void UI_City::endWork(eng::ImageView* image) {
    const auto work = works.find(image);
    if (work == works.end()) return;
    // The label is a child of the ground, not of the image, so it would stay on the screen if it
    // were not detached here.
    if (work->second.countdown) work->second.countdown->detach();
    works.erase(work);
    image->skin()->removeChild(ScaffoldTag);
}

void UI_City::showupgradelist() {
    if (!load() || isSelecting()) return;
    // A copy, because endWork erases from `works` during the loop, and because imageOfWork still
    // needs the old pairs to find the images of new buildings.
    const auto before = works;
    for (const auto& [image, work] : before) endWork(image);
    finished.clear();
    if (const UserCity* city = shownCity())
        for (const _timer& timer : city->timerList)
            if (timer.kind == TimerBuild) beginWork(imageOfWork(timer, before), timer);
    // Runs after the timers are entered, or the images of new buildings under work would count as
    // new and vanish.
    for (eng::ImageView* image : images())
        if (isNew(image)) remove(image);
    reset_building_zorder();
}

// A building that stands grows where it is; a new one rises where it was put.
eng::ImageView* UI_City::imageOfWork(const _timer& timer, const std::map<eng::ImageView*, Work>& before) {
    if (eng::ImageView* image = imageOf(timer.id)) return image;
    for (const auto& [image, work] : before)
        if (work.timer == timer.id) return image;
    // The timer itself tells what rises and where: para1 is the building's id, para2 and para3 its
    // position.
    eng::ImageView* image = addImage(int(timer.para1), {float(timer.para2), float(timer.para3)});
    if (timer.para1 / 100 != series::Dwelling) lesson::pointAt(image, step::BuildingSite);
    return image;
}

void UI_City::update() {
    constexpr size_t AskedAtOnce = 5;
    // Emptying the list lets work that is still unfinished after an answer be asked about again.
    if (!requestPending) finished.clear(); // whatever came of the question, it is over
    for (const auto& [image, work] : works) {
        if (!work.timer) continue;
        const int64_t left = secondsLeft(image);
        work.countdown->setText(durationText(left));
        if (image == selectedBuilding && isSelecting()) showHaste(left);
        // Each finished timer is asked about once and at most five at a time: if seven end
        // together, two wait until the list has been emptied.
        if (left > 0 || finished.size() == AskedAtOnce || std::ranges::count(finished, work.timer)) continue;
        finished.push_back(work.timer);
        requestPending = true;
        hub().DoRefreshData(section::Buildings | section::CityTimers, cityId, then::WorkFinished, 0);
    }
}

void UI_City::SmartTimerFinish() {
    requestPending = false;
    // Takes the list out and leaves it empty, so the next update can ask anew.
    for (const int64_t timer : std::exchange(finished, {})) {
        const auto work =
            std::ranges::find_if(works, [&](const auto& entry) { return entry.second.timer == timer; });
        // Skips work that has ended in another way, and work whose timer is still in the city's
        // data and so is not over.
        if (work == works.end() || GetTimerByID(timer)) continue;
        // Copied out first, since endWork erases the entry that `work` points to.
        eng::ImageView* image = work->first;
        endWork(image);
        // The building is looked up by the timer's id. If the city no longer has it, its image
        // goes too.
        if (const UserBuilding* building = GetUserBuildingByID(timer))
            showBuilding(image, *building);
        else
            remove(image);
    }
    // Tested after the loop, since remove may have cleared the selection. The id is read again
    // because it contains the level, which may have grown.
    if (selectedBuilding) {
        selectedId = idOf(selectedBuilding);
        if (isSelecting()) buildmanager(selectedBuilding);
        UI_Accelerator::getInstance()->refresh();
    }
    HUD::getInstance()->refreshresource();
}

void UI_City::InitialAnimation() {
    scaffold = eng::make<eng::Animation>();
    scaffold->setDelay(0.1f);
    // Up to 5 and back in nine frames. Round and round, picture 1 stands twice as long, being both
    // last and first. A picture that cannot be loaded is left out.
    for (int step : {1, 2, 3, 4, 5, 4, 3, 2, 1}) {
        eng::Texture* texture = eng::textures::get("effect/build/" + std::to_string(step) + ".png");
        if (texture) scaffold->frames.push_back({texture, {0, 0, 240, 240}});
    }
}

void UI_City::RunBuildingAnimation(eng::ImageView* image) {
    // Made at the first use and then shared by all scaffolds.
    if (!scaffold) InitialAnimation();
    auto* sprite = eng::make<eng::Sprite>("effect/build/1.png");
    sprite->setPos({image->size().w / 2, image->size().h / 2});
    if (image == wall) {
        // Undoes the wall image's own rotation, so that the scaffold on it stands upright.
        sprite->setRotation(-image->rotation());
        sprite->setPos(sprite->pos() + eng::Point{-25, 50});
    }
    // The tag is how endWork and showBuilding find the scaffold to take it off.
    image->skin()->addChild(sprite, AboveBuildings, ScaffoldTag);
    sprite->play(forever(animate(scaffold)));
}
