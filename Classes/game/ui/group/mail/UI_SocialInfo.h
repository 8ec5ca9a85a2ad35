#pragma once

#include "game/ui/kit/Single.h"

#include <vector>

class InviteInfo;

// Mail and chat.
class UI_SocialInfo : public Single<UI_SocialInfo> {
public:
    void showSocialInfo(int tab, int subTab);
    bool isLoaded() const;
    void onRefreshClub();
    void onRefreshMail();
    void onRefreshMailContent();
    void OnGetMailGift();
    void deleteGroupInviteMail(const std::vector<InviteInfo>& invitations);
    void closeSocialInfo();
};
