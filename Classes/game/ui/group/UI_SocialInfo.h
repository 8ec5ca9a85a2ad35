/*
 * Declares the calls by which other screens and the handlers of answers open, refresh and close
 * the mail and chat screen.
 */
#pragma once

#include "game/ui/Single.h"

#include <cstdint>
#include <vector>

// Mail and chat.
class UI_SocialInfo : public Single<UI_SocialInfo> {
public:
    void showSocialInfo(int tab, int subTab);
    bool isLoaded() const;
    void onRefreshClub();
    void onRefreshMail();
    void onRefreshMailContent();
    void OnGetMailGift();
    void deleteGroupInviteMail(const std::vector<int64_t>& invitationIds);
    void closeSocialInfo();
};
