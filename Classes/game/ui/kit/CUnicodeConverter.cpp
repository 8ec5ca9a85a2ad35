/*
 * Converts and prints text by way of code points: a reader takes one character from the input and
 * a writer puts it out in the other encoding. Two loops join such pairs, one into memory and one
 * to a file or stream. Both stop at the closing 0 and answer 0 at the first character that fails,
 * so an empty text answers 0 as well.
 */
#include "game/ui/kit/CUnicodeConverter.h"

#include <algorithm>
#include <array>

namespace {

constexpr int LongestUtf8 = 6;
constexpr uint8_t leadMarks[] = {0, 0x00, 0xC0, 0xE0, 0xF0, 0xF8, 0xFC}; // by the length of the character
// The first code that no longer fits that many bytes: 0x7F takes one byte, 0x80 takes two.
constexpr uint64_t beyond[] = {0, 0x80, 0x800, 0x10000, 0x200000, 0x4000000, 0x80000000};

int lengthByLead(uint8_t lead) {
    if (lead < 0x80) return 1;
    for (int length = 2; length <= LongestUtf8; ++length)
        if (lead >= leadMarks[length] && lead < (length < LongestUtf8 ? leadMarks[length + 1] : 0xFE))
            return length;
    // Bytes from 0x80 to 0xBF only continue a character, and 0xFE and 0xFF begin none.
    return 0;
}

// Converts a text character by character. A character is counted whole or not at all.
template<class From, class To> int convert(const From* from, To* to, size_t room,
                                           int (*read)(const From*, uint32_t&), int (*write)(uint32_t, To*)) {
    int total = 0;
    while (*from) {
        uint32_t code = 0;
        // The character is made here first, so its length is known before the output is touched.
        std::array<To, LongestUtf8> character;
        const int taken = read(from, code), made = taken ? write(code, character.data()) : 0;
        // The `>=` keeps a place for the closing 0: a room of 4 takes three units, and a fourth
        // fails. What was copied before a failure stays in the output without a closing 0.
        if (!made || (to && total + made >= int(room))) return 0;
        if (to) std::copy_n(character.begin(), made, to + total);
        total += made;
        from += taken;
    }
    if (to && room) to[total] = 0;
    // The closing 0 isn't counted, so a buffer sized by a counting run needs one more.
    return total;
}

int put(FILE* out, const char* bytes, int count) {
    // A partial write counts as a failure, which ends the loop in printAll.
    return int(fwrite(bytes, 1, size_t(count), out)) == count ? count : 0;
}
int put(std::ostream& out, const char* bytes, int count) { return out.write(bytes, count) ? count : 0; }

template<class Out> int printUtf8(Out& out, uint32_t code) {
    char bytes[LongestUtf8];
    return put(out, bytes, CUnicodeConverter::UCS4_To_UTF8(code, bytes));
}

template<class Out> int printUtf16(Out& out, uint32_t code, bool highFirst) {
    uint16_t units[2];
    const int count = CUnicodeConverter::UCS4_To_UTF16(code, units);
    char bytes[4];
    for (int i = 0; i < count; ++i) {
        // Shifting makes the order independent of the machine's own: 0x4E2D goes out as 4E 2D with
        // the high byte first, else as 2D 4E.
        bytes[2 * i] = char(highFirst ? units[i] >> 8 : units[i]);
        bytes[2 * i + 1] = char(highFirst ? units[i] : units[i] >> 8);
    }
    // Answers bytes, not units, unlike UCS4_To_UTF16.
    return put(out, bytes, count * 2);
}

template<class Text, class Print>
int printAll(const Text* text, int (*read)(const Text*, uint32_t&), Print print) {
    int total = 0;
    while (*text) {
        uint32_t code = 0;
        const int taken = read(text, code), written = taken ? print(code) : 0;
        // Characters printed before the failure have already gone out.
        if (!written) return 0;
        total += written;
        text += taken;
    }
    return total;
}

} // namespace

int CUnicodeConverter::UTF8_To_UCS4(const char* utf8, uint32_t& code) {
    const auto lead = uint8_t(*utf8);
    const int length = lengthByLead(lead);
    if (length < 2) {
        code = lead;
        return length;
    }
    // Strips the length mark from the lead. For E4 B8 AD the mask is 0x0F and leaves 4; the next
    // bytes add six bits each, giving 0x138 and then 0x4E2D.
    uint32_t value = lead & (0xFFu >> (length + 1));
    for (int i = 1; i < length; ++i) {
        const auto next = uint8_t(utf8[i]); // a text that ends too soon has its 0 here
        if ((next & 0xC0) != 0x80) return 0;
        value = value << 6 | (next & 0x3F);
    }
    code = value;
    return length;
}

// Takes the shortest form that holds the code and writes no closing 0. The caller's buffer must
// have room for six bytes.
int CUnicodeConverter::UCS4_To_UTF8(uint32_t code, char* utf8) {
    int length = 1;
    while (length <= LongestUtf8 && code >= beyond[length]) ++length;
    if (length > LongestUtf8) return 0;
    // Filled from the end, six bits at a time, so that what remains of the code belongs in the
    // lead: 0x4E2D gives AD, B8 and a remaining 4, which makes E4.
    for (int i = length - 1; i > 0; --i, code >>= 6) utf8[i] = char(0x80 | (code & 0x3F));
    utf8[0] = char(leadMarks[length] | code);
    return length;
}

int CUnicodeConverter::UTF16_To_UCS4(const uint16_t* utf16, uint32_t& code) {
    const uint16_t unit = utf16[0];
    if (unit < 0xD800 || unit > 0xDFFF) {
        code = unit;
        return 1;
    }
    // A second half can't come first, and a first half needs a second after it. A text that ends
    // between them fails here too, as its 0 is below 0xDC00.
    if (unit > 0xDBFF || utf16[1] < 0xDC00 || utf16[1] > 0xDFFF) return 0;
    // D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600.
    code = 0x10000 + ((unit & 0x3FFu) << 10) + (utf16[1] & 0x3FFu);
    return 2;
}

// The two planes of private characters at the end have no place in UTF-16 here.
int CUnicodeConverter::UCS4_To_UTF16(uint32_t code, uint16_t* utf16) {
    if (code > 0xEFFFF) return 0;
    if (code <= 0xFFFF) {
        utf16[0] = uint16_t(code);
        return 1;
    }
    // Subtracting 0x40 after the shift takes off the 0x10000 that the reader adds: 0x1F600 gives
    // 0x7D - 0x40 = 0x3D, thus D83D.
    utf16[0] = uint16_t(0xD800 + (code >> 10) - 0x40);
    utf16[1] = uint16_t(0xDC00 + (code & 0x3FF));
    return 2;
}

int CUnicodeConverter::UTF8Str_To_UTF16Str(const char* utf8, uint16_t* utf16, size_t room) {
    return convert(utf8, utf16, room, UTF8_To_UCS4, UCS4_To_UTF16);
}
int CUnicodeConverter::UTF16Str_To_UTF8Str(const uint16_t* utf16, char* utf8, size_t room) {
    return convert(utf16, utf8, room, UTF16_To_UCS4, UCS4_To_UTF8);
}

int CUnicodeConverter::Print_UTF8_By_UCS4(FILE* out, uint32_t code) { return printUtf8(out, code); }
int CUnicodeConverter::Print_UTF8_By_UCS4(std::ostream& out, uint32_t code) { return printUtf8(out, code); }
int CUnicodeConverter::Print_UTF16_By_UCS4(FILE* out, uint32_t code, bool highFirst) {
    return printUtf16(out, code, highFirst);
}
int CUnicodeConverter::Print_UTF16_By_UCS4(std::ostream& out, uint32_t code, bool highFirst) {
    return printUtf16(out, code, highFirst);
}
int CUnicodeConverter::Print_UTF8Str_By_UTF16Str(FILE* out, const uint16_t* utf16) {
    return printAll(utf16, UTF16_To_UCS4, [&](uint32_t code) { return printUtf8(out, code); });
}
int CUnicodeConverter::Print_UTF8Str_By_UTF16Str(std::ostream& out, const uint16_t* utf16) {
    return printAll(utf16, UTF16_To_UCS4, [&](uint32_t code) { return printUtf8(out, code); });
}
int CUnicodeConverter::Print_UTF16Str_By_UTF8Str(FILE* out, const char* utf8, bool highFirst) {
    return printAll(utf8, UTF8_To_UCS4, [&](uint32_t code) { return printUtf16(out, code, highFirst); });
}
int CUnicodeConverter::Print_UTF16Str_By_UTF8Str(std::ostream& out, const char* utf8, bool highFirst) {
    return printAll(utf8, UTF8_To_UCS4, [&](uint32_t code) { return printUtf16(out, code, highFirst); });
}
// The mark is printed like any other character, which makes it EF BB BF here and two bytes in
// UTF-16.
int CUnicodeConverter::Print_UTF8_BOM(FILE* out) { return printUtf8(out, 0xFEFF); }
int CUnicodeConverter::Print_UTF8_BOM(std::ostream& out) { return printUtf8(out, 0xFEFF); }
int CUnicodeConverter::Print_UTF16_BOM(FILE* out, bool highFirst) {
    return printUtf16(out, 0xFEFF, highFirst);
}
int CUnicodeConverter::Print_UTF16_BOM(std::ostream& out, bool highFirst) {
    return printUtf16(out, 0xFEFF, highFirst);
}
