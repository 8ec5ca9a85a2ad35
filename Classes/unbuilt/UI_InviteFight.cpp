/*
 * showMenu calls notBuiltYet(); label changes and spy report ids are ignored.
 */
#include "game/fight/campaign/UI_InviteFight.h"
#include "unbuilt/notBuiltYet.h"

void UI_InviteFight::showMenu() { notBuiltYet(); }
void UI_InviteFight::onLabelchanged(eng::Label*, int) {}
void UI_InviteFight::closeMenu() {}
void UI_InviteFight::showSpyReportArmy(int64_t) {}
