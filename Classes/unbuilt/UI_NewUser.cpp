/*
 * Each step of the new user's story returns at once; neither callback looks at its result.
 */
#include "game/ui/UI_NewUser.h"

void UI_NewUser::playnewuser() {}
void UI_NewUser::playact3() {}
void UI_NewUser::playNextTalk() {}
void UI_NewUser::checkNameCallback(bool) {}
void UI_NewUser::newUserCallback(bool) {}
void UI_NewUser::fightEnd() {}
void UI_NewUser::closemenu() {}
