/*
 * Conversion and print calls that do no work: `return {}` on an int result gives 0, so callers get
 * 0 for any input. Pointers and streams are never touched, which means null arguments are not
 * dereferenced here.
 */
#include "game/ui/CUnicodeConverter.h"

// The output reference keeps whatever value the caller had in it, so read it only if it was set
// beforehand.
int CUnicodeConverter::UTF8_To_UCS4(const char*, uint32_t&) { return {}; }
int CUnicodeConverter::UCS4_To_UTF8(uint32_t, char*) { return {}; }
int CUnicodeConverter::UTF16_To_UCS4(const uint16_t*, uint32_t&) { return {}; }
int CUnicodeConverter::UCS4_To_UTF16(uint32_t, uint16_t*) { return {}; }
// Nothing is written to the buffer, not even a terminating zero, whatever size is passed.
int CUnicodeConverter::UTF8Str_To_UTF16Str(const char*, uint16_t*, size_t) { return {}; }
int CUnicodeConverter::UTF16Str_To_UTF8Str(const uint16_t*, char*, size_t) { return {}; }
int CUnicodeConverter::Print_UTF8_By_UCS4(FILE*, uint32_t) { return {}; }
int CUnicodeConverter::Print_UTF8_By_UCS4(std::ostream&, uint32_t) { return {}; }
int CUnicodeConverter::Print_UTF16_By_UCS4(FILE*, uint32_t, bool) { return {}; }
int CUnicodeConverter::Print_UTF16_By_UCS4(std::ostream&, uint32_t, bool) { return {}; }
int CUnicodeConverter::Print_UTF8Str_By_UTF16Str(FILE*, const uint16_t*) { return {}; }
int CUnicodeConverter::Print_UTF8Str_By_UTF16Str(std::ostream&, const uint16_t*) { return {}; }
int CUnicodeConverter::Print_UTF16Str_By_UTF8Str(FILE*, const char*, bool) { return {}; }
int CUnicodeConverter::Print_UTF16Str_By_UTF8Str(std::ostream&, const char*, bool) { return {}; }
int CUnicodeConverter::Print_UTF8_BOM(FILE*) { return {}; }
int CUnicodeConverter::Print_UTF8_BOM(std::ostream&) { return {}; }
int CUnicodeConverter::Print_UTF16_BOM(FILE*, bool) { return {}; }
int CUnicodeConverter::Print_UTF16_BOM(std::ostream&, bool) { return {}; }
