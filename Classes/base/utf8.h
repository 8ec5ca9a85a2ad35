#pragma once

#include <boost/locale/utf.hpp>
#include <string_view>

// Reads a text from outside character by character.
namespace utf8 {

struct Character {
    char32_t code;
    std::string_view bytes;
    // Not what is no UTF-8, nor control characters, nor marks that break a line or turn its direction.
    bool printable;
};

// The first character of a text that isn't empty, which loses it.
inline Character take(std::string_view& text) {
    using namespace boost::locale::utf;
    auto end = text.begin();
    const code_point code = utf_traits<char>::decode(end, text.end());
    const bool control = code < 0x20 || (code >= 0x7F && code < 0xA0) || (code >= 0x2028 && code <= 0x202E) ||
                         (code >= 0x2066 && code <= 0x2069);
    const std::string_view bytes(text.begin(), is_valid_codepoint(code) ? end : text.begin() + 1);
    text.remove_prefix(bytes.size());
    return {code, bytes, is_valid_codepoint(code) && !control};
}

} // namespace utf8
