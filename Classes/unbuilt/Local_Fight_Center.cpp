/*
 * Ends the local fight at once by calling fightEnd on the UI_NewUser singleton.
 */
#include "game/fight/model/Local_Fight_Center.h"

#include "game/ui/start/UI_NewUser.h"

void Local_Fight_Center::initiallocalfight(int, int) { UI_NewUser::getInstance()->fightEnd(); }
