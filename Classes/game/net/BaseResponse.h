#pragma once

#include <boost/shared_ptr.hpp>
#include <json/value.h>
#include <string_view>

// An answer, or a message that a server sends by itself.
class BaseResponse {
public:
    // False when the line is no answer. An answer that can't be decoded has the command number 0.
    bool Initialize(std::string_view line);
    // The same from the text that a line holds; false when it is no JSON.
    bool Read(std::string_view json);

    int GetCommandId() const;
    int GetCommandStatus() const; // 1 success, 2 failure
    const Json::Value& GetCommandBody() const;

private:
    Json::Value message;
};

namespace ResponseFactory {
// Null when the line is no answer.
boost::shared_ptr<BaseResponse> CreateResponse(std::string_view line);
} // namespace ResponseFactory
