#pragma once

#include "game/ui/kit/PopUp.h"

class InviteInfo;
class UserClub;

// The card of a group, with what the player can do about it: join it, or deal with it for his own.
class UI_Groupinfo : public PopUp<UI_Groupinfo> {
public:
    void showgroupmenubyid(int64_t id);
    void closemenu();
    void OnLoadMyGroupInfoOK(); // the own group comes first, then the shown one
    void loadgroupmenu(const UserClub& group);
    void onrefreshinvitelist(const std::vector<InviteInfo>& invitations);
    void onNegotiated() const; // says what has come of it

    // The id of an open request of this kind between the own group and the shown one, or 0.
    int64_t isInInvited(int kind) const; // theirs
    int64_t isInInvite(int kind) const;  // ours

    static void showFacts(View card, const UserClub& group); // also on a copy of its layout

private:
    friend class Single<UI_Groupinfo>;
    UI_Groupinfo() : PopUp("ui_gdinfo.json", 15000) {}
    void initcontrols() override;
    void showDiplomacy(const UserClub& own);
    bool isEnemy() const;
    void reply(int answer, int screen);
    void negotiate(int step, int64_t with);

    int64_t groupId = 0;
    std::string groupName;
    int lastStep = 0;         // of diplomacy
    int64_t invitationId = 0; // that the buttons answer
};
