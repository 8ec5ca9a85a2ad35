/*
 * An exception that carries a type number and a message, which stays the thrower's own until
 * GetErrorMessage replaces it.
 */
#pragma once

#include <exception>
#include <string>
#include <utility>

// A misuse of the protocol.
class GameException : public std::exception {
public:
    // The values count on from 2 to 6, so one inserted in the middle would renumber those after
    // it.
    enum Type { BadParameter = 2, BadConfigFile, BadResponseFormat, CannotLogin, BadNetworking };

    explicit GameException(int type, std::string text = "") : type(type), message(std::move(text)) {}

    // Replaces the message by the type's own.
    virtual const std::string& GetErrorMessage() {
        // The type is a plain int, so numbers outside the enumeration can arrive and end in the
        // default.
        switch (type) {
        case BadParameter: return message = "Bad Parameter!";
        case BadConfigFile: return message = "Bad ConfigFile!";
        case BadResponseFormat: return message = " BadResponse Format!";
        case CannotLogin: return message = "Cannot Login!";
        case BadNetworking: return message = "Bad Networking!";
        default: return message = "Unknown Error!";
        }
    }

    int type;
    std::string message;
};
