#pragma once

#include "game/fight/model/FightReport.h"
#include "game/ui/kit/View.h"

#include <array>

// An officer's skill as the battle shows it.
struct fightSkill {
    int id = 0;
    std::string name, description, picture;
    int turns = 0;
};

struct fightOfficerInfo {
    std::string name, head; // the picture's file
};

// The small panels of the battle screen. Each finds its widgets below the panel root, or on the field.
namespace fight {

struct CU_Officer {
    CU_Officer() = default;
    CU_Officer(View topPanel, int place);
    void show(const ReportOfficerinfo& officer);

    View view;
    fightOfficerInfo info;
};

struct CU_TurnPanel {
    void Load(View topPanel) { label = (view = topPanel[100040])[100041]; }
    void showTurn(int turn) const;

    View view, label;
};

struct CU_CommanderIDPanelLeft {
    void Load(View topPanel) { label = (view = topPanel[100044])[100045]; }
    View view, label;
};
struct CU_CommanderIDPanelRight {
    void Load(View topPanel) { label = (view = topPanel[100046])[100047]; }
    View view, label;
};

struct CU_Toppanel {
    static constexpr int OfficersASide = 3;

    void Load(View root);
    void showOfficers(const std::vector<ReportOfficerinfo>& all); // the first three of each side
    void flashTurn() const;

    View view, exit, flash;
    CU_TurnPanel turn;
    CU_CommanderIDPanelLeft attacker;
    CU_CommanderIDPanelRight defender;
    std::array<CU_Officer, 2 * OfficersASide> officers;
};

// They end the battle for diamonds.
struct CU_LeftRetreat {
    void Load(View root) { button = root[100032]; }
    View button;
};
struct CU_RightRetreat {
    void Load(View root) { button = root[100036]; }
    View button;
};

// The buttons of a replay.
struct CU_ReportCommandpanel {
    void Load(View root);
    View view, lastTurn, forward, nextTurn, back;
};

// The orders for the picked army. The two moves lie as on the screen: left and right.
struct CommandPanel {
    void Load(View root);
    void face(bool attacker);             // which of the moves is the advance
    void offerLaunch(bool offered) const; // any army but a carrier would lose its turn by it
    View buttonOf(int command) const;
    int commandOf(View button) const; // 0 for another widget
    void SetHighLight(View button) const;

    View view, standBy, left, right, launch, confirm;
    bool attacker = true;
};

struct DistanceRuler {
    void Load(View root) { view = root[1600]; }
    void SetupRuler(float x0, float xD, int distance) const;

    View view;
};

// How far the picked army shoots.
struct RangeLine {
    void Load(View field);
    void ShowRange(eng::Point start, float endX, bool attacker) const;
    View band() const { return left.shown() ? left : right; }

    View view, left, right;
};

// Tells of a skill that begins to work: it flies through from the left.
struct CU_SkillPanel {
    CU_SkillPanel() = default;
    explicit CU_SkillPanel(View root);
    CU_SkillPanel GetSelfClone() const { return CU_SkillPanel(view.parent()); }
    void show(const fightSkill& skill) const;
    void PlayAnimation(float delay) const;

    View view;
};

// Tells of one that has ended: it rises from the lower edge.
struct CU_SkillDisabledPanel {
    CU_SkillDisabledPanel() = default;
    explicit CU_SkillDisabledPanel(View root);
    CU_SkillDisabledPanel GetSelfClone() const { return CU_SkillDisabledPanel(view.parent()); }
    void PlayAnimation(const std::string& words, float delay) const;

    View view;
};

// The adviser of the tutorial battle, and the shade round what he speaks of.
struct TutorialLayer {
    void Load(View root);
    void SetDialogue(eng::Point at, const std::string& words, bool showMark) const;
    void SetSpaceFor(View widget, eng::Point margin) const;

    View view, dialogue;
    View shades[8];
};

// A text of the table "battle" with `value` in place of its "%d" or "%s".
std::string battleText(const std::string& key, const std::string& value = "");

} // namespace fight
