#pragma once

#include "game/ui/kit/Screen.h"

class InviteInfo;
class UserClub;

// The card of a group, with what the player can do about it: join it, or deal with it for his own.
class UI_Groupinfo : public Single<UI_Groupinfo>, public Screen {
public:
    void showgroupmenubyid(int64_t id);
    void closemenu();
    void OnLoadMyGroupInfoOK(); // the own group comes first, then the shown one
    void loadgroupmenu(const UserClub& group);
    void onrefreshinvitelist(const std::vector<InviteInfo>& invitations);

    static void showFacts(View card, const UserClub& group); // also on a copy of its layout

private:
    friend class Single<UI_Groupinfo>;
    UI_Groupinfo() : Screen("ui_gdinfo.json", 15000) {}
    void initcontrols() override;
    void showDiplomacy(const UserClub& own);
    bool isEnemy() const;
    int64_t isInInvited(int kind) const; // the id of such a request from the shown group, or 0
    void reply(int answer, int screen);
    void negotiate(int step, int64_t with);

    int64_t groupId = 0;
    int64_t invitationId = 0; // that the buttons answer
};
