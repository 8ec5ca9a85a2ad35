#pragma once

#include "game/net/BasePresenter.h"

#include <cstdint>
#include <string>

// The client of the chat server. Requests answer 1 when they went out or wait for the connection.
class ChatPresenter : public BasePresenter<ChatPresenter> {
public:
    void Initialize() override { connection.reset(); }
    void Run(float dt);
    void ProcessCommand(const boost::shared_ptr<BaseResponse>& answer);

    int Connect2Chat();
    int Reconnect(bool);
    int Disconnect();

    int LoginChat(int serverId, const std::string& nick, int64_t groupId, const std::string& group,
                  const std::string& token, int post);
    int Chat(int64_t target, const std::string& text, int channel, const std::string& targetNick);
    int GetChatOfflineContent(int64_t senderId);
    int ChatOffline();

private:
    template<class Command, class... Arguments> int send(const Arguments&... arguments);

    int64_t playerId = 0; // for whom the connection was made
    float sincePing = 0;  // seconds
    bool pingOutstanding = false;
    bool loggedIn = false;
    bool isOpening = false;
};
