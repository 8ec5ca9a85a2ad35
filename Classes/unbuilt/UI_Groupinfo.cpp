/*
 * Opening a group by id calls notBuiltYet(); a UserClub or invite list passed in is neither read
 * nor copied.
 */
#include "game/ui/group/UI_Groupinfo.h"

#include "game/data/InviteInfo.h"
#include "unbuilt/notBuiltYet.h"

void UI_Groupinfo::showgroupmenubyid(int64_t) { notBuiltYet(); }
void UI_Groupinfo::loadgroupmenu(const UserClub&) {}
void UI_Groupinfo::OnLoadMyGroupInfoOK() {}
void UI_Groupinfo::onrefreshinvitelist(const std::vector<InviteInfo>&) {}
void UI_Groupinfo::closemenu() {}
