#pragma once

#include "game/net/BasePresenter.h"

#include <cstdint>
#include <string>

// The client of the chat server.
class ChatPresenter : public BasePresenter<ChatPresenter> {
public:
    void Run(float dt);
    int Connect2Chat();
    int LoginChat(int serverId, const std::string& nick, int64_t groupId, const std::string& group,
                  const std::string& token, int post);
    int Disconnect();
    int Reconnect(bool flag);
    int ChatOffline();
    int GetChatOfflineContent(int64_t playerId);
    int Chat(int64_t target, const std::string& text, int channel, const std::string& targetNick);
};
