#pragma once

#include "game/fight/scene/ArmyImage.h"
#include "game/fight/scene/CU_Mainpanel.h"

namespace fight {

// The battle line on the screen: for each slot its figure and its button, and the shots between them.
class Armies {
public:
    explicit Armies(CU_Mainpanel& panel) : panel(panel) {}

    void Load();
    // Gives each army a row, its pictures and its place. `own` is the side that the player looks from.
    void drawUp(const BattleLine& line, t_side own);
    // Counts and places as they are now; the figures take `seconds` to get there.
    void refresh(const BattleLine& line, float seconds);

    // One action: its actor goes to `position` and fires, its target is hit and, if it `falls`, ends.
    void play(const ReplayArmyAction& action, const BattleLine& line, int position, bool falls);

    // Where an army can go and how far it shoots, with the ruler and the orders.
    void preview(int slot, const fightArmyinfo& army, const BattleLine::Room& room);
    void previewCommand(int slot, const fightArmyinfo& army);
    void markPicked(int slot); // its figure and its row
    void removeOutlines();

    ArmyImage& image(int slot) { return images[slot]; }
    Figure& figure(int slot);
    CArmyButton* button(int slot); // null for a slot without a row
    int slotOfRow(t_side side, int row) const;

private:
    void layRows(const BattleLine& line);
    DefenceImage& defence(int slot) { return panel.wall.defences[slot - FieldSlots]; }
    CArmyList& listOf(int slot);
    eng::Point middleOf(int slot) { return isDefence(slot) ? defence(slot).middle() : image(slot).middle(); }
    void hit(const ReplayArmyAction& action, int kind, bool falls);
    void shoot(const Weapon& weapon, eng::Point from, eng::Point to);

    CU_Mainpanel& panel;
    View AnimationLayer; // where shots fly
    std::array<ArmyImage, FieldSlots> images;
    std::array<int, FieldSlots> rows{}; // in the side's list; -1 for none
    t_side own = t_side::Attacker;
};

} // namespace fight
