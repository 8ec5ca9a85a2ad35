#pragma once

#include "game/net/CommandId.h"

#include <cstdint>
#include <json/value.h>
#include <string>
#include <vector>

// A request. Each has a class of its own, whose constructor fills the body.
class BaseCommand {
public:
    explicit BaseCommand(_CMD_ID id) : id(id) {}
    virtual ~BaseCommand() = default;

    void AddCommandBody(const char* key, const Json::Value& value) { body[key] = value; }
    // An empty list is written as null.
    template<class T> void AddCommandBody(const char* key, const std::vector<T>& list) {
        Json::Value array;
        for (const T& element : list) array.append(element);
        AddCommandBody(key, array);
    }

    _CMD_ID GetCommandId() const { return id; }
    void setMsgNO(int32_t number) { msgno = number; }
    // The request's line with a line feed.
    std::string ToString() const;

private:
    _CMD_ID id;
    int32_t msgno = 0;
    Json::Value body;
};

// A request of the player: its body names the player first.
class PlayerCommand : public BaseCommand {
public:
    explicit PlayerCommand(_CMD_ID id);
};
