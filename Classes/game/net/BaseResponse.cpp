/*
 * Reads the server's lines: the frame is split, its payload unpacked and parsed, and the result
 * kept as message, from which the getters take the id, status and body. ResponseFactory starts
 * this and turns a login answer into a LoginResponse. A decoded answer goes to the log unless its
 * body holds a secret.
 */
#include "game/net/BaseResponse.h"

#include "base/JsonView.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "game/net/BaseCommand.h"
#include "game/net/Encryptor.h"
#include "game/net/LoginResponse.h"

#include <boost/make_shared.hpp>
#include <charconv>

namespace {

int numberIn(std::string_view field) {
    int value = 0;
    // from_chars leaves value alone when it finds no number or one too big, so such a field gives
    // 0; "12ab" gives 12.
    std::from_chars(field.data(), field.data() + field.size(), value);
    return value;
}

// The log of some devices cuts long lines.
void logAnswer(const std::string& text) {
    if (text.size() < 15000) return eng::logLine("decoded response:%s", text.c_str());
    eng::logLine("decoded response is too long !!! ");
    // Pieces of 1024 characters: a text of 15000 makes 15 of them, the last 664 long.
    for (size_t at = 0; at < text.size(); at += 1024) eng::logLine("%.1024s", text.c_str() + at);
    eng::logLine("decoded response is too long ,and print over!!! ");
}

void logStrayLine(const std::string& line) {
    Json::Value plain;
    parseJson(line, plain);
    if (!holdsSecret(JsonView(plain)["CMD_BODY"].raw())) logAnswer(line);
}

} // namespace

// Empty fields are dropped, so the leading "!" of an answer adds none and "!9!7!0!abc" gives four.
// The fields are views and last no longer than the text behind them.
void splitString(std::string_view text, char separator, std::vector<std::string_view>& fields) {
    while (!text.empty()) {
        const std::string_view field = text.substr(0, text.find(separator));
        // The last field has no separator behind it, so without the minimum one character too many
        // would be removed.
        text.remove_prefix(std::min(field.size() + 1, text.size()));
        if (!field.empty()) fields.push_back(field);
    }
}

// "!" unpacked length "!" packed length "!" unused number "!" payload
bool BaseResponse::Initialize(std::string_view line) {
    if (line.empty()) return false;
    received = line;
    if (line.front() != '!') {
        logStrayLine(received);
        return false;
    }
    std::vector<std::string_view> fields;
    splitString(line, '!', fields);
    if (fields.size() != 4) return false;
    const std::string text =
        Encryptor::GetInstance().B64EncCompress_Decode(fields[3], numberIn(fields[0]), numberIn(fields[1]));
    if (!Read(text))
        eng::logLine("an answer of %zu bytes can't be decoded", line.size());
    else if (!holdsSecret(GetCommandBody()))
        logAnswer(text);
    // An answer that can't be decoded still counts as one; false is for empty lines and those not
    // in the frame's shape.
    return true;
}

bool BaseResponse::Read(std::string_view json) { return parseJson(json, message); }

int BaseResponse::GetCommandId() const { return JsonView(message)["CMD_ID"].integer(); }

int BaseResponse::GetCommandStatus() const { return JsonView(message)["CMD_STATUS"].integer(); }

const Json::Value& BaseResponse::GetCommandBody() const { return JsonView(message)["CMD_BODY"].raw(); }

bool LoginResponse::HasError() const {
    const Json::Value& code = JsonView(GetCommandBody())["ecode"].raw();
    // A missing ecode is an error, and so is one that isn't a whole number.
    return !code.isInt() || code.asInt() != 0;
}

int LoginResponse::GetErrorCode() const { return JsonView(GetCommandBody())["ecode"].integer(); }

boost::shared_ptr<GameContext::Player> LoginResponse::GetPlayer() const {
    const Json::Value& serverTime = JsonView(GetCommandBody())["SERVER_TIME"].raw();
    if (serverTime.isString() && !serverTime.asString().empty()) {
        const time_t now = eng::clk::sec();
        std::tm local{};
        localtime_r(&now, &local);
        GameContext::GetInstance().SetServerTime(local);
    }
    return boost::make_shared<GameContext::Player>();
}

boost::shared_ptr<BaseResponse> ResponseFactory::CreateResponse(std::string_view line) {
    const auto answer = boost::make_shared<BaseResponse>();
    if (!answer->Initialize(line)) return nullptr;
    // The login answer takes over the parsed message, so the line isn't read twice.
    if (answer->GetCommandId() == cmd::Login) return boost::make_shared<LoginResponse>(std::move(*answer));
    return answer;
}
