#pragma once

#include "game/net/CommandId.h"

#include <cstdint>
#include <json/value.h>
#include <string>
#include <vector>

// A request. Each has a class of its own, whose constructor fills the body.
class BaseCommand {
public:
    explicit BaseCommand(_CMD_ID id);
    virtual ~BaseCommand() = default;

    _CMD_ID GetCommandId() const { return id; }
    void SetCommandId(_CMD_ID number) { id = number; }
    void SetPlayerId(int64_t player) { AddCommandBody("PLAYER_ID", player); }
    void setMsgNO(int32_t number) { msgno = number; }
    // The request's line with its line feed.
    std::string ToString() const;

    // False for what comes often and is soon out of date. The connection treats all requests alike.
    bool canResend, canBlockPipeline;

protected:
    void AddCommandBody(const char* key, const Json::Value& value) { body[key] = value; }
    // An empty list is written as null.
    template<class T> void AddCommandBody(const char* key, const std::vector<T>& list) {
        Json::Value& array = body[key] = Json::Value();
        for (const T& element : list) array.append(element);
    }
    void AddPlayerId();

private:
    _CMD_ID id;
    int32_t msgno = 0;
    Json::Value body;
};

// A request of the player, whom its body names.
class PlayerCommand : public BaseCommand {
public:
    explicit PlayerCommand(_CMD_ID id) : BaseCommand(id) { AddPlayerId(); }
};

// Phone numbers, passwords, tokens, codes and purchases stay out of the log.
bool holdsSecret(const Json::Value& body);
