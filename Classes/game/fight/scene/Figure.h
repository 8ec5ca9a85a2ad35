#pragma once

#include "game/fight/scene/BattleLine.h"
#include "game/ui/kit/View.h"

// Writes a loss on a label in the red digits.
void SetColorNumber(View label, int number);

namespace fight {

struct Weapon;

// What a picture does and suffers in one action.
struct Role {
    float delay = 0;
    bool move = false;
    float newX = 0;
    bool attack = false, counter = false;
    int hitKind = NoType, damage = 0; // the kind is the type of the army that hits
    int counterKind = NoType, counterDamage = 0;
    bool death = false, counterDeath = false;
    AttackOrder order = AttackOrder::None;
};

// The moments of an action, in seconds: first the move, then these.
constexpr float FireTime = 0.5f, HitTime = 1, DeathTime = 1.5f, FadeTime = 2;

// An animation of the battle's sheet, which is gone when it has played.
struct Effect {
    const char* name = nullptr; // none: nothing happens
    eng::Point at;
    float delay = 0;
    float scale = 1;
    bool mirrored = false;
    int times = 1;
    float rotation = 0;

    void playOn(eng::Node* ground) const;
};

// What the pictures of armies and of a city's defences have in common.
class Figure {
public:
    static constexpr int OutlineTag = 77777;

    void outline(bool own); // pulsing: green for the picked army, red for its target
    void removeOutline();
    void burst(const char* animation) const; // of a shell that was fired at it

    View view;    // all of it
    View picture; // the figure alone
    const Weapon* weapon = nullptr;

protected:
    enum Doing { Moving = 1, Fading, Showing };

    void sound(float delay, const std::string& file) const;
    void suffer(float delay, int kind, int damage, View label, eng::Point at);
    void die(float delay, float fadeDelay, int type, eng::Point at);
    static void flash(float delay, AttackOrder order, View attacked, View hit);
    void revive(); // ends a death that is being shown

    bool dying = false;

private:
    void showLoss(View label, int damage);

    int lossShown = 0;
};

} // namespace fight
