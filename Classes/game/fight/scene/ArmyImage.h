#pragma once

#include "game/fight/scene/Figure.h"

namespace fight {

// The picture of one army on the line. Its place is the foot of its front edge.
class ArmyImage : public Figure {
public:
    ArmyImage() = default;
    ArmyImage(View field, bool attacker);

    static void InitSprite(); // the frames of all effects
    void LoadTexture(const std::string& file) { view.picture(file); }
    void SetImagePos(eng::Point at);
    void SetCommandIcon(int command);
    void showCommand(bool shown);
    void idle(); // aircraft hover and ships ride the swell, for good
    void markOwn(bool own) { view["#own"].show(own); }
    View commandIcon() const { return view[8]; }

    void SetIsCarried();
    void SetIsCarriedEnemy();
    void SetDropped();

    // Brings it up to date without an action; a death that is being shown runs to its end.
    void settle(float x, bool stands, float seconds);
    void PlayAnimation(const Role& role);

    // The trail of chevrons before (dx > 0: right of) the army: it grows, or is used up by the move.
    void MoveShowAnimation(float dx);
    void MoveHideAnimation(float dx);
    void hideTrail() { view[10].hide(); }

    // On the field, once it has moved.
    eng::Point front() const { return goal; }
    eng::Point middle() const;
    eng::Point muzzle() const;

    int type = NoType, army = 0;
    bool attacker = true, carried = false;

private:
    eng::Point behindFront(float depth, float height) const; // in the picture's box
    View layTrail(float dx);
    void moveTo(float x, float seconds);
    void jolt(float delay, float back); // and returns to its place
    void showWreck(bool shown, float delay);

    View wreck; // on the ground, where it fell
    eng::Point goal;
    bool commandShown = false;
};

} // namespace fight
