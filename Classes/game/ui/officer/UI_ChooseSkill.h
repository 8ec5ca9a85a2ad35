#pragma once

#include "game/ui/kit/PopUp.h"

// The skills that an officer can learn, and the five grades of one of them.
class UI_ChooseSkill : public PopUp<UI_ChooseSkill> {
public:
    enum Mode { Looking, Learning };

    void ShowChooseSkillMenu(int mode, int officerLevel);
    void ShowSkillInfo(int skillId); // the grades alone
    void CloseChooseSkillMenu();

    static std::vector<int> learnable(); // the first grade of each skill
    // On a card as "skill_card.json" has it.
    static void showHeading(View card, int skillId);
    static void showGrades(View card, int skillId, int officerLevel);

private:
    friend class Single<UI_ChooseSkill>;
    UI_ChooseSkill() : PopUp(&UI_ChooseSkill::CloseChooseSkillMenu, "ui_officerskill.json", 5500) {}
    void initcontrols() override { InitControls(); }
    void InitControls();
    void ShowSkillsByType(int type);
    void ShowChoosedSkill(int skillId);
    void ChooseSkillInfo(int skillId);
    void ChooseSure();

    Tabs tabs;
    Rows cells;
    int mode = Looking;
    int chosen = 0;
    int level = 1;
    bool infoOnly = false;
};
