/*
 * Checks how strings and numbers turn into each other, how strings are cut and searched without
 * splitting two-byte characters, and how they are edited, scrambled and read from a stream. The
 * tests share no state. Most compare a string or a returned count with a literal worked out by
 * hand.
 */
#include <gtest/gtest.h>

#include "base/CKqNumber.h"

// IsNumeral is stricter than the conversions: it takes outer blanks, a sign and one point, but no
// hex, exponent or trailing letters, from which the conversions still get what comes before.
// "-0x10" gives 0, as hex isn't read after a sign.
TEST(Strings, BecomeNumbers) {
    struct {
        const char* text;
        int32_t integer;
        int64_t big;
        float real;
        bool numeral;
    } cases[] = {
        {"  -42abc", -42, -42, -42, false},
        {"0x1F", 31, 31, 0, false},
        {"0x1G", 16, 16, 0, false}, // what is no digit counts as 0
        {"-0x10", 0, 0, 0, false},
        {"+7", 7, 7, 7, true},
        {" +12.5 ", 12, 12, 12.5f, true},
        {"1.2.3", 1, 1, 1.2f, false},
        {"1e3", 1, 1, 1, false},
        {"4294967297", 1, 4294967297, 4294967297.f, true}, // wraps in 32 bits
        {"-9223372036854775808", 0, INT64_MIN, -9223372036854775808.f, true},
        {"-", 0, 0, 0, false},
        {"", 0, 0, 0, false},
    };
    for (auto& c : cases) {
        CKqString text(c.text);
        EXPECT_EQ(text.ToInteger(), c.integer) << c.text;
        EXPECT_EQ(text.ToLongLong(), c.big) << c.text;
        EXPECT_FLOAT_EQ(text.ToFloat(), c.real) << c.text;
        EXPECT_EQ(text.IsNumeral(), c.numeral) << c.text;
    }
}

TEST(Strings, AreMadeOfNumbers) {
    EXPECT_TRUE(CKqInteger(INT32_MIN).ToString() == "-2147483648");
    EXPECT_TRUE(CKqLongLong(INT64_MIN).ToString() == "-9223372036854775808");
    EXPECT_TRUE(CKqLongLong(-1).UnsignedLongLongToString() == "18446744073709551615");
    EXPECT_TRUE(CKqLong(42).ToString(5) == "00042");
    EXPECT_TRUE(CKqLong(123456).ToString(5) == "123456");
    EXPECT_TRUE(CKqFloat(1.5f).ToString("%.1f") == "1.5");
    EXPECT_TRUE(CKqDouble(1000).ToString() == "1.000000e+03");
}

TEST(Strings, KeepWideCharactersWhole) {
    // The literal is split because A and B are hex digits and would otherwise be read as part of
    // \xB1.
    const CKqString text("\xB0\xB1"
                         "AB");
    // Offset 1 lies inside the first character. With a last argument of 1 the cut moves on to
    // offset 2, with 0 it takes the bytes as they are.
    EXPECT_TRUE(text.SubString(1, 2, 1) == "AB");
    EXPECT_TRUE(text.SubString(1, 2, 0) == "\xB1"
                                           "A");
    EXPECT_TRUE(text.SubString(0, 1, 1) == "");
    CKqString left = text, right("A\xB0\xB1");
    EXPECT_TRUE(left.RemoveLeftString(1, 1) == "AB");
    EXPECT_TRUE(right.RemoveRightString(1, 1) == "A");
    // The second byte of a character may look like a letter.
    CKqString lower("\xB0z z");
    EXPECT_EQ(lower.Upper(), 1);
    EXPECT_TRUE(lower == "\xB0z Z");
    EXPECT_EQ(CKqString("\xB0zz").FindSubString("z", 1, 0, 1), 2);
    EXPECT_TRUE(CKqString("Az9 +").ToBig5() == "\xA2\xCF\xA3\x43\xA2\xB8\xA1\x40\xA1\xCF");
}

TEST(Strings, AreEditedInPlace) {
    CKqString text("aaa");
    EXPECT_EQ(text.ReplaceSubString("aa", "b", 1), 1);
    EXPECT_TRUE(text == "ba");
    text += text;
    // The argument is the string being changed: "baba" put into itself at 1 gives b + baba + aba.
    text.Insert(1, text);
    EXPECT_TRUE(text == "bbabaaba");
    text -= "bab";
    EXPECT_TRUE(text == "baaba");
    EXPECT_EQ(CKqString("it's").AddSlashes(), 5);
    EXPECT_EQ(text.ReplaceSubString("", "x", 1), 0);

    // The result counts what the format asks for, 5 + 2000, while the string keeps only 1022
    // characters.
    EXPECT_EQ(text.Printf("%s%2000d", text.GetBuffer(), 1), 2005);
    EXPECT_EQ(text.GetLength(), 1022);
}

// Scrambling makes zero bytes wherever text and key agree.
TEST(Strings, SurviveScrambling) {
    CKqString text("attack at dawn"), key("at"), other("attack at dusk");
    text.EncryptWith(key);
    other.EncryptWith(key);
    EXPECT_FALSE(text == other);
    text += 'x'; // moves to a larger buffer
    text.RemoveRightString(1, 0);
    text.DecryptWith(key);
    EXPECT_TRUE(text == "attack at dawn");
}

TEST(Strings, RefuseALengthBeyondTheStream) {
    FILE* stream = tmpfile();
    CKqString("first").Write(stream, 1);
    int32_t damaged = INT32_MAX;
    fwrite(&damaged, 4, 1, stream);
    fputs("rest", stream);
    rewind(stream);
    CKqString text("old ");
    EXPECT_EQ(text.Read(stream, 1), 5);
    // The length claims far more than the four bytes that follow, so nothing is read and the text
    // stays.
    EXPECT_EQ(text.Read(stream, 0), 0);
    EXPECT_TRUE(text == "old first");
    fclose(stream);
}
