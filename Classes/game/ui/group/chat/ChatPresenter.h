#pragma once

#include "game/net/BasePresenter.h"

#include <cstdint>
#include <future>
#include <string>
#include <vector>

// The client of the chat server. The game goes on while it connects: requests answer 1 when they went out or
// wait for the connection.
class ChatPresenter : public BasePresenter<ChatPresenter> {
public:
    void Initialize() override { connection.reset(); }
    void Run(float dt);
    void ProcessCommand(const boost::shared_ptr<BaseResponse>& answer);

    int Connect2Chat();
    int Reconnect(bool);
    int Disconnect();
    bool IsOpening() const; // the server has said neither yes nor no so far

    int LoginChat(int serverId, const std::string& nick, int64_t groupId, const std::string& group,
                  const std::string& token, int post);
    int Chat(int64_t target, const std::string& text, int channel, const std::string& targetNick);
    int GetChatOfflineContent(int64_t senderId);
    int ChatOffline();

private:
    // A connection belongs to the thread that opens it, until it is taken out of here.
    using Opening = std::future<boost::shared_ptr<Connection>>;

    void takeOpened();
    template<class Command, class... Arguments> int send(const Arguments&... arguments);

    Opening opening;
    std::vector<Opening> givenUp; // to drop one before its end would mean to wait for it
    std::vector<boost::shared_ptr<BaseCommand>> waiting;

    int64_t playerId = 0; // for whom the connection was made
    float sincePing = 0;  // seconds
    bool pingOutstanding = false;
    bool loggedIn = false;
};
