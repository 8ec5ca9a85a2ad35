#pragma once

#include <boost/shared_ptr.hpp>
#include <json/value.h>
#include <string>
#include <string_view>
#include <vector>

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
    const Json::Value& GetResponseBody() const { return message; } // the whole message
    void SetResponseBody(const Json::Value& whole) { message = whole; }
    const std::string& ToString() const { return received; } // the line as it came

    bool CanBlockPipeline() const { return canBlockPipeline; }
    void SetCanBlockPipeline(bool can) { canBlockPipeline = can; }

private:
    Json::Value message;
    std::string received;
    bool canBlockPipeline = true;
};

// Appends what stands between the separators; empty fields don't count. They point into the text.
void splitString(std::string_view text, char separator, std::vector<std::string_view>& fields);

namespace ResponseFactory {
// Null when the line is no answer; a LoginResponse for the log-in.
boost::shared_ptr<BaseResponse> CreateResponse(std::string_view line);
} // namespace ResponseFactory
