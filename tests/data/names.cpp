/*
 * Puts sample texts through the three name formulas and compares each answer with a fixed one.
 * isName judges a whole text, isNameSign a single code point, and looksLike whether two names
 * could be taken for each other.
 */
#include "game/data/formulas/names.h"

#include <gtest/gtest.h>

#include <string>

using formulas::isName, formulas::looksLike;

TEST(Names, EverybodyCanSeeThem) {
    for (const char* name : {"Ada", "ada_1", "[Ada]", "Marlow", "司令官", "مدينة", "٧", "1"})
        EXPECT_TRUE(isName(name)) << name;
    // Six letters pass above, and the seven of Marlowe fail here. The last text breaks off inside
    // a character: E6 opens three bytes of UTF-8, but one alone follows.
    for (const char* name : {"", "Marlowe", "Ada 1", "Müller", "^_^", "`", "A\xE6\x88"})
        EXPECT_FALSE(isName(name)) << name;
    // What takes no ink, or only with a letter beside it: blanks, joiners, fillers, marks, tags ...
    for (const char32_t hidden : {0x09,   0x20,   0xA0,   0xAD,   0x034F, 0x061C, 0x064E,  0x0640, 0x06DD,
                                  0x115F, 0x1680, 0x17B4, 0x180E, 0x2003, 0x200B, 0x200F,  0x202E, 0x2060,
                                  0x2800, 0x3000, 0x3164, 0xFE0F, 0xFEFF, 0xFFA0, 0x1D173, 0xE0041})
        EXPECT_FALSE(formulas::isNameSign(hidden)) << std::hex << uint32_t(hidden);
}

TEST(Names, NobodyLooksLikeAnother) {
    const std::pair<const char*, const char*> alike[] = {
        {"Ada", "ADA"},        {"Ada", "Ada`"},  {"Ada", "Ada "},         {"Ada", "A\u200Bda\u061C"},
        {"Bill", "BiIl"},      {"Bob", "B0b"},   {"Amos", "Arnos"},       {"Il", "\u0661\u0627"},
        {"كمال", "\u06A9مال"}, {"7باب", "باب7"}, {"己方", "\u5DF2\u65B9"}};
    for (const auto& [name, other] : alike) EXPECT_TRUE(looksLike(name, other)) << name << " " << other;
    // A visible extra sign, as in Ada1 or Ada_, keeps two names apart.
    for (const auto& [name, other] :
         {std::pair("Ada", "Ida"), {"Ada", "Ada1"}, {"Ada", "Ada_"}, {"山田", "山口"}})
        EXPECT_FALSE(looksLike(name, other)) << name << " " << other;
}
