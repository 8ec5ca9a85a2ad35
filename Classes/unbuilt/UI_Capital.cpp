/*
 * showCapital calls notBuiltYet(); the club, log and donation refreshes leave the screen as it
 * was.
 */
#include "game/ui/group/UI_Capital.h"
#include "unbuilt/notBuiltYet.h"

void UI_Capital::showCapital() { notBuiltYet(); }
void UI_Capital::onRefreshClub() {}
void UI_Capital::onRefreshOtherGroup() {}
void UI_Capital::onRefreshBatlog() {}
void UI_Capital::onChangedDonateReso() {}
void UI_Capital::closeCapital() {}
