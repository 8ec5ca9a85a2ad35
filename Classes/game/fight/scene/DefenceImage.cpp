/*
 * Animates the guns behind a city's wall: each turns towards its target, fires, takes hits and may
 * fall. PlayAnimationCannon works out the angle, which then decides the muzzle's place, the
 * effect's rotation and the final picture. The gun has just three drawn poses, so its angle is
 * reduced to level or 45 degrees either way.
 */
#include "game/fight/scene/DefenceImage.h"

#include "engine/action/Actions.h"
#include "game/fight/scene/Weapon.h"

#include <cmath>
#include <numbers>

using namespace eng::act;

namespace fight {

constexpr float Steep = 45, BarrelLength = 80;

void DefenceImage::Load(View wall, int tag) {
    *this = {};
    view = wall[tag].show();
    picture = view[1];
    // Tags 101 to 103 give kinds 1 to 3, which hold until setArmy meets an army of one of the
    // three classes.
    number = tag - 100;
    count = view[5];
    count.set(0);
    setArmy(0);
}

// Classes 315 to 317 become kinds 1 to 3, so 316 loads the second gun. Any other class keeps the
// present kind.
void DefenceImage::setArmy(int army) {
    constexpr int FirstClass = 315;
    const int kind = classOf(army) - FirstClass + 1;
    if (kind >= 1 && kind <= 3) number = kind;
    weapon = &weaponOfDefence(number);
    loadCannon(Straight);
}

// A gun that is dying with no troops left is not touched, so its end can play out. If troops
// remain after all, it is revived before being shown.
void DefenceImage::settle(int troops) {
    count.set(troops);
    if (dying && troops <= 0) return;
    if (dying) revive();
    view.show(troops > 0);
}

eng::Point DefenceImage::middle() const { return view.parent()->pos() + view->pos() + picture->pos(); }

float DefenceImage::bearing() const { return angle >= Steep ? Steep : angle <= -Steep ? -Steep : 0; }

eng::Point DefenceImage::barrel() const {
    // The barrel keeps its length when slanted: 80 / sqrt(2) is about 56.6 along both axes.
    const float slant = BarrelLength / std::numbers::sqrt2_v<float>;
    if (std::abs(angle) < Steep) return {-BarrelLength, 0};
    return {-slant, angle > 0 ? slant : -slant};
}

void DefenceImage::loadCannon(Cannon pose) {
    const char* degrees = pose == Raised ? "315" : pose == Lowered ? "45" : "0";
    cannon = pose;
    picture.picture("battlefield/defencecannon" + std::to_string(number) + "_" + degrees + ".png");
}

void DefenceImage::setCannonImg() {
    loadCannon(angle >= Steep ? Raised : angle <= -Steep ? Lowered : Straight);
    if (cannon != Straight) picture->setRotation(0);
}

void DefenceImage::fire(float delay, int bursts) {
    Effect{.name = "kongjunqiangji",
           .at = picture->pos() + barrel(),
           .delay = delay,
           .mirrored = true,
           .times = bursts,
           .rotation = bearing()}
        .playOn(view->skin());
}

// The counterblow runs on the same schedule 1.5 seconds later: with a delay of 0.5 its times count
// from 2. The muzzle effects use the angle as it stands, so it must be set before this call.
void DefenceImage::PlayAnimation(const Role& role) {
    constexpr float CounterLag = 1.5f;
    const float now = role.delay, later = role.delay + CounterLag;
    const eng::Point heart = picture->pos();
    if (role.attack) {
        fire(now + FireTime, 5);
        sound(now + FireTime, weapon->fireSound());
        sound(now + FireTime, weapon->flightSound());
    }
    suffer(now + HitTime, role.hitKind, role.damage, view[3], heart);
    if (role.death) die(now + DeathTime, now + FadeTime, Land, heart);
    if (role.counter) fire(later + FireTime, 1);
    suffer(later + HitTime, role.counterKind, role.counterDamage, view[4], heart);
    if (role.counterDeath) die(later + DeathTime, later + DeathTime, Land, heart);
    flash(now + FireTime, role.order, picture[10], picture[11]);
}

void DefenceImage::PlayAnimationCannon(const Role& role, eng::Point target) {
    const eng::Point way = middle() - target;
    // Positive means the target is higher. One that is 100 to the left and 200 above gives about
    // 63 degrees, so the gun takes the raised pose at 45.
    angle = -std::atan2(way.y, std::abs(way.x)) * 180 / std::numbers::pi;
    PlayAnimation(role);
    picture->stop();
    // The straight picture, rotated, stands in for the slanted one while the gun turns. The old
    // pose must be read here, before loadCannon resets it. At the end setCannonImg swaps in the
    // drawn pose and clears the rotation, which would otherwise slant it twice.
    if (cannon != Straight) picture->setRotation(cannon == Raised ? Steep : -Steep); // it turns on from there
    loadCannon(Straight);
    picture->play(seq({rotateTo(FireTime, bearing()), call([this] { setCannonImg(); })}));
}

void DefenceWall::Load(View field) {
    view = field[100];
    for (int i = 0; i < std::ssize(defences); ++i) defences[i].Load(view, 101 + i);
}

} // namespace fight
