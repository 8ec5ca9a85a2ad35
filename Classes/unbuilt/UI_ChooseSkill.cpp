/*
 * Closing the skill menu does nothing, whether or not it is open.
 */
#include "game/ui/officer/UI_ChooseSkill.h"

void UI_ChooseSkill::CloseChooseSkillMenu() {}
