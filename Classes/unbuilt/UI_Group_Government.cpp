/*
 * Club refreshes and the three next-entry calls keep no position, so calling them repeatedly
 * advances nothing.
 */
#include "game/ui/group/UI_Group_Government.h"

void UI_Group_Government::onRefreshClub() {}
void UI_Group_Government::nextinvite() {}
void UI_Group_Government::nexttongmeng() {}
void UI_Group_Government::nextdidui() {}
void UI_Group_Government::showjuntuanxinxi() {}
void UI_Group_Government::closeGovernment() {}
