#include "game/net/BaseResponse.h"

#include "base/JsonView.h"
#include "engine/core/log.h"
#include "game/net/BaseCommand.h"
#include "game/net/Encryptor.h"

#include <boost/make_shared.hpp>
#include <charconv>

namespace {

// "!" unpacked length "!" packed length "!" unused number "!" payload; empty fields don't count.
struct Frame {
    std::string_view fields[4];
    size_t count = 0;

    explicit Frame(std::string_view line) {
        while (!line.empty()) {
            const std::string_view field = line.substr(0, line.find('!'));
            line.remove_prefix(std::min(field.size() + 1, line.size()));
            if (field.empty()) continue;
            if (count < 4) fields[count] = field;
            ++count;
        }
    }
    int number(size_t field) const {
        int value = 0;
        std::from_chars(fields[field].data(), fields[field].data() + fields[field].size(), value);
        return value;
    }
};

// The log of some devices cuts long lines.
void logAnswer(const std::string& text) {
    if (text.size() < 15000) return eng::logLine("decoded response:%s", text.c_str());
    eng::logLine("decoded response is too long !!! ");
    for (size_t at = 0; at < text.size(); at += 1024) eng::logLine("%.1024s", text.c_str() + at);
    eng::logLine("decoded response is too long ,and print over!!! ");
}

} // namespace

bool BaseResponse::Initialize(std::string_view line) {
    if (line.empty() || line.front() != '!') return false;
    const Frame frame(line);
    if (frame.count != 4) return false;
    const std::string text =
        Encryptor::GetInstance().B64EncCompress_Decode(frame.fields[3], frame.number(0), frame.number(1));
    if (!Read(text))
        eng::logLine("an answer of %zu bytes can't be decoded", line.size());
    else if (!holdsSecret(GetCommandBody()))
        logAnswer(text);
    return true;
}

bool BaseResponse::Read(std::string_view json) { return parseJson(json, message); }

int BaseResponse::GetCommandId() const { return JsonView(message)["CMD_ID"].integer(); }

int BaseResponse::GetCommandStatus() const { return JsonView(message)["CMD_STATUS"].integer(); }

const Json::Value& BaseResponse::GetCommandBody() const { return JsonView(message)["CMD_BODY"].raw(); }

boost::shared_ptr<BaseResponse> ResponseFactory::CreateResponse(std::string_view line) {
    const auto answer = boost::make_shared<BaseResponse>();
    return answer->Initialize(line) ? answer : nullptr;
}
