#pragma once

#include "game/net/BaseResponse.h"
#include "game/net/GameContext.h"

// The answer to the log-in.
class LoginResponse : public BaseResponse {
public:
    explicit LoginResponse(BaseResponse answer) : BaseResponse(std::move(answer)) {}

    bool HasError() const; // unless "ecode" is there and the number 0
    int GetErrorCode() const;
    // An empty record. When the server told its time, the GameContext takes the device's.
    boost::shared_ptr<GameContext::Player> GetPlayer() const;
};
