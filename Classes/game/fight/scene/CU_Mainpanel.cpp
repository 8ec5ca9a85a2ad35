/*
 * Wires up the battle's widgets and turns line positions, picks and commands into what is seen on
 * the field. Load has to come first, then SetBattleDistance, since the range line is cut to the
 * scale it computes. For a picked army, ShowDestination places the two markers; the range line and
 * the trail then read their targets from those markers, until onOperationEnd clears the pick.
 */
#include "game/fight/scene/CU_Mainpanel.h"

#include "engine/engine.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/scene/ArmyImage.h"

using namespace eng::act;

namespace fight {

static void flashBanner(View banner) {
    banner->stop();
    banner->play(seq({fadeIn(0.2f), wait(0.8f), fadeOut(0.2f)}));
}

void CU_Mainpanel::Load(View layout) {
    root = layout[100000];
    field = root[90000];
    dragField(-field->size().h);
    ground.Load(field);
    leftMarker = field[1100];
    rightMarker = field[1200];
    leftList.Load(field);
    rightList.Load(field);
    range.Load(field);
    wall.Load(field);

    turnEnd = root[20001];
    countdown = root[100043];
    diamondEnd = root[2100];
    diamondConfirm = diamondEnd[2];
    reportText = root[900];
    top.Load(root);
    leftRetreat.Load(root);
    rightRetreat.Load(root);
    replayButtons.Load(root);
    commands.Load(root);
    ruler.Load(root);
    tutorial.Load(root);
    for (int n = 0; n < SkillPanels; ++n) {
        const View panel = (skills[n] = CU_SkillPanel(root)).view;
        // Each panel waits just beyond the left edge, stacked downwards. With panels 100 high on a
        // root of 1000, the first sits at 700 and the next at 550.
        panel->setPos({-panel->size().w, root->size().h - (panel->size().h + 50) * float(n + 2)});
        endedSkills[n] = CU_SkillDisabledPanel(root);
    }
}

// The wall takes up room only while it is shown, so its visibility must be settled before this
// call.
void CU_Mainpanel::SetBattleDistance(int distance, float margin) {
    scale = LineScale(distance, root->size().w, leftList.view->size().w, margin,
                      wall.view.shown() ? wall.view->size().w : 0);
    ruler.SetupRuler(scale.left, scale.right, distance);
}

// The field slides between 0 and its own height below that; stopping it first keeps a running
// slide from overriding the drag.
void CU_Mainpanel::dragField(float toY) {
    field->stop();
    field->setPos({0, std::clamp(toY, -field->size().h, 0.f)});
}

// Brings the given height to 300 above the root's lower edge: 500 moves the field to -200, while
// 100 would ask for 200 and is held at 0.
void CU_Mainpanel::bringIntoSight(float fieldY) {
    constexpr float Foot = 300;
    field->stop();
    field->play(sineOut(moveTo(0.25f, {0, std::clamp(Foot - fieldY, -field->size().h, 0.f)})));
}

void CU_Mainpanel::scaleMarkers(float size) const {
    for (const View& marker : {leftMarker, rightMarker}) marker->setScale(size);
}

// -- The picked army

void CU_Mainpanel::ShowDestination(eng::Point point, float leftOffset, float rightOffset, int command,
                                   int army, bool attacker) {
    pickedAt = point;
    for (const auto& [marker, offset] : {std::pair(leftMarker, leftOffset), {rightMarker, rightOffset}}) {
        marker.picture(FightSysUtil::GetArmyImageFileName2(army)).show(offset != 0);
        marker.as<eng::ImageView>()->setFlipX(!attacker);
        marker->setAnchor({attacker ? 1.f : 0.f, 0});
        // An offset of 0 leaves the marker on the army itself, which the other overload reads as
        // nowhere to go on that side.
        marker->setPos(point + eng::Point{offset, 0});
    }
    ShowDestination(command, attacker);
}

// Attackers advance to the right and defenders to the left, so the same command picks opposite
// markers. Launch shows both sides. Any command outside the range leaves the markers as they were.
void CU_Mainpanel::ShowDestination(int command, bool attacker) {
    if (command < StandBy || command > Launch) return;
    const int leftwards = attacker ? Retreat : Advance, rightwards = attacker ? Advance : Retreat;
    leftMarker.show((command == leftwards || command == Launch) && leftMarker->pos() != pickedAt);
    rightMarker.show((command == rightwards || command == Launch) && rightMarker->pos() != pickedAt);
}

// For a move the range is measured from the destination, so the markers must already be placed.
// The far end stops at the edge of the line: from 300 with a length of 200 and a right edge of
// 450, it ends at 450.
void CU_Mainpanel::SetRangeLine(int command, float length, bool attacker) {
    const bool moves = command == Advance || command == Retreat;
    const eng::Point start =
        !moves ? pickedAt : ((command == Advance) == attacker ? rightMarker : leftMarker)->pos();
    range.ShowRange(start, std::clamp(start.x + (attacker ? length : -length), scale.left, scale.right),
                    attacker);
}

void CU_Mainpanel::MoveShowAnimation(ArmyImage& picked) const {
    if (!commands.view.shown()) return;
    // Both markers or neither means no single destination, hence no trail. Otherwise the signed
    // distance tells the direction, negative to the left.
    if (leftMarker.shown() == rightMarker.shown()) return picked.hideTrail();
    picked.MoveShowAnimation((leftMarker.shown() ? leftMarker : rightMarker)->pos().x - pickedAt.x);
}

void CU_Mainpanel::onOperationEnd() {
    for (const View& part : {range.view, leftMarker, rightMarker, ruler.view, commands.view}) part.hide();
    leftList.ZoomDown();
    rightList.ZoomDown();
    HideDiamondEndConfirm();
}

// -- Over the field

void CU_Mainpanel::ShowDiamondEndConfirm() const {
    diamondEnd.show()->setOpacity(0);
    diamondEnd->play(fadeIn(0.5f));
}

void CU_Mainpanel::ShowActingBg() const { flashBanner(root[2300]); }

// Shows two digits: 5 becomes 05, 123 becomes 23, and a negative turn 00.
void CU_Mainpanel::ShowTurningBg(int turn) const {
    const auto digit = [](int value) { return "numbers/s" + std::to_string(value % 10) + ".png"; };
    const View banner = root[2400];
    banner[10].picture(digit(std::max(turn, 0) / 10));
    banner[1].picture(digit(std::max(turn, 0)));
    flashBanner(banner);
}

} // namespace fight
