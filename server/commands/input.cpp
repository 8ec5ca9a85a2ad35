/*
 * Reads members of a request and throws OutOfBounds at the first value that breaks its limits;
 * line, filled and prose share the walk through the characters in checked.
 */
#include "server/commands/input.h"

#include "base/utf8.h"
#include "game/data/formulas/names.h"

namespace server::input {

static std::string checked(JsonView member, size_t longest, bool manyLines) {
    const std::string text = member.text();
    for (std::string_view rest = text; !rest.empty();) {
        const utf8::Character next = utf8::take(rest);
        // longest is tested before it is counted down, so a text of exactly that length passes:
        // with 2, the third character meets 0 and throws.
        if (!longest-- || !(next.printable || (manyLines && next.bytes == "\n"))) throw OutOfBounds();
    }
    return text;
}

std::string line(JsonView member, size_t longest) { return checked(member, longest, false); }

std::string filled(JsonView member, size_t longest) {
    std::string text = line(member, longest);
    // An empty text has no such character either, so it is refused too.
    return text.find_first_not_of(' ') != text.npos ? text : throw OutOfBounds();
}

std::string name(JsonView member) {
    std::string text = member.text();
    return formulas::isName(text) ? text : throw OutOfBounds();
}

std::string prose(JsonView member, size_t longest) { return checked(member, longest, true); }

int64_t within(JsonView member, int64_t least, int64_t most) {
    const int64_t value = member.big();
    return value >= least && value <= most ? value : throw OutOfBounds();
}

} // namespace server::input
