/*
 * Builds each side's list by cloning a template row, then moves, shrinks and recounts those rows
 * as the battle runs. A button remembers its resting place, and its slides and zooms start from or
 * lead back to it, so the rows must be arranged before they are animated. The list tracks the one
 * row that is zoomed out.
 */
#include "game/fight/scene/CArmyButton.h"

#include "engine/action/Actions.h"
#include "game/data/vocabulary.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/ui/figures/colors.h"

using namespace eng::act;

namespace fight {

constexpr eng::Color CountColor{244, 241, 230};

void TroopCount::set(int troops) {
    count = troops;
    label->stop();
    label.text(count).color(count > 0 ? CountColor : MuteColor);
}

// The count drops at once and only the label waits for the shot. Two losses in one turn therefore
// add up: 100 less 30 and then 50 shows 70 and later 20. Each step keeps the number it was given,
// whatever is taken off afterwards.
void TroopCount::lower(int damage, float delay) {
    count = std::max(count - damage, 0);
    label->play(seq({after(delay, [label = label, left = count] { label.text(left).color(ShortColor); }),
                     wait(0.6f), tintTo(0.4f, count > 0 ? CountColor : MuteColor)}));
}

// -- A button

CArmyButton::CArmyButton(View list, int tag, int dropTag, float inwards)
    : view(list[tag]->clone()), count(view[tag + 3]), image(view[tag + 1]), name(view[tag + 2]),
      drop(view[dropTag]), inwards(inwards) {
    list->addChild(view.widget());
}

void CArmyButton::setArmyInfo(int army, int troops) {
    const GameArmy* record = tables().GetGameArmyByID(army);
    view.show(record);
    if (!record) return;
    name.text(record->aname);
    image.picture(FightSysUtil::GetArmyImageFileName1(army));
    count.set(troops);
}

void CArmyButton::setDropImg(int army) {
    drop.show(army).picture(army ? FightSysUtil::GetArmyImageFileName1(army) : "");
}

void CArmyButton::place(eng::Point at) { view->setPos(home = at); }

void CArmyButton::ZoomUpButtonAnim() { view->play(moveTo(0.2f, home + eng::Point{20 * inwards, 0})); }
void CArmyButton::ZoomDownButtonAnim() { view->play(moveTo(0.2f, home)); }

// Shifts the button by its own width, to the left in the left list and to the right in the other.
// The flag lets SlideInAnim undo this shift exactly once; without it a second call would push the
// button too far in.
void CArmyButton::SetHidden() {
    view->setPos(home - eng::Point{inwards * view->size().w, 0});
    hidden = true;
}

void CArmyButton::SlideInAnim() {
    if (std::exchange(hidden, false)) view->play(jumpBy(0.3f, {inwards * view->size().w, 0}, 10, 1));
}

// -- A list

template<class Button> void CArmyList::fill(View list) {
    view = list;
    selected = -1;
    buttons.clear();
    for (int row = 0; row < SideSlots; ++row) buttons.emplace_back(Button(list)).view->setTag(row);
}

void CU_ArmyListLeft::Load(View field) { fill<CU_ArmyButtonLeft>(field[100024]); }
void CU_ArmyListRight::Load(View field) { fill<CU_ArmyButtonRight>(field[100017]); }

// Two rows get a pitch of 150 and are centred in the 672 above the ruler. Five get 134.4 and fill
// it. Twelve would need 96 each but only 968 / 12 = 80.7 fits, so the list shrinks to 0.84. No
// rows count as one, which avoids a division by zero.
void CArmyList::arrange(int rows) {
    constexpr float Top = 1432, AboveRuler = 672, WholeScreen = 968, Widest = 150; // on the field
    const float count = float(std::max(rows, 1));
    pitch = std::min(std::clamp(AboveRuler / count, FullPitch, Widest), WholeScreen / count);
    // Rows are placed inside the scaled list, so the step is divided by the scale: 80.7 / 0.84
    // gives back 96.
    const float scale = std::min(spread(), 1.f), step = pitch / scale, height = pitch * count;
    view->setScale(scale);
    view->setSize({view->size().w, step * count});
    view->setPos({view->pos().x, Top - height - std::max(AboveRuler - height, 0.f) / 2});
    const float left = -view->anchor().x * view->size().w;
    for (int row = 0; row < SideSlots; ++row)
        buttons[row].place({left, step * float(rows - 1 - row) + (step - FullPitch) / 4});
}

float CArmyList::rowY(int row) const { return view->pos().y + view->scale() * buttons[row].view->pos().y; }

// The former row goes back first, so that at most one stands out.
void CArmyList::ZoomUp(int row) {
    ZoomDown();
    buttons[selected = row].ZoomUpButtonAnim();
}

void CArmyList::ZoomDown() {
    if (selected >= 0) buttons[std::exchange(selected, -1)].ZoomDownButtonAnim();
}

void CArmyList::CleanButtons() {
    for (CArmyButton& button : buttons) button.view.hide();
    ZoomDown();
}

} // namespace fight
