#pragma once

#include "game/ui/kit/Single.h"

// Choosing a skill for an officer.
class UI_ChooseSkill : public Single<UI_ChooseSkill> {
public:
    void CloseChooseSkillMenu();
};
