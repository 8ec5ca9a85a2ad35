/*
 * beginbattle calls notBuiltYet() for any number; the later steps, from dialogue to ending, are
 * empty and do not call one another.
 */
#include "game/fight/campaign/UI_Battle.h"
#include "unbuilt/notBuiltYet.h"

void UI_Battle::beginbattle(int) { notBuiltYet(); }
void UI_Battle::startbattlefight() {}
void UI_Battle::showDialogue() {}
void UI_Battle::closebattlelayout() {}
void UI_Battle::finishBattleFight(bool) {}
void UI_Battle::showBattleEnding() {}
void UI_Battle::wingame() {}
void UI_Battle::refresh() {}
