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

void CArmyButton::ZoomUpButtonAnim() { view->play(moveTo(0.2f, {20 * inwards, view->pos().y})); }
void CArmyButton::ZoomDownButtonAnim() { view->play(moveTo(0.2f, {0, view->pos().y})); }

void CArmyButton::SetHidden() {
    view->setPos({-inwards * view->size().w, view->pos().y});
    hidden = true;
}

void CArmyButton::SlideInAnim() {
    if (std::exchange(hidden, false)) view->play(jumpBy(0.3f, {inwards * view->size().w, 0}, 10, 1));
}

// -- A list

static float pitchOf(const CArmyButton& button) { return button.view->size().h + 4; }

template<class Button> void CArmyList::fill(View list) {
    view = list;
    topY = list->pos().y;
    selected = -1;
    buttons.clear();
    for (int k = 0; k < SideSlots; ++k) {
        const CArmyButton& button = buttons.emplace_back(Button(list));
        button.view->setPos({0, pitchOf(button) * float(10 - k) + 30});
        button.view->setTag(k);
    }
}

void CU_ArmyListLeft::Load(View field) { fill<CU_ArmyButtonLeft>(field[100024]); }
void CU_ArmyListRight::Load(View field) { fill<CU_ArmyButtonRight>(field[100017]); }

void CArmyList::centre(int rows) {
    constexpr int FreeRows = 7; // above the ruler
    view->setPos({view->pos().x, topY - float(std::max(FreeRows - rows, 0)) * pitchOf(buttons[0]) / 2});
}

float CArmyList::rowY(int row) const { return view->pos().y + buttons[row].view->pos().y; }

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
