#pragma once

#include "game/fight/scene/CArmyButton.h"
#include "game/fight/scene/Figure.h"

namespace fight {

// One of the three defences behind a city's wall, with its gun that turns.
class DefenceImage : public Figure {
public:
    void Load(View wall, int tag);
    void setArmy(int army); // its kind need not be the one that its place is meant for
    void settle(int troops);
    void setDamage(int damage, float delay = 0) { count.lower(damage, delay); }
    void PlayAnimation(const Role& role);
    void PlayAnimationCannon(const Role& role, eng::Point target); // a point of the field
    eng::Point middle() const;                                     // on the field
    eng::Point muzzle() const { return middle() + barrel(); }

private:
    enum Cannon { Straight = 1, Raised, Lowered };

    void setCannonImg();
    float bearing() const;     // of the pose that is nearest to the target
    eng::Point barrel() const; // from the middle to the muzzle
    void loadCannon(Cannon pose);
    void fire(float delay, int bursts);

    TroopCount count;
    int number = 1;
    double angle = 0; // degrees, clockwise
    Cannon cannon = Straight;
};

struct DefenceWall {
    void Load(View field);

    View view;
    std::array<DefenceImage, 3> defences;
};

} // namespace fight
