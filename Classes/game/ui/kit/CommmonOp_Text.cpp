/*
 * Checks typed text, cuts and edits UTF-8 strings, and prints times. checkInputValidity() converts
 * the text to UTF-16 units, refuses what is empty or longer than the caller allows, then leaves
 * names to formulas::isName() and measures the rest against a Rule. Cutting works on the UTF-8
 * bytes themselves, from lead byte to lead byte. No call leaves state behind for the next.
 */
#include "engine/core/clock.h"
#include "game/data/formulas/names.h"
#include "game/ui/kit/CUnicodeConverter.h"
#include "game/ui/kit/CommmonOp.h"

#include <algorithm>
#include <cstdio>

namespace {

using Units = std::vector<uint16_t>;

// Empty also for what is no UTF-8.
Units toUtf16(const std::string& text) {
    // The first call only counts. The buffer has one unit more than that for the end mark, and
    // pop_back() drops it again, so a count of 0 gives an empty vector.
    const int count = CUnicodeConverter::UTF8Str_To_UTF16Str(text.c_str(), nullptr, 0);
    Units units(size_t(count) + 1);
    CUnicodeConverter::UTF8Str_To_UTF16Str(text.c_str(), units.data(), units.size());
    units.pop_back();
    return units;
}

bool isDigit(uint16_t c) { return c >= '0' && c <= '9'; }
// The six signs between Z and a are taken, too: names with them exist.
bool isLatin(uint16_t c) { return isDigit(c) || (c >= 'A' && c <= 'z'); }

// What a kind of typed text may hold, and how much of it.
struct Rule {
    bool (*allowed)(uint16_t) = nullptr;
    size_t min = 1, max = SIZE_MAX;
};
// Kinds without a case get the default rule, one unit or more of any sort, so only the caller's
// maxLength bounds them.
Rule ruleOf(int kind) {
    switch (kind) {
    case CommmonOp::PhoneNumber: return {isDigit, 11, 11};
    case CommmonOp::PasswordText: return {isLatin, 6, 18};
    case CommmonOp::AccountText: return {isLatin, 6, 12};
    default: return {};
    }
}

// The high bits of the lead byte tell the length: 0xE4 >> 4 is 0b1110, hence 3 bytes. 0 means that
// no character begins with this byte.
int lengthOfCharacter(uint8_t lead) {
    if (lead < 0x80) return 1;
    if (lead >> 5 == 0b110) return 2;
    if (lead >> 4 == 0b1110) return 3;
    return lead >> 3 == 0b11110 ? 4 : 0;
}

template<class... Numbers> std::string print(const char* format, Numbers... numbers) {
    char text[64];
    snprintf(text, sizeof text, format, numbers...);
    return text;
}

} // namespace

bool CommmonOp::checkInputValidity(const std::string& text, int kind, int maxLength) {
    const Units units = toUtf16(text);
    if (units.empty() || (maxLength && int(units.size()) > maxLength)) return false;
    if (kind == NickOrGroupName || kind == CityName) return formulas::isName(text);
    const Rule rule = ruleOf(kind);
    return units.size() >= rule.min && units.size() <= rule.max &&
           (!rule.allowed || std::all_of(units.begin(), units.end(), rule.allowed));
}

int CommmonOp::getRealCharacterNumInString(const std::string& text) {
    return CUnicodeConverter::UTF8Str_To_UTF16Str(text.c_str(), nullptr, 0);
}

std::string CommmonOp::utf8_substr(const std::string& text, unsigned long start, unsigned long count) {
    if (!count) return {};
    size_t from = std::string::npos;
    unsigned long characters = 0;
    // For "abcd", start 1 and count 2, `from` becomes 1 and character 3 ends the piece: "bc". If
    // the text ends first, the return below takes the rest, or nothing when `start` was not
    // reached.
    for (size_t at = 0; at < text.size(); ++characters) {
        if (characters == start) from = at;
        if (characters >= start && characters - start == count) return text.substr(from, at - from);
        const int length = lengthOfCharacter(uint8_t(text[at]));
        // With a length of 0 `at` would stand still and the loop would not end.
        if (!length) return {};
        at += size_t(length);
    }
    return from == std::string::npos ? "" : text.substr(from);
}

std::string CommmonOp::Trim(const std::string& text) {
    constexpr char blanks[] = " \t\r\n";
    const size_t from = text.find_first_not_of(blanks);
    return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

void CommmonOp::string_replace(std::string& text, const std::string& from, const std::string& to) {
    if (from.empty()) return;
    // The search goes on behind the inserted text; otherwise replacing "a" by "aa" would find its
    // own result for ever.
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

std::string CommmonOp::TimeToString(int64_t milliseconds, int format, bool) {
    const tm t = eng::clk::local(milliseconds / 1000);
    switch (format) {
    case 1: return print("%02d:%02d:%02d", t.tm_hour, t.tm_min, t.tm_sec);
    case 2: return print("%02d:%02d", t.tm_hour, t.tm_min);
    case 3: return print("%d-%d %02d:%02d:%02d", t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec);
    }
    return {};
}

std::string CommmonOp::LeftTimeToString(int64_t seconds) {
    seconds = std::max<int64_t>(seconds, 0);
    // Hours are not wrapped into days: 90000 seconds give "25:00:00".
    return print("%02lld:%02d:%02d", (long long)(seconds / 3600), int(seconds / 60 % 60), int(seconds % 60));
}
