// Fingers on the city: panning, zooming, and dragging a building from place to place.
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"

#include <algorithm>
#include <cmath>

namespace {

// Turns fingers into panning, zooming, dragging and taps. One finger starts in `shareTouchBegan`,
// which keeps what lies under it in `began`; its moves pan the ground or drag the selected
// building, and its end counts as a tap unless it panned. Two fingers change the scale, either
// move by move or from a pinch's beginning and end. Panning and zooming both finish in
// `placeGround`, which keeps the screen covered and the tools beside their building.
constexpr eng::Point Step = CityGround::Step;

// Flips the vertical axis: with a design height of 640, a view y of 100 becomes 540.
eng::Point design(const eng::Point& view) { return {view.x, eng::Stage::designSize().h - view.y}; }

} // namespace

void UI_City::shareTouchBegan(const eng::Point& point) {
    fingerStart = finger = reached = design(point);
    touching = true;
    panning = false;
    const auto all = images();
    // `images` gives the nearest first, so the one in front wins where several overlap.
    const auto hit = std::ranges::find_if(all, [&](auto* image) { return image->publicHitTest(finger); });
    began = hit == all.end() ? nullptr : *hit;
    if (began && !isFixed(began) && !(began == selectedBuilding && isSelecting())) snap(began);
}

void UI_City::shareTouchMoved(const eng::Point& point) {
    finger = design(point);
    if (!touching) return;
    if (!began || !isSelecting())
        pan();
    else if (began == selectedBuilding)
        drag();
}

void UI_City::shareTouchEnded(const eng::Point& point) {
    finger = design(point);
    eng::ImageView* image = std::exchange(began, nullptr);
    if (!std::exchange(touching, false) || std::exchange(panning, false)) return;
    // A dragged building moves in whole steps and may lag behind the finger, so it needs no hit
    // test.
    const bool dragged = image && image == selectedBuilding && isSelecting();
    if (dragged || (image && image->publicHitTest(finger)))
        touchbuilding(image);
    else
        touchimage();
}

void UI_City::shareTouchCanceled(const eng::Point&) {
    began = nullptr;
    touching = panning = false;
}

void UI_City::shareTouchesMoved(const eng::Touch& first, const eng::Touch& second) {
    constexpr float Way = 600; // the fingers' way that doubles the size
    const float apart = distance(first.at, second.at) - distance(first.before, second.before);
    zoom(ground->scale() + apart / Way);
}

void UI_City::shareTouchesBegan(const eng::Point& first, const eng::Point& second) {
    if (!isLoaded()) return;
    const float apart = distance(first, second);
    // The distance becomes a divisor, and 0 means no pinch, so fingers that nearly touch count as
    // 10 apart.
    pinchDistance = apart > 1 ? apart : 10;
    pinchScale = ground->scale();
}

void UI_City::shareTouchesEnded(const eng::Point& first, const eng::Point& second) {
    // A pinch from 100 to 130 apart that began at scale 1 asks for 1.3. An end without a beginning
    // does nothing.
    if (const float before = std::exchange(pinchDistance, 0.f))
        zoom(pinchScale * distance(first, second) / before);
}

void UI_City::shareTouchesCanceled(const eng::Point& first, const eng::Point& second) {
    shareTouchesEnded(first, second);
}

void UI_City::zoom(float wanted) {
    const float before = ground->scale(), scale = std::clamp(wanted, 1.f, 1.5f);
    const eng::Point grown{ground->size().w * (scale - before), ground->size().h * (scale - before)};
    // Taking half the growth off the position keeps the ground's middle in place: 2000 wide and
    // going from 1 to 1.2, it grows by 400 and shifts by 200.
    placeGround(ground->pos() - grown * 0.5f, scale);
}

void UI_City::pan() {
    constexpr float Tap = 40; // a finger that moves less is a tap
    if (!panning) {
        if (distance(finger, fingerStart) < Tap) return;
        panning = true;
        // Counting starts here, so the ground doesn't jump by the way that was needed to tell a
        // pan from a tap.
        panned = finger;
    }
    placeGround(ground->pos() + finger - panned, ground->scale());
    panned = finger;
}

// Its edges stay out of sight.
void UI_City::placeGround(eng::Point place, float scale) {
    const eng::Size screen = eng::Stage::designSize(), size = ground->size();
    ground->setScale(scale);
    // At scale 1 the ground must be no smaller than the screen, or the lower bound would exceed 0,
    // which `std::clamp` doesn't allow.
    ground->setPos({std::clamp(place.x, screen.w - size.w * scale, 0.f),
                    std::clamp(place.y, screen.h - size.h * scale, 0.f)});
    if (selectedBuilding) HUD::getInstance()->MoveTools(selectedBuilding);
}

// -- Buildings

void UI_City::touchbuilding(eng::ImageView* image) {
    const bool placesNew = selectedBuilding && isSelecting() && isNew(selectedBuilding);
    // On a blocked place this returns even for the dragged building, so the tools that dragging
    // hid stay hidden.
    if (!fits || (placesNew && image != selectedBuilding)) return;
    const int id = idOf(image);
    if (!id) return remove(image); // its work has ended meanwhile
    selectedId = id;
    if (image == selectedBuilding && isSelecting())
        return HUD::getInstance()->SetToolsVisibleByBuildingMove(true, image);
    buildmanager(image);
    if (UI_Guide::getInstance()->isguiding()) HUD::getInstance()->doinguidemode();
}

// The ground ends the moving, but for a new building, which waits for its order.
void UI_City::touchimage() {
    if (!selectedBuilding || !isSelecting() || isNew(selectedBuilding) || !resetstatus()) return;
    selectedBuilding = nullptr;
    HUD::getInstance()->hidetools();
}

// Onto the grid, and off a blocked place.
void UI_City::snap(eng::ImageView* image) {
    const eng::Point at = image->pos();
    // The rows are offset by 16. If a step were 40 by 20, (850, 470) would go to (840, 456).
    const eng::Point place{Step.x * std::trunc(at.x / Step.x),
                           Step.y * std::trunc((at.y - 16) / Step.y) + 16};
    if (place != at)
        image->setPos(place);
    else if (!lots.isOpen(place))
        image->setPos(place - eng::Point{0, Step.y});
}

void UI_City::drag() {
    const bool movable = !works.contains(selectedBuilding) && marker(selectedBuilding)->visible();
    if (!movable || UI_Guide::getInstance()->isguiding()) return;
    // Noted before the move and just while the building fits, so `lastValid` remains a place to
    // return to.
    if (fits) lastValid = selectedBuilding->pos();
    building_move_by_block();
    const eng::Point at = selectedBuilding->pos();
    if (at.y > 1880 - 0.6f * at.x) selectedBuilding->setPos(lastValid); // the city's far edge
    building_area_check();
}

// The building follows the finger along the grid's two ways, which both slant.
void UI_City::building_move_by_block() {
    // The finger's way is measured on the screen and grows with the scale, while the building
    // moves in unscaled ground points.
    const eng::Point step = Step * ground->scale();
    const int across = int(std::abs(reached.x - finger.x) / step.x);
    const int along = int(std::abs(reached.y - finger.y) / step.y);
    if (!across && !along) return;
    HUD::getInstance()->SetToolsVisibleByBuildingMove(false, selectedBuilding);
    const auto towards = [](float from, float to) { return float((to > from) - (to < from)); };
    // Each pass takes one step on both axes, towards the finger. With steps of 40 by 20, a finger
    // 85 to the right and 5 up makes two passes, one up and one down, and the building ends 80 to
    // the right. `reached` leaves the rest for the next move.
    for (int i = 0; i < across + along; ++i) {
        const eng::Point way{towards(reached.x, finger.x), towards(reached.y, finger.y)};
        if (!way.x || !way.y) return;
        reached = reached + eng::Point{way.x * step.x, way.y * step.y};
        selectedBuilding->setPos(selectedBuilding->pos() + eng::Point{way.x * Step.x, way.y * Step.y});
    }
}

bool UI_City::isTaken(const eng::ImageView* image, eng::Point place) const {
    return std::ranges::any_of(images(), [&](const eng::ImageView* other) {
        return other != image && !isFixed(other) &&
               CityGround::overlap(place - other->pos(), image->size(), other->size());
    });
}

// Whether the selected building can stand where it is; its marker says so.
void UI_City::building_area_check() {
    eng::ImageView* image = selectedBuilding;
    const eng::Point at = image->pos();
    const UserBuilding* building = buildingOf(image);
    const bool standsHere = building && at == eng::Point{float(building->x), float(building->y)};
    // The recorded place counts as fitting whatever the lots say, and so does any place of a
    // building that can't be dragged. Others need a lot that no other building overlaps.
    fits = isFixed(image) || works.contains(image) || standsHere || (lots.isLot(at) && !isTaken(image, at));
    marker(image)->load(fits ? "building/building_bg.png" : "building/building_bg_red.png");
    nameLabel->setPos(at - eng::Point{0, 100});
}
