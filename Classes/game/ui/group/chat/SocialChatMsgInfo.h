#pragma once

#include <cstdint>
#include <string>

// One line of chat.
class SocialChatMsgInfo {
public:
    std::string nick;
    int64_t id = 0;
    std::string group;
    int64_t groupId = 0;
    int post = 0;
    std::string toNick;
    int64_t toId = 0;
    std::string toGroup;
    int64_t toGroupId = 0;
    int toPost = 0;
    int64_t time = 0;
    std::string text, otherText;
    int channel = 0; // 1 and 2 world, 3 group, 4 private, 5 cheer line
    bool old = false;
};
