/*
 * Incoming messages are dropped, not queued, so a later Show or ShowAll has none to display;
 * guideWidget returns null.
 */
#include "game/ui/group/chat/UI_Chat.h"

void UI_Chat::Show() {}
void UI_Chat::hide() {}
void UI_Chat::ReceiveMsg(const SocialChatMsgInfo&) {}
void UI_Chat::ShowMailRemind() {}
void UI_Chat::Update() {}
eng::Widget* UI_Chat::guideWidget(const std::string&) const { return nullptr; }
void UI_Chat::OnlyShowCheerMsg() {}
void UI_Chat::ShowAll() {}
