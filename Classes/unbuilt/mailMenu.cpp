/*
 * Shows no mail and no group; the handlers for sending, joining and refreshing do nothing.
 */
#include "game/ui/group/mail/mailMenu.h"

void mailMenu::onShowDetail() {}
void mailMenu::onSendOK() {}
void mailMenu::onJoinClub() {}
void mailMenu::onRefreshGroupInvite() {}
void mailMenu::showgroup() {}
void mailMenu::showgroupmail() {}
void mailMenu::closeMailMenu() {}
