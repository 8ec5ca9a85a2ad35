#pragma once

#include <cstdint>
#include <string>

// One line of chat.
class SocialChatMsgInfo {
public:
    enum Channel { Backlog = 1, World, Group, Private, Cheer };
    static constexpr size_t LongestNick = 12; // that is shown whole

    struct Party {
        std::string nick;
        int64_t id = 0;
        std::string group;
        int64_t groupId = 0;
        int post = 0;
    };

    Party sender, receiver;
    int64_t time = 0; // milliseconds
    std::string text;
    std::string partner; // of a private talk: the nick that isn't the player's
    int channel = 0;
    bool old = false;  // said before the player came
    bool kept = false; // by the server, which gives it back after a log-in
    int64_t said = 0;  // milliseconds, by the server's clock

    bool isOwn() const;             // the player has said it himself
    std::string shownText() const;  // one line; of a shared report its description
    std::string tickerText() const; // with the sender's nick
};
