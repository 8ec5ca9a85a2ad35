#pragma once

#include "game/fight/scene/DefenceImage.h"
#include "game/fight/scene/Ground.h"
#include "game/fight/scene/LineScale.h"
#include "game/fight/scene/panels.h"

namespace fight {

class ArmyImage;

// All widgets of the battle screen but the armies' pictures.
class CU_Mainpanel {
public:
    static constexpr int SkillPanels = 6;

    void Load(View layout);
    // Lays the line between the army lists, `margin` away from them, and the ruler below it.
    void SetBattleDistance(int distance, float margin);
    void dragField(float toY);
    void bringIntoSight(float fieldY); // slides the field until this height clears the panels at the foot
    void showAllRows() { bringIntoSight(root->size().h + field->size().h); }
    void scaleMarkers(float size) const;

    // The picked army stands at `point`; the offsets lead to where it can go, left and right.
    void ShowDestination(eng::Point point, float leftOffset, float rightOffset, int command, int army,
                         bool attacker);
    void ShowDestination(int command, bool attacker);
    void SetRangeLine(int command, float length, bool attacker);
    void MoveShowAnimation(ArmyImage& picked) const; // its trail, to the destination that is shown
    void onOperationEnd();

    void SetDiamondEndCost(int cost) const { diamondEnd[1].text(cost); }
    void ShowDiamondEndConfirm() const;
    void HideDiamondEndConfirm() const { diamondEnd.hide(); }
    void ShowActingBg() const;
    void ShowTurningBg(int turn) const;

    View root, field, turnEnd, countdown, diamondEnd, diamondConfirm;
    View reportText; // of a replay
    Ground ground;
    CU_Toppanel top;
    CU_ArmyListLeft leftList;
    CU_ArmyListRight rightList;
    CU_LeftRetreat leftRetreat;
    CU_RightRetreat rightRetreat;
    CU_ReportCommandpanel replayButtons;
    CommandPanel commands;
    DistanceRuler ruler;
    RangeLine range;
    DefenceWall wall;
    TutorialLayer tutorial;
    std::array<CU_SkillPanel, SkillPanels> skills;
    std::array<CU_SkillDisabledPanel, SkillPanels> endedSkills;
    LineScale scale;

private:
    View leftMarker, rightMarker;
    eng::Point pickedAt;
};

} // namespace fight
