/*
 * Decides which signs a name may hold and whether two names could be confused. isName walks the
 * UTF-8 text sign by sign, while looksLike reduces both names to a likeness and compares those.
 * The steps of that reduction build on each other, so their order matters.
 */
#include "game/data/formulas/names.h"

#include "base/utf8.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>

namespace formulas {
namespace {

struct Signs {
    char32_t first, last;

    bool contain(char32_t sign) const { return sign >= first && sign <= last; }
};
constexpr Signs Arabic{0x0600, 0x06FF}, BetweenZAndA{'[', '`'};
constexpr Signs LettersAndDigits[] = {
    {'0', '9'},
    {'A', 'Z'},
    {'a', 'z'},
    {0x4E00, 0x9FA5}, // Han
    // Arabic without its marks, and without what only lengthens a letter
    {0x0621, 0x063A},
    {0x0641, 0x064A},
    {0x0660, 0x0669},
    {0x066E, 0x066F},
    {0x0679, 0x06BF},
    {0x06C6, 0x06C8},
    {0x06CB, 0x06CC},
    {0x06CE, 0x06CE},
    {0x06D0, 0x06D0},
    {0x06D5, 0x06D5},
    {0x06F0, 0x06F9},
};

bool isLetterOrDigit(char32_t sign) {
    return std::ranges::any_of(LettersAndDigits, [=](const Signs& signs) { return signs.contain(sign); });
}

// Those that look alike stand together.
constexpr std::u32string_view Twins =
    U" o0\u0647\u06BE\u06D5\u0665\u06F5 il1\u0627\u0661\u06F1 v\u0667\u06F7 \u0668\u06F8 \u0660\u06F0"
    U" \u0662\u06F2 \u0663\u06F3 \u0664\u06F4 \u0666\u06F6 \u0669\u06F9 \u0641\u06A7 \u0643\u06A9\u06AA"
    U" \u0649\u064A\u066E\u06BA\u06CC \u0679\u06BB \u062B\u067E\u06BD \u067B\u06D0 \u066F\u06A1 \u06A4\u06A8"
    U" \\丶 己已巳 日曰 未末 口囗 土士 併倂 値值 啓啟 塡填 墫壿 媯嬀 帡帲 戶戸 晚晩 朌肦 朏胐 朐胊 朓脁 朘脧"
    U" 朣膧 杮柿 榝樧 溈潙 研硏 絕絶 胼腁 蒍蔿 蘷虁 訮詽 讆讏 豜豣 赿趆 跥跺 躗躛 軿輧 郎郞 鎭鎮 隷隸 鹂鹃 "
    U"黑黒 ";

char32_t firstTwin(char32_t sign) {
    const size_t at = Twins.find(sign);
    // A group's first sign follows the nearest space to the left, so '1' becomes 'i'. The leading
    // space in Twins makes sure that rfind finds one.
    return at == Twins.npos ? sign : Twins[Twins.rfind(U' ', at) + 1];
}

std::u32string likeness(std::string_view name) {
    std::u32string seen;
    while (!name.empty()) {
        char32_t sign = utf8::take(name).code;
        if (sign >= 'A' && sign <= 'Z') sign += 'a' - 'A'; // a heading is all in capitals
        if (isNameSign(sign) && sign != '`') seen += sign;
    }
    // What runs from the right can stand on either side of the rest.
    std::stable_partition(seen.begin(), seen.end(), [](char32_t sign) { return Arabic.contain(sign); });
    // Twins are merged only after the partition, which could no longer tell an Arabic sign that
    // had become 'o'.
    std::ranges::transform(seen, seen.begin(), firstTwin);
    // Pairs come last, when capitals are already small, so that "RN" ends as "m" too.
    boost::replace_all(seen, U"rn", U"m");
    boost::replace_all(seen, U"vv", U"w");
    return seen;
}

} // namespace

bool isNameSign(char32_t sign) { return isLetterOrDigit(sign) || BetweenZAndA.contain(sign); }

bool isName(std::string_view text) {
    size_t length = 0;
    bool seen = false;
    while (!text.empty()) {
        const char32_t sign = utf8::take(text).code;
        // Signs are counted, not bytes: six Han signs take 18 bytes and still fit.
        if (!isNameSign(sign) || ++length > LongestName) return false;
        // A name such as "___" has no letter or digit and is refused, as is an empty one.
        seen |= isLetterOrDigit(sign);
    }
    return seen;
}

bool looksLike(std::string_view name, std::string_view other) { return likeness(name) == likeness(other); }

} // namespace formulas
