/*
 * Chat calls return 0 at once without connecting, logging in or sending; Run is empty, so calling
 * it each frame delivers no messages from here.
 */
#include "game/ui/group/chat/ChatPresenter.h"

void ChatPresenter::Run(float) {}
int ChatPresenter::Connect2Chat() { return 0; }
int ChatPresenter::LoginChat(int, const std::string&, int64_t, const std::string&, const std::string&, int) {
    return 0;
}
int ChatPresenter::Disconnect() { return 0; }
int ChatPresenter::Reconnect(bool) { return 0; }
int ChatPresenter::ChatOffline() { return 0; }
int ChatPresenter::GetChatOfflineContent(int64_t) { return 0; }
int ChatPresenter::Chat(int64_t, const std::string&, int, const std::string&) { return 0; }
