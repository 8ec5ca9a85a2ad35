#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdio>
#include <ostream>

// Between UTF-8, UTF-16 and code points. Every operation answers how many bytes or units it read or wrote, 0
// when it can't. Without an output it only counts.
class CUnicodeConverter {
public:
    // One character.
    static int UTF8_To_UCS4(const char* utf8, uint32_t& code);
    static int UCS4_To_UTF8(uint32_t code, char* utf8);
    static int UTF16_To_UCS4(const uint16_t* utf16, uint32_t& code);
    static int UCS4_To_UTF16(uint32_t code, uint16_t* utf16);

    // Texts that end with 0. `room`: units or bytes of the output, the closing 0 included.
    static int UTF8Str_To_UTF16Str(const char* utf8, uint16_t* utf16, size_t room);
    static int UTF16Str_To_UTF8Str(const uint16_t* utf16, char* utf8, size_t room);

    // Write to a file or stream. UTF-16 goes with the high byte first when `highFirst`.
    static int Print_UTF8_By_UCS4(FILE* out, uint32_t code);
    static int Print_UTF8_By_UCS4(std::ostream& out, uint32_t code);
    static int Print_UTF16_By_UCS4(FILE* out, uint32_t code, bool highFirst);
    static int Print_UTF16_By_UCS4(std::ostream& out, uint32_t code, bool highFirst);
    static int Print_UTF8Str_By_UTF16Str(FILE* out, const uint16_t* utf16);
    static int Print_UTF8Str_By_UTF16Str(std::ostream& out, const uint16_t* utf16);
    static int Print_UTF16Str_By_UTF8Str(FILE* out, const char* utf8, bool highFirst);
    static int Print_UTF16Str_By_UTF8Str(std::ostream& out, const char* utf8, bool highFirst);
    static int Print_UTF8_BOM(FILE* out);
    static int Print_UTF8_BOM(std::ostream& out);
    static int Print_UTF16_BOM(FILE* out, bool highFirst);
    static int Print_UTF16_BOM(std::ostream& out, bool highFirst);
};
