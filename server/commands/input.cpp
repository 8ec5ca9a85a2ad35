#include "server/commands/input.h"

#include <boost/locale/utf.hpp>

namespace server::input {
namespace {

// Also the marks that break a line or turn the direction of all that follows.
bool isControl(uint32_t code) {
    return code < 0x20 || (code >= 0x7F && code < 0xA0) || (code >= 0x2028 && code <= 0x202E) ||
           (code >= 0x2066 && code <= 0x2069);
}

std::string checked(JsonView member, size_t longest, bool manyLines) {
    using namespace boost::locale::utf;
    const std::string text = member.text();
    size_t length = 0;
    for (auto at = text.begin(); at != text.end();) {
        const code_point code = utf_traits<char>::decode(at, text.end());
        const bool allowed = code == '\n' ? manyLines : is_valid_codepoint(code) && !isControl(code);
        if (!allowed || ++length > longest) throw OutOfBounds();
    }
    return text;
}

} // namespace

std::string line(JsonView member, size_t longest) { return checked(member, longest, false); }

std::string filled(JsonView member, size_t longest) {
    std::string text = line(member, longest);
    return text.find_first_not_of(' ') != text.npos ? text : throw OutOfBounds();
}

std::string prose(JsonView member, size_t longest) { return checked(member, longest, true); }

int64_t within(JsonView member, int64_t least, int64_t most) {
    const int64_t value = member.big();
    return value >= least && value <= most ? value : throw OutOfBounds();
}

} // namespace server::input
