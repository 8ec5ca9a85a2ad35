#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <vector>

class InviteInfo;
class UserClub;

// The card of a group.
class UI_Groupinfo : public Single<UI_Groupinfo> {
public:
    void showgroupmenubyid(int64_t groupId);
    void loadgroupmenu(const UserClub& group);
    void OnLoadMyGroupInfoOK();
    void onrefreshinvitelist(const std::vector<InviteInfo>& invitations);
    void closemenu();
};
