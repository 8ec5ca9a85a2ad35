/*
 * Draws a small movable panel: a round switch, and beside it a body that lists either news or the
 * player's troops. SetRow keeps the ids of the news alone, and entryOf looks them up in the store
 * at each use, so an entry that has left the list reads as null. ShowTroop builds the troop rows
 * anew and names them by id, by which the clocks find them later. Moving, changing the mode and
 * filling rows lead to fitPlate, which sizes the background to the rows. refreshTimer leaves
 * rowRanOut and rowCameHome for its caller to read afterwards.
 */
#include "game/intel/IntelligencePanelDraggable.h"

#include "game/data/UserTroop.h"
#include "game/intel/common.h"
#include "game/ui/figures/officer.h"
#include "game/ui/tutorial/steps.h"

using namespace intel;
using namespace eng::act;

namespace {

constexpr eng::Size WholeScreen{1920, 1080};
constexpr int FirstPlace = 200; // on both axes
constexpr int TroopView = 20000;
constexpr int NewsClock = 2, TroopClock = 5, TroopClockSign = 6;

bool standsStill(const UserTroop& troop) { return isInCamp(troop) || troop.state == UserTroop::Fighting; }

// At its full size, also while it pops in.
eng::Rect areaOf(View widget) {
    // The position is that of the anchor, so the lower corner lies a share of the size before it:
    // at x 100, 40 wide and with anchor 0.5, the area begins at 80.
    const eng::Point at = widget->worldPos(), anchor = widget->anchor();
    const eng::Size size = widget->size();
    return {at.x - size.w * anchor.x, at.y - size.h * anchor.y, size.w, size.h};
}

// "1:15"
void showClock(View label, const UserIntelligence& march) {
    // A march that is over stays at "0:00" until the list changes. There are no hours: 65 seconds
    // read "1:05", and 3725 read "62:05".
    const int64_t left = std::max<int64_t>(Util::RemainSeconds(march, serverOffset()), 0);
    label.text(std::to_string(left / 60) + (left % 60 < 10 ? ":0" : ":") + std::to_string(left % 60));
}

// The heads take turns with the number of soldiers.
void showOfficers(View row, const std::array<const UserOfficer*, 3>& officers) {
    // The heads have the tags 10, 20 and 30; the exchange hands out the present tag and moves on
    // to the next, also for an empty place, whose head is hidden.
    for (int tag = 10; const UserOfficer* officer : officers) {
        const View head = row[std::exchange(tag, tag + 10)].show(officer);
        if (!officer) continue;
        showOfficer({.head = head, .ground = head[2], .frame = head[1]}, faceOf(*officer));
        if (officers[0]) head->play(forever(seq({wait(4), fadeIn(0.3f), wait(2), fadeOut(0.3f)})));
    }
    if (!officers[0]) return;
    // Both loops last 6.6 seconds and fade at the same moments in opposite directions, so heads
    // and labels stay in step. Without a first officer neither runs and the labels just stay.
    for (const View& label : {row[2], row[3]})
        label->play(forever(seq({wait(4), fadeOut(0.3f), wait(2), fadeIn(0.3f)})));
}

} // namespace

bool IntelligencePanelDraggable::standOn(eng::UiLayer* on) {
    // Set before show(), since stage() hands out this pointer.
    layer = on;
    return show();
}

void IntelligencePanelDraggable::initcontrols() {
    switchButton = ui[1000];
    troopButton = ui[3000];
    intelButton = ui[4000];
    body = ui[2000];
    menuButton = body[1];
    plate = body["#plate"];
    news = body[10000];
    troops = Rows(body[TroopView][1000], body[TroopView][10000]);
    // Comes after the views are fetched, because moving also places the body and fits the plate,
    // which use them. The stored place goes through the same clamping as a drag.
    moveTo(
        {float(eng::store::getInt("intel_x", FirstPlace)), float(eng::store::getInt("intel_y", FirstPlace))});
    setMode(Collapsed);
}

void IntelligencePanelDraggable::setShown(bool shown) {
    wanted = shown;
    // The wish is kept even while the panel makes room, so that makeRoom(false) can bring back
    // what was last asked for.
    ui.show(wanted && !makesRoom);
}

void IntelligencePanelDraggable::makeRoom(bool needed) {
    makesRoom = needed;
    setShown(wanted);
}

bool IntelligencePanelDraggable::covers(View widget) const {
    // Measures the plate and not the body, as the plate is only as high as its rows.
    return isShown() && body.shown() && areaOf(plate).meets(areaOf(widget));
}

void IntelligencePanelDraggable::setMode(Mode mode) {
    shownMode = mode;
    body.show(mode != Collapsed);
    switchButton[1].show(mode != Collapsed);
    news.show(mode == News);
    troopButton.show(mode == News);
    body[TroopView].show(mode != News);
    intelButton.show(mode == Troops);
    fitPlate();
}

// -- Dragging

bool IntelligencePanelDraggable::dragOrTap(eng::Widget* button, int event) {
    constexpr float Slack = 1000; // squared
    if (event == eng::Began) {
        // Taken from the switch whichever button is held, so that moveTo, which places the switch,
        // keeps it at the same distance from the finger.
        grip = switchButton->pos() - button->touchStart();
        dragging = false;
    } else if (event == eng::Moved) {
        const eng::Point way = button->touchNow() - button->touchStart();
        // Once the finger has gone about 32 units the touch remains a drag, even if it returns to
        // its start. A way of 30 and 10 gives 900 + 100 = 1000 and just counts.
        dragging |= way.x * way.x + way.y * way.y >= Slack;
        if (dragging) moveTo(button->touchNow() + grip);
    } else if (dragging) { // also when the finger has slipped off at the edge
        eng::store::setInt("intel_x", int(switchButton->pos().x));
        eng::store::setInt("intel_y", int(switchButton->pos().y));
    }
    // A cancelled touch is no tap, though a drag that ends so has had its place saved above.
    return event == eng::Ended && !dragging;
}

void IntelligencePanelDraggable::moveTo(eng::Point place) {
    const eng::Size margin = switchButton->size();
    // Keeps the switch its own size away from each edge: one 100 wide may have its x from 100 to
    // 1820.
    const eng::Point inside{std::clamp(place.x, margin.w, WholeScreen.w - margin.w),
                            std::clamp(place.y, margin.h, WholeScreen.h - margin.h)};
    // Taken after the clamping, so the three buttons move by the same way and keep their distances
    // at the edge too.
    const eng::Point way = inside - switchButton->pos();
    for (const View& button : {switchButton, troopButton, intelButton}) button->setPos(button->pos() + way);
    placeBody();
}

// The body changes sides only when it would leave the screen. The menu's button stays below the switch.
void IntelligencePanelDraggable::placeBody() {
    constexpr eng::Point MenuButton{42, -74};
    const eng::Point at = switchButton->pos();
    const eng::Size size = body->size();
    const float drop = size.h + switchButton->size().h / 2;
    // The two limits differ, which keeps the body from flipping to and fro. One 600 wide turns
    // left when the switch passes x 1320, and turns right again only below 600.
    opensLeft = opensLeft ? at.x >= size.w : at.x + size.w > WholeScreen.w;
    opensDown = opensDown ? at.y >= drop : at.y + size.h > WholeScreen.h;
    const eng::Point shift{opensLeft ? size.w : 0, opensDown ? drop : 0};
    body->setPos(at - shift);
    // The button is a child of the body, so adding the shift undoes the body's own and leaves it
    // at a fixed distance from the switch.
    menuButton->setPos(MenuButton + shift);
    fitPlate();
}

// As high as its rows, so that it hides no more of the map than it must, and on the side of the switch.
void IntelligencePanelDraggable::fitPlate() {
    constexpr float RowStep = 88, Gap = 4, Rim = 16, Foot = 72;
    const auto listed = shownMode == News ? RowCount - std::ranges::count(entryIds, 0) : troops.size();
    // At least one row, for the line that says there is nothing, and at most four. Three rows give
    // 88 * 3 - 4 = 260, and with both rims the plate is 292 high.
    const float full = news->size().h, height = RowStep * float(std::clamp<int>(listed, 1, RowCount)) - Gap;
    // A body that opens downwards keeps its upper edge, next to the switch, and shrinks from
    // below; one that opens upwards keeps its foot.
    const float top = Foot + (opensDown ? full : height);
    plate->setSize({plate->size().w, height + 2 * Rim});
    plate->setPos({plate->pos().x, top - height / 2});
    // The views keep their full height and are lowered instead, so that their first rows meet the
    // top of the plate.
    for (const View& view : {news, body[TroopView]}) view->setPos({view->pos().x, top - full});
    troops.list->setSize({troops.list->size().w, height});
    troops.list->setPos({0, full - height});
}

// -- The news

void IntelligencePanelDraggable::SetRow(int index, const UserIntelligence* entry) {
    constexpr eng::Color Red{255, 120, 108}, Green{50, 200, 0};
    entryIds.at(size_t(index)) = entry ? entry->id : 0;
    const View row = GetRow(index).show(entry);
    if (index == 0) news["#empty"].show(!entry);
    // Before the early return, because an emptied row also makes the plate shorter.
    fitPlate();
    if (!entry) return;

    const bool fight = entry->isFight();
    row.as<eng::Button>()->load(fight ? "redunselectroll_bg.png" : "unselect_roll3_bg.png",
                                fight ? "redselectroll_bg.png" : "select_roll2_bg.png");
    row[1].picture(Util::GetIconFile(entry));
    row[3].text(Util::TargetGridString(entry)).color(fight ? Red : Green);
    row[4].picture(fight ? "icon_fight.png" : "icon_waiting.png");
    // Stands for entries without a clock; for a march or a warning the time replaces it at once.
    row[NewsClock].text(text("intel", "intel_type_fight")).color(fight ? Red : Green);
    if (entry->isMarch() || entry->isWarning()) showClock(row[NewsClock], *entry);
}

const UserIntelligence* IntelligencePanelDraggable::entryOf(int row) const {
    // Null for a row out of range, for id 0, which marks an empty row, and for an id that the
    // store no longer knows.
    return row >= 0 && row < RowCount && GetIntelId(row) ? store().GetIntelByID(GetIntelId(row)) : nullptr;
}

const UserIntelligence* IntelligencePanelDraggable::GetIntelByRow(View widget) const {
    // The parent is checked because a tag alone doesn't tell a news row from another widget with
    // the same number.
    return widget.parent() == news ? GetIntelByBtn(widget) : nullptr;
}

const UserIntelligence* IntelligencePanelDraggable::GetIntelByBtn(View button) const {
    // Undoes the numbering of GetRow: tag 30 gives row 2, while a tag below 10 gives -1 and so
    // null.
    return entryOf(button->tag() / 10 - 1);
}

int64_t IntelligencePanelDraggable::GetFightIDByRow(View widget) const {
    return widget == body && entryOf(0) ? entryOf(0)->subjectId : -1;
}

// -- The troops

void IntelligencePanelDraggable::ShowTroop() {
    troops.clear();
    if (shownMode != Troops || !currentCity()) return; // whoever turns to them fills them
    for (const UserTroop* troop : ownTroops()) addTroop(*troop);
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->kind == Practising) addPractice(*entry);
    // Only now, as the height follows from the number of rows, and before they are arranged in the
    // resized list.
    fitPlate();
    troops.arrange();
}

View IntelligencePanelDraggable::addRow(int64_t id, int cell) {
    const View row = troops.add();
    row->setName(std::to_string(id));
    row->setTag(cell);
    row->onTouch(onTroopTouched);
    row[4].text(cellText(cell, 3));
    return row;
}

void IntelligencePanelDraggable::addTroop(const UserTroop& troop) {
    const View row = addRow(troop.id, cellAt(troop.x, troop.y));
    row[1].picture(troopIcon(troop));
    row[2].text(rules().CalculateTroopArmyPopulation(troop.id));
    row[TroopClock].text(timeLeft(Util::GetIntelByTroopID(troop.id))).show(!standsStill(troop));
    row[TroopClockSign].show(!standsStill(troop));
    showOfficers(row, officersOf(troop));
}

void IntelligencePanelDraggable::addPractice(const UserIntelligence& practice) {
    const View row = addRow(practice.id, practice.targetCell);
    row[1].picture("ui_new/ui_newicon/practice.png");
    row[2].text(0);
    row[TroopClock].text(timeLeft(&practice));
    // The two places left out are null, so only the first head can appear.
    showOfficers(row, {store().GetUserOfficerByID(practice.subjectId)});
}

// -- The clocks

void IntelligencePanelDraggable::refreshTimer() {
    refreshNewsTimes();
    refreshTroopTimes();
}

void IntelligencePanelDraggable::refreshNewsTimes() {
    // Cleared on each call, so the flags speak of this pass alone; OnTimeUp of the system reads
    // them right after.
    rowRanOut = rowCameHome = false;
    for (int row = 0; row < RowCount; ++row) {
        const UserIntelligence* entry = entryOf(row);
        if (Util::IsMarch(entry) || Util::IsWarning(entry)) {
            showClock(GetRow(row)[NewsClock], *entry);
            const bool over = Util::IsTimeUp(entry, serverOffset(), 0);
            rowRanOut |= over;
            rowCameHome |= over && Util::IsComingHere(entry);
        } else if (entry && isShown()) {
            lesson::show(step::Reports);
        }
    }
}

void IntelligencePanelDraggable::refreshTroopTimes() {
    constexpr int Cooldown = 5;
    const auto rowOf = [this](int64_t id) {
        return View(troops.list->child<eng::Widget>(std::to_string(id).c_str()));
    };
    bool anyLate = false;
    for (const UserTroop* troop : ownTroops()) {
        const View row = rowOf(troop->id);
        const UserIntelligence* march = Util::GetIntelByTroopID(troop->id);
        if (march) row[TroopClock].text(timeLeft(march));
        // Hidden here as well as in addTroop, since a troop may halt while its row stands. Such a
        // troop is never late.
        if (standsStill(*troop)) {
            row[TroopClock].hide();
            row[TroopClockSign].hide();
        } else {
            anyLate |= Util::IsTimeUp(march, serverOffset(), 0);
        }
    }
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->kind == Practising) rowOf(id)[TroopClock].text(timeLeft(entry.get()));

    // The counter drops in the same call that sets it, from 5 to 4, so while a troop stays late
    // the request goes out at every fifth call.
    if (anyLate && troopCooldown < 1) {
        refreshCity(section::Troops, then::TroopPanel);
        troopCooldown = Cooldown;
    }
    troopCooldown = std::max(troopCooldown - 1, 0);
}
