/*
 * Fills the bodies of the chat requests under short string keys. Each struct hands its command id
 * to PlayerCommand and adds its fields in the constructor, so an object is complete once built.
 * The offline and ping requests add no fields of their own.
 */
#pragma once

#include "game/net/BaseCommand.h"

// The requests to the chat server. A line of chat may also go to the game server.

struct LoginChatCommand : PlayerCommand {
    LoginChatCommand(int serverId, const std::string& nick, int64_t groupId, const std::string& group,
                     const std::string& token, int post)
        : PlayerCommand(cmd::LoginChat) {
        AddCommandBody("unick", nick);
        AddCommandBody("clubid", Json::Int64(groupId));
        AddCommandBody("cname", group);
        AddCommandBody("ctoken", token);
        AddCommandBody("sid", serverId);
        AddCommandBody("cpos", post);
    }
};

struct ChatCommand : PlayerCommand {
    // A whisper names its receiver in one way only. A target of 42 with nick "Bo" sends just cmtar
    // 42; target 0 with "Bo" sends ctnick; target 0 with an empty nick sends neither key.
    ChatCommand(const std::string& text, int64_t target, int channel, const std::string& targetNick)
        : PlayerCommand(cmd::Chat) {
        AddCommandBody("cmsg", text);
        AddCommandBody("cchan", channel);
        if (target > 0)
            AddCommandBody("cmtar", Json::Int64(target));
        else if (!targetNick.empty())
            AddCommandBody("ctnick", targetNick);
    }
};

struct GetOfflineChatContent : PlayerCommand {
    explicit GetOfflineChatContent(int64_t sender) : PlayerCommand(cmd::GetOfflineChatContent) {
        // The key sid carries a sender's 64-bit id here, but the server id in LoginChatCommand.
        AddCommandBody("sid", Json::Int64(sender));
    }
};

struct ChatOfflineCommand : PlayerCommand {
    ChatOfflineCommand() : PlayerCommand(cmd::ChatOffline) {}
};

struct ChatPingCommand : PlayerCommand {
    ChatPingCommand() : PlayerCommand(cmd::ChatPing) {}
};
