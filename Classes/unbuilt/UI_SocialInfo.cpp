/*
 * Asking for any tab and page shows the same notice. isLoaded() stays false, also after that, and
 * the refreshes need no screen.
 */
#include "game/ui/group/mail/UI_SocialInfo.h"

#include "game/data/InviteInfo.h"
#include "unbuilt/notBuiltYet.h"

void UI_SocialInfo::showSocialInfo(int, int) { notBuiltYet(); }
bool UI_SocialInfo::isLoaded() const { return false; }
void UI_SocialInfo::onRefreshClub() {}
void UI_SocialInfo::onRefreshMail() {}
void UI_SocialInfo::onRefreshMailContent() {}
void UI_SocialInfo::OnGetMailGift() {}
void UI_SocialInfo::deleteGroupInviteMail(const std::vector<InviteInfo>&) {}
void UI_SocialInfo::closeSocialInfo() {}
