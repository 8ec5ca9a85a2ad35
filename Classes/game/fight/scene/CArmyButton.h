#pragma once

#include "game/fight/model/Turninfo.h"
#include "game/ui/kit/View.h"

#include <array>

namespace fight {

// A label that counts troops. It knows its number, and shows a loss when the shot lands.
class TroopCount {
public:
    TroopCount(View label = {}) : label(label) {}
    void set(int troops);
    void lower(int damage, float delay);

private:
    View label;
    int count = 0;
};

// One army in the list of its side: picture, name and troops.
class CArmyButton {
public:
    void setArmyInfo(int army, int troops); // hides it for an army that the tables don't know
    void setDamage(int damage, float delay = 0) { count.lower(damage, delay); }
    void setDropImg(int army); // 0: none
    void place(eng::Point at);

    void ZoomUpButtonAnim();
    void ZoomDownButtonAnim();
    void SetHidden(); // beyond the screen's edge
    void SlideInAnim();

    View view;
    TroopCount count;

protected:
    // The tags of picture, name and count follow the template's. `inwards`: 1 in the left list, else -1.
    CArmyButton(View list, int tag, int dropTag, float inwards);

private:
    View image, name, drop;
    eng::Point home;
    float inwards;
    bool hidden = false;
};

struct CU_ArmyButtonLeft : CArmyButton {
    explicit CU_ArmyButtonLeft(View list) : CArmyButton(list, 100026, 84, 1) {}
};
struct CU_ArmyButtonRight : CArmyButton {
    explicit CU_ArmyButtonRight(View list) : CArmyButton(list, 100019, 128, -1) {}
};

// The armies of a side, from the top down.
class CArmyList {
public:
    void ZoomUp(int row);
    void ZoomDown();
    void CleanButtons();
    // Every row is in sight: a few stand wide apart above the ruler, many fill the screen and shrink.
    void arrange(int rows);
    float spread() const { return pitch / FullPitch; } // of the rows, against those that just touch
    float rowY(int row) const;                         // on the field

    View view;
    std::vector<CArmyButton> buttons;

protected:
    template<class Button> void fill(View list);

private:
    static constexpr float FullPitch = 96;

    float pitch = FullPitch;
    int selected = -1;
};

struct CU_ArmyListLeft : CArmyList {
    void Load(View field);
};
struct CU_ArmyListRight : CArmyList {
    void Load(View field);
};

} // namespace fight
