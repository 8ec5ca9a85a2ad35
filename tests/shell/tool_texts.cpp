/*
 * Holds the text helpers against fixed expectations, calling them directly without a shell. Typed
 * text, cuts and times are compared case by case, while the converter has to carry a long range of
 * characters to UTF-16 and back. Lengths count characters in CommmonOp, where some weigh two, but
 * bytes or 16-bit units in CUnicodeConverter.
 */
#include "engine/core/clock.h"
#include "game/ui/kit/CUnicodeConverter.h"
#include "game/ui/kit/CommmonOp.h"

#include <gtest/gtest.h>
#include <sstream>

TEST(Texts, TypedTextIsJudgedByItsKind) {
    using Op = CommmonOp;
    const std::string longText(5000, 'a');
    struct Case {
        std::string text;
        int kind, max;
        bool good;
    };
    // FreeText takes 5000 letters with a max of 0, so the limit isn't applied to it, yet it
    // refuses empty and broken text. A name of at most 6 may be 司令官 but not the 7 letters of
    // Marlowe; a phone number passes with 11 digits and fails with 10.
    for (const Case& c : {Case{"", Op::FreeText, 0, false},
                          {"Ada_1", Op::NickOrGroupName, 6, true},
                          {"Ada 1", Op::NickOrGroupName, 6, false},
                          {"Marlowe", Op::NickOrGroupName, 6, false},
                          {"司令官", Op::CityName, 6, true},
                          {"مدينة", Op::CityName, 6, true},
                          {"\xe5\x8f", Op::FreeText, 0, false}, // half a character
                          {"abc", Op::AccountText, 12, false},
                          {"abcdef123456", Op::AccountText, 12, true},
                          {"abcdef", Op::PasswordText, 16, true},
                          {"abc-def", Op::PasswordText, 16, false},
                          {"13800138000", Op::PhoneNumber, 0, true},
                          {"1380013800", Op::PhoneNumber, 0, false},
                          {"Greetings!", Op::NotEmpty, 20, true},
                          {"🎖🎖🎖", Op::BoundedText, 5, false}, // each counts twice
                          {longText, Op::FreeText, 0, true},
                          {longText, Op::BoundedText, 4999, false}})
        EXPECT_EQ(Op::checkInputValidity(c.text, c.kind, c.max), c.good)
            << c.text.substr(0, 20) << " " << c.kind;
    EXPECT_EQ(Op::getRealCharacterNumInString("a司🎖"), 4);
}

TEST(Texts, CutTrimAndReplace) {
    const std::string three = "司令官";
    // Positions count characters, not the three bytes that each takes here. A start behind the end
    // gives an empty text, and so does a damaged byte.
    EXPECT_EQ(CommmonOp::utf8_substr(three, 0, 2), "司令");
    EXPECT_EQ(CommmonOp::utf8_substr(three, 1, std::string::npos), "令官");
    EXPECT_EQ(CommmonOp::utf8_substr(three, 5, 1), "");
    EXPECT_EQ(CommmonOp::utf8_substr("a\x80z", 0, 3), "");
    EXPECT_EQ(CommmonOp::Trim("\t a b \r\n"), "a b");
    EXPECT_EQ(CommmonOp::Trim(" \n"), "");
    std::string text = "%d of %d";
    CommmonOp::string_replace(text, "%d", "%d%d"); // goes on behind what it put in
    EXPECT_EQ(text, "%d%d of %d%d");
}

TEST(Texts, Times) {
    EXPECT_EQ(CommmonOp::LeftTimeToString(3725), "01:02:05");
    EXPECT_EQ(CommmonOp::LeftTimeToString(360000), "100:00:00");
    EXPECT_EQ(CommmonOp::LeftTimeToString(-1), "00:00:00");
    tm time{};
    time.tm_year = 126, time.tm_mon = 2, time.tm_mday = 8, time.tm_hour = 7, time.tm_min = 5, time.tm_sec = 9;
    // -1 lets mktime find out about summer time, so the local time comes back as set in whatever
    // zone the test runs. The 999 ms must be cut off, not rounded up to 10 s.
    time.tm_isdst = -1;
    const int64_t ms = int64_t(mktime(&time)) * 1000 + 999;
    EXPECT_EQ(CommmonOp::TimeToString(ms, 1), "07:05:09");
    EXPECT_EQ(CommmonOp::TimeToString(ms, 2), "07:05");
    EXPECT_EQ(CommmonOp::TimeToString(ms, 3), "3-8 07:05:09");
}

TEST(Texts, EveryCharacterSurvivesTheWayThereAndBack) {
    using Unicode = CUnicodeConverter;
    for (uint32_t code = 1; code <= 0xEFFFF; ++code) {
        // Halves of surrogate pairs aren't characters by themselves.
        if (code >= 0xD800 && code <= 0xDFFF) continue;
        char utf8[8] = "", back[8] = "";
        uint16_t utf16[3] = {};
        const int length = Unicode::UCS4_To_UTF8(code, utf8);
        const int units = Unicode::UTF8Str_To_UTF16Str(utf8, utf16, 3);
        ASSERT_EQ(units, code > 0xFFFF ? 2 : 1) << code;
        ASSERT_EQ(Unicode::UTF16Str_To_UTF8Str(utf16, back, 8), length) << code;
        ASSERT_STREQ(back, utf8) << code;
    }
    // Four letters and the closing zero don't fit into 3 units; the last 7 shows that nothing is
    // written past the given size.
    uint16_t room[4] = {7, 7, 7, 7};
    EXPECT_EQ(Unicode::UTF8Str_To_UTF16Str("abcd", room, 3), 0) << "no room";
    EXPECT_EQ(room[3], 7);
    const uint16_t lonely[] = {0xDC00, 0};
    EXPECT_EQ(Unicode::UTF16Str_To_UTF8Str(lonely, nullptr, 0), 0);

    std::ostringstream out;
    EXPECT_EQ(Unicode::Print_UTF16_BOM(out, false) + Unicode::Print_UTF16Str_By_UTF8Str(out, "a司", false),
              6);
    // Low byte first: 司 is 0x53F8 and comes as F8 53. The literal is split because \xFE would take
    // the a for another hex digit, and its length is given because of the zero within.
    EXPECT_EQ(out.str(), std::string("\xFF\xFE"
                                     "a\0\xF8\x53",
                                     6));
}
