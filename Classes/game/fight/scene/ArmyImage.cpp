/*
 * Draws one army: its picture, its order, its trail and its wreck. What it shows is measured from
 * `goal`, the foot of the front edge where the army stands once its move is over; the picture
 * itself may still be on its way there. SetImagePos and settle bring it to a state, PlayAnimation
 * shows one action with its shot, loss and death. The `carried` flag runs through all of them and
 * holds back what an army on board shouldn't show. Moves play on the view and jolts and hops on
 * its skin, so they can overlap.
 */
#include "game/fight/scene/ArmyImage.h"

#include "engine/engine.h"
#include "game/fight/scene/Weapon.h"

#include <cmath>

using namespace eng::act;

namespace fight {
namespace {

// These numbers are where the template keeps its parts, so they have to match it.
constexpr int Loss = 3, CounterLoss = 4, AttackedMark = 5, DropLabel = 7, HitMark = 9, Trail = 10;
constexpr float MoveTime = 0.5f, GunHeight = 62;

// Null for a type that is none of the three, such as NoType.
const char* byType(int type, const char* land, const char* air, const char* navy) {
    return type == Land ? land : type == Air ? air : type == Navy ? navy : nullptr;
}

} // namespace

// The template is drawn round its middle, for an attacker.
ArmyImage::ArmyImage(View field, bool attacker) : attacker(attacker) {
    view = picture = field[200]->clone();
    wreck = field[201]->clone();
    // The wreck hangs on the field and not on the view, so it stays in sight when the view is
    // hidden or fades.
    for (const View& part : {view, wreck}) field->addChild(part.widget());
    view->setAnchor({attacker ? 1.f : 0.f, 0});
    view.as<eng::ImageView>()->setFlipX(!attacker);
    const float forward = attacker ? 1 : -1;
    // Counts the parts from the front edge instead of the middle. At a width of 100, a part in the
    // middle, at 0, goes to -50 for an attacker and to 50 for a defender.
    for (eng::Node* part : view->children())
        part->setPos({forward * (part->pos().x - view->size().w / 2), part->pos().y});
}

void ArmyImage::InitSprite() {
    eng::frames::load("fight_animation0.plist");
    eng::animations::load("fight_animation.plist");
}

void ArmyImage::SetImagePos(eng::Point at) {
    // A move still running would otherwise carry the figure away from its new place.
    view->stop(Moving);
    view->setPos(goal = at);
}

// Counts from the left edge of the box: at a width of 100 and a depth of 24 this is 76 for an
// attacker, who faces right, and 24 for a defender.
eng::Point ArmyImage::behindFront(float depth, float height) const {
    return {attacker ? view->size().w - depth : depth, height};
}

// At a scale of 0.5, a size of 100 by 80 and a goal of {300, 0}, an attacker's middle is {275, 20}
// and a defender's {325, 20}.
eng::Point ArmyImage::middle() const {
    const float half = view->scale() / 2;
    return goal + eng::Point{(attacker ? -half : half) * view->size().w, half * view->size().h};
}

eng::Point ArmyImage::muzzle() const { return goal + eng::Point{0, view->scale() * GunHeight}; }

void ArmyImage::idle() {
    if (type == Land) return;
    // The class shifts the time a little, so that different classes fall out of step: a remainder
    // of 3 gives 1.01 seconds a swing, 0 gives 0.8. Needs `type` and `army` to be set.
    const float rise = type == Air ? 10 : 3, seconds = 0.8f + 0.07f * float(classOf(army) % 5);
    const auto swing = [=](float way) {
        return seq({sineIn(moveBy(seconds / 2, {0, way / 2})), sineOut(moveBy(seconds / 2, {0, way / 2}))});
    };
    // The two swings cancel out, so the skin doesn't drift however long this runs.
    view->skin()->play(forever(seq({swing(rise), swing(-rise)})));
}

void ArmyImage::SetCommandIcon(int command) {
    // An unknown order, such as 0, leaves the icon as it was.
    if (command < StandBy || command > Launch) return;
    commandIcon().picture(command == StandBy  ? "battlefield/standby_default.png"
                          : command == Launch ? "battlefield/launch.png"
                                              : "battlefield/army_arrow.png");
    // The arrow is flipped for whatever leads to the left: an attacker's retreat or a defender's
    // advance.
    commandIcon().as<eng::ImageView>()->setFlipX(command == (attacker ? Retreat : Advance));
}

void ArmyImage::showCommand(bool shown) {
    // Remembered even while on board, so that SetDropped can bring the icon back as it was asked
    // for.
    commandShown = shown;
    commandIcon().show(shown && !carried);
}

// -- On board

void ArmyImage::SetIsCarried() {
    carried = true;
    view->setOpacity(100);
    commandIcon().hide();
}

void ArmyImage::SetIsCarriedEnemy() {
    carried = true;
    // The enemy's aircraft vanish altogether, while one's own stay faintly visible.
    view->setOpacity(0);
}

void ArmyImage::SetDropped() {
    // Before showCommand below, which would keep the icon hidden for a carried army.
    carried = false;
    view->play(fadeIn(0.5f), Fading);
    view[DropLabel]->play(both({seq({fadeIn(0.1f), fadeOut(0.9f)}), jumpBy(0.3f, {}, 10, 1)}));
    showCommand(commandShown);
}

// -- Moving

void ArmyImage::moveTo(float x, float seconds) {
    // The goal changes at once and the picture follows, so `middle` and `muzzle` answer for the
    // end of the move straight away.
    goal.x = x;
    view->stop(Moving);
    view->play(eng::act::moveTo(seconds, goal), Moving);
}

void ArmyImage::settle(float x, bool stands, float seconds) {
    // Leaves a death in progress alone. If the army stands after all, the death is undone first.
    if (dying && !stands) return;
    if (dying) revive();
    view.show(stands);
    // An army already bound for this place keeps its running move.
    if (x != goal.x) moveTo(x, seconds);
    showWreck(!stands && !carried, 0);
}

void ArmyImage::showWreck(bool shown, float delay) {
    wreck->stop();
    wreck->setScale(view->scale());
    wreck->setPos({middle().x, goal.y});
    // Ships leave no wreck. With a delay the wreck starts out invisible and fades in later;
    // without one it is there at once.
    wreck.show(shown && type != Navy)->setOpacity(delay > 0 ? 0 : 255);
    if (delay > 0) wreck->play(seq({wait(delay), fadeIn(0.5f)}));
}

void ArmyImage::jolt(float delay, float back) {
    // Back is to the left for an attacker. The two steps add up to nothing, so the skin ends where
    // it began.
    const float way = attacker ? -back : back;
    view->skin()->play(seq({wait(delay), moveBy(0.06f, {way, 0}), sineOut(moveBy(0.3f, {-way, 0}))}));
}

// Answers the strip of chevrons, which fills the trail's window.
View ArmyImage::layTrail(float dx) {
    const View trail = view[Trail], strip = trail[1];
    const bool backwards = attacker ? dx < 0 : dx > 0;
    // A move forward starts at the front edge, 0, and one backward at the rear edge. For an
    // attacker with a width of 80 and dx = -100 the trail begins at -80 and its window reaches
    // from -180 to -80.
    const float from = !backwards ? 0 : attacker ? -view->size().w : view->size().w;
    trail.show()->setSize({std::abs(dx), trail->size().h});
    trail->setPos({from + std::min(dx, 0.f), 16});
    strip.as<eng::ImageView>()->setFlipX(dx < 0);
    strip->stop();
    strip->setPos({dx < 0 ? 0 : dx - strip->size().w, 0});
    return strip;
}

void ArmyImage::MoveShowAnimation(float dx) {
    // The trail is a part of the scaled view: 50 on the field are 100 in it at a scale of 0.5.
    dx /= view->scale();
    const View strip = layTrail(dx);
    strip->setPos(strip->pos() - eng::Point{dx, 0});
    strip->play(moveBy(MoveTime, {dx, 0}));
}

void ArmyImage::MoveHideAnimation(float dx) {
    dx /= view->scale();
    // The strip slides back as fast as the army moves on, so the chevrons seem to lie still on the
    // ground while the army uses them up.
    layTrail(dx)->play(seq({moveBy(MoveTime, {-dx, 0}), call([trail = view[Trail]] { trail.hide(); })}));
}

// -- An action

void ArmyImage::PlayAnimation(const Role& role) {
    const eng::Size size = view->size();
    const eng::Point heart = behindFront(size.w / 2, size.h / 2);
    if (role.move) {
        // Taken before moveTo, which overwrites the goal.
        const float dx = role.newX - goal.x;
        if (dx != 0 && !carried)
            Effect{.name = byType(type, "lujunyidong", "kongjunyidong", "haijunyidong"),
                   .at = behindFront(size.w - 40, size.h / 2),
                   .mirrored = !attacker,
                   .times = 2}
                .playOn(view->skin());
        if (dx != 0 && type == Land) view->skin()->play(jumpBy(MoveTime, {}, 4, 3));
        moveTo(role.newX, MoveTime);
        MoveHideAnimation(dx);
    }
    if (role.attack && !carried) {
        // The flash sits 60 behind the front edge for ships, 24 for land armies, and 20 before it
        // for aircraft.
        Effect{.name = byType(type, "lujunpaoji", "kongjunqiangji", "haijunpaoji"),
               .at = behindFront(type == Navy   ? 60
                                 : type == Land ? 24
                                                : -20,
                                 GunHeight),
               .delay = role.delay + FireTime,
               .mirrored = !attacker}
            .playOn(view->skin());
        jolt(role.delay + FireTime, 9);
        if (weapon) {
            sound(role.delay + FireTime, weapon->fireSound());
            sound(role.delay + FireTime, weapon->flightSound());
        }
    }
    suffer(role.delay + HitTime, carried ? NoType : role.hitKind, role.damage, view[Loss], heart);
    suffer(role.delay + HitTime, carried ? NoType : role.counterKind, role.counterDamage, view[CounterLoss],
           heart);
    if (role.damage > 0 || role.counterDamage > 0) jolt(role.delay + HitTime, 14);
    // An army on board goes down with its carrier and shows no death or wreck of its own.
    if ((role.death || role.counterDeath) && !carried) {
        die(role.delay + DeathTime, role.delay + FadeTime, type, heart);
        showWreck(true, role.delay + DeathTime);
    }
    flash(role.delay + FireTime, role.order, view[AttackedMark], view[HitMark]);
}

} // namespace fight
